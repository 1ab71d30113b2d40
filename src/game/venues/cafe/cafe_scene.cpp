#include "game/venues/cafe/cafe_scene.h"

#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameRestaurantSceneManager> gameRestaurantSceneManager;

namespace {

struct Meal {
    const char *state, *wish;
    SoundCue CustomSoundMapping::*sound;
    const char* fork;
};
const Meal& MealOf(GameRestaurantItemId item) {
    static constexpr Meal meals[] = {{"EatHamburger", "IsEatHamburger", &CustomSoundMapping::EatHamburg, nullptr},
                                     {"EatCake", "IsEatCake", &CustomSoundMapping::EatCake, "prop_cake_chazi"},
                                     {"EatSalad", "IsEatSalad", &CustomSoundMapping::EatSalad, "prop_salad_chazi"},
                                     {"DrinkJuice", "IsDrinkJuice", &CustomSoundMapping::EatJuice, nullptr},
                                     {"DrinkCoffee", "IsDrinkCoffee", &CustomSoundMapping::EatCoffee, nullptr}};
    return meals[static_cast<size_t>(item) - 1];
}

const char* VoiceOf(std::string_view clip) {
    static constexpr std::pair<std::string_view, const char*> voices[] = {
        {"restaurant_dengdaishiwu", "2.28"}, {"restaurant_cake", "2.24"},   {"restaurant_hamburger", "2.25"},  {"restaurant_salad", "2.26"},
        {"restaurant_heguozhi", "2.23"},     {"restaurant_coffee", "2.22"}, {"restaurant_chibaohezu", "2.27"}};
    for (const auto& [name, voice] : voices)
        if (name == clip) return voice;
    return nullptr;
}

}  // namespace

void GameRestaurantSceneManager::OnRegister() {
    GameView::OnRegister();
    soundManager->StopSoundLayer(SoundLayer::Music);
    soundManager->PlaySound(CustomSoundMapping::Map().RoomBgMusic, SoundLayer::Music, true);
    mRestaurantPlayAniSignal->Add<&GameRestaurantSceneManager::PlayAni>(this);
    giftGoldMoveFinishSignal->Add<&GameRestaurantSceneManager::OnReward>(this);
    gameRequestGiftSignal->Add<&GameRestaurantSceneManager::OnBarFull>(this);
    if (gameRecord->Data().firstRestaurantClickNextButton) {
        NextButton->targetSceneId = BubbleObj->targetSceneId = GameSceneID::Photo;
        BubbleObj->object->FindBelow("BubbleImage")->Get<Image>()->sprite = photoSprite;
    }
    audioSource_ = object->GetOrAdd<SoundSource>();
    audioSource_->SetGroup("Main");
    audioSource_->playWhenMade = false;
}

void GameRestaurantSceneManager::OnUnRegister() {
    StopIdle();
    gameData->SetSceneValue(GameSceneID::Restaurant, 0);
    if (animator_) {
        dressController->mCharacterController->ShowPompoms(true);
        visit_.reset();
    }
    GameView::OnUnRegister();
}

void GameRestaurantSceneManager::OnStart() {
    GameView::OnStart();
    StartRoutine(InitCharacter());
}

Routine GameRestaurantSceneManager::InitCharacter() {
    const Ref<GameCharacterController> dancer = dressController->CreateMainCharacter(true);
    visit_.emplace(*dressController, targetAnimatorController);
    animator_ = dancer->selfAnimator;
    StartIdle();
    while (!dancer->IsAllClothReady()) co_await NextFrame{};
    dancer->ShowPompoms(false);
}

void GameRestaurantSceneManager::ChangeNextSceneId() {
    if (gameRecord->Data().firstRestaurantClickNextButton) gameRecord->Set(&GameRecordData::firstRestaurantClickNextButton, false);
}

// A meal

void GameRestaurantSceneManager::PlayAni(GameRestaurantItemId item) {
    if (isPlaying_ || !animator_) return;
    isPlaying_ = true;
    mIsCanDragSignal->Dispatch(false);
    StopRoutine("Eat");
    StartRoutine(Eat(item), "Eat");
}

Routine GameRestaurantSceneManager::Eat(GameRestaurantItemId item) {
    const Meal& meal = MealOf(item);
    StopIdle();
    ++itemCompleteCount_;
    animator_->SetBool("IsWin", false);
    animator_->SetBool("IsLook", false);
    animator_->SetBool("IsPlayAni", true);
    animator_->SetBool(meal.wish, true);
    itemAnims.at(static_cast<size_t>(item) - 1)->Play();
    if (meal.fork)
        for (const Ref<ClipPlayer>& fork : forkAnims)
            if (fork->Length(meal.fork) > 0) fork->Play(meal.fork);
    soundManager->PlaySound(CustomSoundMapping::Map().*meal.sound);
    while (!Is(meal.state)) co_await NextFrame{};
    animator_->SetBool(meal.wish, false);
    animator_->SetBool("IsPlayAni", false);
    while (Is(meal.state)) co_await NextFrame{};

    isPlaying_ = false;
    mIsCanDragSignal->Dispatch(true);
    KiwaSignals::GenerateStarSingal.Dispatch(5, Award());
    if (itemCompleteCount_ == 5) {
        co_await Celebrate();
    } else {
        co_await NextFrame{};
        co_await Seconds{animator_->Length()};
        animator_->SetBool("IsPlayAni", true);
    }
    StartIdle();
}

Routine GameRestaurantSceneManager::Celebrate() {
    animator_->SetBool("IsWin", true);
    while (!Is("Win")) co_await NextFrame{};
    co_await Seconds{animator_->Length()};
    animator_->SetBool("IsWin", false);
}

int GameRestaurantSceneManager::Award() const {
    switch (gameRecord->GetSceneComplteCount(GameSceneID::Restaurant)) {
        case 1: return 35;
        case 2: return 25;
        case 3: return 20;
        default: return 18;
    }
}

// Now and then she looks around

bool GameRestaurantSceneManager::IsFull() const { return itemCompleteCount_ > 4 || gameData->GetSceneValue(GameSceneID::Restaurant) >= 100; }

void GameRestaurantSceneManager::StartIdle() {
    isPlaingIdle_ = true;
    StopRoutine("Idle");
    StartRoutine(Idle(), "Idle");
}

void GameRestaurantSceneManager::StopIdle() {
    isPlaingIdle_ = false;
    StopRoutine("Idle");
}

Routine GameRestaurantSceneManager::Idle() {
    while (!IsFull()) {
        co_await Seconds{static_cast<float>(Random::Int(4, 9))};
        if (IsFull()) co_return;
        animator_->SetBool("IsPlayAni", false);
        animator_->SetBool("IsLook", true);
        while (!Is("look")) co_await NextFrame{};
        animator_->SetBool("IsLook", false);
        if (IsFull()) co_return;
        co_await Seconds{animator_->Length()};
        animator_->SetBool("IsPlayAni", true);
    }
}

void GameRestaurantSceneManager::OnBarFull(GameSceneID) {
    StopIdle();
    if (Is("look")) animator_->SetBool("IsPlayAni", true);
    StartRoutine(StopLooking());
}

Routine GameRestaurantSceneManager::StopLooking() {
    while (Is("look")) co_await NextFrame{};
    if (!isPlaying_) animator_->SetBool("IsPlayAni", false);  // else she would never begin the meal that she was just given
}

void GameRestaurantSceneManager::OnReward() { gameRecord->Set(&GameRecordData::restaurantSceneTimes, gameRecord->Data().restaurantSceneTimes + 1); }

// Her voice goes with what she does

void GameRestaurantSceneManager::OnUpdate() {
    const std::vector<std::string> clips = animator_ ? animator_->ClipNames() : std::vector<std::string>();
    if (clips.empty()) return;
    if (animator_->NormalizedTime() > 0.001f) return spoken_.clear();
    if (spoken_ == clips.front()) return;
    spoken_ = clips.front();
    const char* voice = VoiceOf(spoken_);
    audioSource_->clip = voice ? SoundClip::Load(std::string("Sounds/") + voice) : nullptr;
    if (audioSource_->clip) audioSource_->Play();
    else audioSource_->Stop();
}

}  // namespace game
