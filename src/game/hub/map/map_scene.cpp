/*
 * Runs the map from its entrance until a venue is loaded. OnStart measures how far the land can
 * move, sets the star counter back to before the new stars, brings the next house forward and
 * starts the entrance routine. That routine shows the stars and the flying picture before it frees
 * buttons and dragging, and each star that lands raises the counter through a signal. A chosen
 * venue is zoomed in on and then loaded. isCanDrag guards drags, venue choices and back events
 * alike, so code that clears it locks the whole map. Dress codes are drawn by a command, whose
 * signal redraws their sign.
 */
#include "game/hub/map/map_scene.h"

#include "engine/camera.h"
#include "engine/canvas.h"
#include "engine/tween.h"
#include "game/core/game_context.h"
#include "game/hub/map/map_decorations.h"
#include "game/hub/venue_button.h"
#include "game/kit/bright_rim.h"
#include "game/kit/touch_shield.h"
#include "game/ranking/rank_tables.h"
#include "presentation/localization/game_localization.h"
#include "presentation/modals/app_modal_view.h"
#include "presentation/sounds/sound_mapping.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

static const Registered<GameLoadLevelMapButtonView, GameImageMapSceneManager, MapDressCodeView> registered;
static const Singletons<MapStarFlyFinishSignal, SetButtonStateSignal, DressCodesChangeSignal> signals;
static const GameBindings dressCodes{[](GameContext& context) { context.On<RequestDressCodesSignal>().Run<RequestDressCodesCommand>(); }};

// Where there are stars to earn, as `mapStar` has them.
static constexpr GameSceneID starVenues[] = {GameSceneID::Gym,        GameSceneID::Spa,   GameSceneID::MakeUp, GameSceneID::HairSalon,
                                             GameSceneID::Restaurant, GameSceneID::Dress, GameSceneID::Clinic};

bool GameLoadLevelMapButtonView::HandleBackButtonPress() {
    if (handleBackButton && allowTouch) soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
    return true;
}

// The beginning

void GameImageMapSceneManager::OnRegister() {
    GameView::OnRegister();
    // Asks only when no style is set, so styles drawn earlier outlast a return to the map.
    if (roles->CurMasterProperty.empty()) requestDressCodes->Dispatch();
}

void GameImageMapSceneManager::AddListeners() {
    KiwaSignals::DragGestureSignal.Add<&GameImageMapSceneManager::ProcessDragGesture>(this);
    KiwaSignals::kiwaUIButtonNameSignal.Add<&GameImageMapSceneManager::ProcessBackButtonEvent>(this);
    KiwaSignals::KiwaCharacterNameChangeSingal.Add(this, [this] { ProcessCharacterNameChangeEvent(gameData->curCharacterName); });
    starFinish->Add<&GameImageMapSceneManager::AddStarCount>(this);
}

void GameImageMapSceneManager::OnStart() {
    GameView::OnStart();
    soundManager->StopSoundLayer(SoundLayer::Music);
    soundManager->PlaySound(CustomSoundMapping::Map().MapBgMusic, SoundLayer::Music, true);
    if (Canvas::Above(*UIMapMiddleTrans)->IsNarrow())
        for (const Ref<Image>& picture : ground->AllBelow<Image>()) picture->sprite = Sprite::Load("Backdrops/town-narrow");
    // World positions are read next, so the canvas is laid out first; stale ones would spoil rest_
    // and reach_ and each move built on them.
    Canvas::LayOut();
    rest_ = moveParent->WorldPosition().x;
    // How far the picture's left edge stands from the screen's. With rest_ 0 and reach_ 5 the land
    // runs from -5 to 5. Dividing by Canvas::Unit below turns this world length into canvas units.
    reach_ = std::abs(imageTopLeft->WorldPosition().x - topLeft->WorldPosition().x);
    createPos->SetAnchoredPosition({-reach_ / Canvas::Unit, 0});
    Allow(false);
    MoveTo(UIMapMiddleTrans, rest_ - reach_);
    // While stars wait to be shown, the counter stands as it was before them.
    const auto waits = [this](GameSceneID venue) { return std::ranges::count(gameData->sceneIdList, venue) > 0; };
    const int stars = recordStateModel->CurrentStar(), fresh = static_cast<int>(std::ranges::count_if(starVenues, waits));
    // With 4 stars of which 2 are fresh the counter starts at 2, or at 3 if it already stood
    // there. This has to happen before ShowNewStars empties sceneIdList.
    gameData->lastStarCount = fresh ? std::max(gameData->lastStarCount, stars - fresh) : stars;
    if (const Ref<Object> gift = Object::Find("Gift(Clone)"))
        if (const Ref<AppModalView> popup = gift->Get<AppModalView>()) popup->Close();
    SetMaxStar();
    rankAttenuation();
    setPlayerIcon();
    BringNextHouse();
    StartRoutine(MapEnterMove());
}

void GameImageMapSceneManager::OnUpdate() {
    if (mainCtrl->isCanDrag && !modalityManager->IsModalPresent()) mainCtrl->ShowRateUs();
}

void GameImageMapSceneManager::MoveTo(const Ref<Object>& layer, float x) {
    const Vector3 place = layer->WorldPosition();
    layer->SetWorldPosition({x, place.y, place.z});
}

void GameImageMapSceneManager::setPlayerIcon() {
    if (const std::shared_ptr<Sprite> photo = GamePluginManager::LoadPhoto(GamePluginManager::characterAvatarImagePath)) playerIcon->sprite = photo;
}

// Stars and places

void GameImageMapSceneManager::SetMaxStar() {
    recordStateModel->SetMaxStar(recordStateModel->Data().showTimes == 1 ? 1 : 3);
    const int most = recordStateModel->Data().maxStar;
    if (most > 1) gameData->lastStarCount = std::min(gameData->lastStarCount, most);
    ShowStars();
    gameData->isEnteredShow = false;
}

void GameImageMapSceneManager::ShowStars() {
    const int most = recordStateModel->Data().maxStar;
    starProcessImage->amount = static_cast<float>(gameData->lastStarCount) / static_cast<float>(most);
    starText->text = fmt::format("{} / {}", gameData->lastStarCount, most);
}

void GameImageMapSceneManager::AddStarCount() {
    starAnima->Play();
    const int most = recordStateModel->Data().maxStar;
    // CurrentStar is the ceiling: a star that lands after the counter has caught up plays the clip
    // but adds nothing.
    if (gameData->lastStarCount < recordStateModel->CurrentStar()) ++gameData->lastStarCount;
    if (gameData->lastStarCount == most && most > 1) starEnoughPar->SetActive(true);
    ShowStars();
}

void GameImageMapSceneManager::ChangeRank() {
    const GameRecordData& record = recordStateModel->Data();
    const int former = record.rankValue, places = RankTables::getLevelCount();
    // The search goes from the last slot down to the first whose threshold the fans reach. With 10
    // places, slot 9 gives rank 1 and slot 7 gives 10 - 7 = 3. If no threshold is reached, slot
    // ends at -1 and the old rank stays.
    int slot = places - 1;
    while (slot >= 0 && record.fansValue < RankTables::getLevelNum(slot)) --slot;
    if (slot >= 0) recordStateModel->Set(&GameRecordData::rankValue, places - slot);
    // former is a copy taken before Set, while record is a reference through which the new rank is
    // read. A smaller number is the better rank.
    if (record.rankValue != former)
        pluginManager->LogWithPlayTime(record.rankValue < former ? "Rank_Reached_Up" : "Rank_Reached_Down",
                                       {{"Rank", std::to_string(record.rankValue)}});
    if (record.rankValue != record.lastRank && record.maxStar > 1) recordStateModel->Set(&GameRecordData::lastRank, record.rankValue);
}

void GameImageMapSceneManager::CloseRankAndVideo() {
    const GameRecordData& record = recordStateModel->Data();
    if (record.currentStar == 0 && record.maxStar == 3) return;
    // The flag is used up here, so a second call doesn't lock the map again.
    if (std::exchange(gameData->isFristFlowOpenVideo, false)) mainCtrl->isCanDrag = false;
}

void GameImageMapSceneManager::rankAttenuation() {
    ChangeRank();
    const int fans = recordStateModel->Data().fansValue;
    fansText->text = std::to_string(fans);
    fansText->object->Parent()->SetActive(fans > 0);
    rankText->text = std::to_string(recordStateModel->Data().rankValue);
}

Routine GameImageMapSceneManager::MapEnterMove() {
    while (!mainCtrl->SceneTranstionFinished()) co_await NextFrame{};
    // This slide isn't awaited, so the stars rise while the land still glides. Touch comes back
    // after the stars and the picture are done.
    Tween::MoveX(UIMapMiddleTrans, rest_ + reach_, 2.5f);
    co_await ShowNewStars();
    if (pluginManager->TempScreenCaptureTexture) co_await FlyVideo();
    canClickButtonSignal->Dispatch();
    Allow(true);
    LightNextHouse();
}

// The way leads to today's star: with her dress, then wherever there was none since the last show. With all stars it is the show.
Ref<Object> GameImageMapSceneManager::NextHouse() const {
    using enum GameSceneID;
    const auto isOpen = [this](GameSceneID venue) { return std::ranges::count(gameData->CompleteSceneData, venue) == 0; };
    if (recordStateModel->Data().currentStar < recordStateModel->Data().maxStar) {
        // The dresses go first; after them the order of starVenues decides. With Dress and Gym
        // complete, the next is Spa. If no venue is open, the way leads to the show even when
        // stars are lacking.
        const auto next = isOpen(Dress) ? std::ranges::find(starVenues, Dress) : std::ranges::find_if(starVenues, isOpen);
        if (next != std::end(starVenues)) return buttonParent->Child(NameOf(*next));
    }
    return buttonParent->Child("Show");
}

// It stands beside her, large and open: that house and the dresses have changed places, as in the hub.
void GameImageMapSceneManager::BringNextHouse() {
    next_ = NextHouse();
    // If the dresses are next, nothing moves. Otherwise the two houses trade plots and the dress
    // sign shrinks to its words.
    if (const Ref<Object> dresses = buttonParent->Child("Dress"); next_ != dresses) {
        next_->Get<MapHouse>()->ChangePlaces(*dresses->Get<MapHouse>());
        dresses->GetBelow<MapDressCodeView>()->StepBack();
    }
    if (next_->Name() != "Show") OpenHouse(*next_->Child("Disc")->Get<Image>(), true);
}

void GameImageMapSceneManager::LightNextHouse() {
    const Ref<Object> house = next_->Child("Disc");
    if (const Ref<Object> lamps = house->Child("Lamps")) lamps->SetActive(true);
    // Multiplies the present scale, as MapHouse::Stand has already sized the house; a plain 1.04
    // would undo that.
    Tween::Scale(next_, next_->Scale() * 1.04f, 0.4f).With(Ease::OutBack);
    goalLight->Get<BrightRim>()->around = house->Get<Image>();
    goalLight->SetPosition(next_->Position());
    goalLight->SetActive(true);
}

Routine GameImageMapSceneManager::ShowNewStars() {
    // Taking the list and emptying it in one step lets each star rise once, even if the map is
    // entered again.
    const std::vector<GameSceneID> earned = std::exchange(gameData->sceneIdList, {});
    const auto show = [&](size_t venue) {
        const bool isNew = std::ranges::find(earned, starVenues[venue]) != earned.end();
        if (isNew) mapStar[venue]->SetActive(true);
        return isNew;
    };
    // The first five rise together; dresses and clinic follow at steps of one second. The routine
    // lasts 2 s, or 3 s if the clinic's star is new.
    for (size_t venue = 0; venue < 5; ++venue) show(venue);
    co_await Seconds{1};
    show(5);
    co_await Seconds{1};
    if (show(6)) co_await Seconds{1};
}

Routine GameImageMapSceneManager::FlyVideo() {
    const CustomSoundMapping& cues = CustomSoundMapping::Map();
    soundManager->PlaySound(cues.ClickStarFlyToMapButton);
    const Ref<Object> video = videoImage->Make(videoPos.Get());
    video->GetBelow<RawImage>()->texture = pluginManager->TempScreenCaptureTexture;
    video->SetScale(1);
    video->SetAnchoredPosition({-46.4f, 75.2f});
    soundManager->PlaySound(cues.CommonScreenShot);
    co_await Seconds{0.5f};
    Tween::Move(video, videoTarget->WorldPosition(), 1);
    Tween::TurnLocalZ(video, 30, 1);
    Tween::Scale(video, 0.2f, 1);
    co_await Seconds{1};
    // Cleared so that the next entrance doesn't fly the same picture again; MapEnterMove tests
    // this texture.
    pluginManager->TempScreenCaptureTexture = nullptr;
    video->Destroy();
    Tween::Scale(videoTarget, 1.2f, 0.5f);
    co_await Seconds{0.5f};
    Tween::Scale(videoTarget, 1, 0.5f);
}

// Fingers

void GameImageMapSceneManager::Allow(bool all) {
    SetButtonState(all);
    mainCtrl->isCanDrag = all;
}

Routine GameImageMapSceneManager::ReSetButtonState(float seconds) {
    co_await Seconds{seconds};
    Allow(true);
}

void GameImageMapSceneManager::SetButtonState(bool state) {
    // Remembered so that a drag switches the buttons off once and not at each update.
    buttonState_ = state;
    for (const Ref<GameLoadLevelMapButtonView>& button : buttonParent->AllBelow<GameLoadLevelMapButtonView>()) button->allowTouch = state;
}

void GameImageMapSceneManager::ReSetButtonScale() {
    for (const Ref<GameLoadLevelMapButtonView>& button : buttonParent->AllBelow<GameLoadLevelMapButtonView>()) button->object->SetScale(1);
}

void GameImageMapSceneManager::ProcessDragGesture(DragGesture drag) {
    if (!mainCtrl->isCanDrag) return;
    if (drag.phase == GesturePhase::Updated) {
        if (buttonState_) SetButtonState(false);
        // World units per screen pixel. The clamp below holds the land at its edges: with rest_ 0
        // and reach_ 5, a pull from 4.8 by 0.5 ends at 5.
        const float unit = Canvas::Height * Canvas::Unit / static_cast<float>(Screen::Height());  // it stays under the finger
        MoveTo(mTouchGestureTrans, std::clamp(mTouchGestureTrans->WorldPosition().x + drag.deltaMove.x * unit, rest_ - reach_, rest_ + reach_));
    } else if (drag.phase == GesturePhase::Ended) {
        SetButtonState(true);
        ReSetButtonScale();
    }
}

void GameImageMapSceneManager::GetSceneId(GameSceneID gameId) {
    if (!mainCtrl->isCanDrag) return;
    if (gameId == GameSceneID::Home) return loadlevelSignal->Dispatch(gameId);
    // This also clears isCanDrag, so a second choice ends at the check above while the first is on
    // its way.
    Allow(false);
    StartRoutine(Enter(gameId));
}

Routine GameImageMapSceneManager::Enter(GameSceneID gameId) {
    using enum GameSceneID;
    struct Zoom {
        GameSceneID venue;
        Vector2 place;
    };
    static constexpr Zoom zooms[] = {{Dress, {737, 191}},          {Photo, {-330.7f, -192}},   {Show, {659.14f, -195.7f}},
                                     {Clinic, {1173.4f, -152.4f}}, {Gym, {-1181.8f, -194.3f}}, {Spa, {-1163.5f, 194.3f}},
                                     {MakeUp, {-726, -80}},        {HairSalon, {-327, 178}},   {Restaurant, {162.8f, 47}}};
    // Lasts as long as the routine's frame, through the wait and the load signal.
    const TouchShield shield(GameMainController::Instance());  // nothing else opens on the way
    if (const auto zoom = std::ranges::find(zooms, gameId, &Zoom::venue); zoom != std::end(zooms)) {
        constexpr float Nearer = 1.5f, Middle = 100;
        Tween::MoveAnchored(createPos, zoom->place, 1.5f);
        Tween::Scale(createPos, Nearer, 1.5f);
        // The land comes to meet it, so that the house ends in the middle of every screen.
        const Vector3 land = mTouchGestureTrans->WorldPosition();
        for (const Ref<GameLoadLevelMapButtonView>& house : buttonParent->AllBelow<GameLoadLevelMapButtonView>()) {
            if (house->targetSceneId != gameId) continue;
            const Vector3 doorstep = house->object->Parent()->Position();
            // Where a point 100 above the doorstep would end up after the zoom, seen from the
            // middle. For the gym, a doorstep at (800, 30) gives x = -1181.8 + 800 * 1.5 = 18.2
            // and y = -194.3 + 130 * 1.5 = 0.7 in canvas units; the land moves back by that much.
            const Vector2 away = (zoom->place + Vector2(doorstep.x, doorstep.y + Middle) * Nearer) * Canvas::Unit;
            // x counts from rest_, not from where the finger left the land, so the house arrives
            // at the same spot after any drag.
            Tween::Move(mTouchGestureTrans, {rest_ - away.x, land.y - away.y, land.z}, 1.5f);
        }
    }
    // Half a second longer than the moves, which are over when the venue loads.
    co_await Seconds{2};
    loadlevelSignal->Dispatch(gameId);
}

void GameImageMapSceneManager::ProcessBackButtonEvent(const std::string& buttonName) {
    if (!mainCtrl->isCanDrag) return;
    if (buttonName == "MapBackButtonEvent") {
        gameData->ClickEnteySceneType = EnteySceneClickType::From_Other;
        loadlevelSignal->Dispatch(GameSceneID::CoverPage);
    } else if (buttonName == "VideoExit") recordStateModel->Set(&GameRecordData::isFirstFlow, false);
    else if (buttonName == "HomeEditNameOk" && !curCharacterNameString_.empty()) {
        pluginManager->LogEvent("Rank_PopUp_Use", "Completed", "NewName");
        gameData->curCharacterName = curCharacterNameString_;
        recordStateModel->SetData(GameData::characterNameKey, curCharacterNameString_);
    }
}

// Dress codes

void RequestDressCodesCommand::Execute() {
    // Draws before it tells, because the sign reads the new styles from roles when it hears the
    // signal.
    roles->RandromPropertys();
    dressCodesChangeSignal->Dispatch();
}

void MapDressCodeView::OnStart() {
    GameView::OnStart();
    if (roles->CurMasterProperty.empty()) requestDressCodes->Dispatch();  // nobody has been to the town yet
    // Needed besides the request: if the styles were there already, no signal was raised here to
    // fill the sign.
    changeDressCode();
}

void MapDressCodeView::StepBack() {
    // Hidden first, because changeDressCode sets the margin by whether master's object is active.
    for (const Ref<Image>& dress : {master, deputy}) dress->object->SetActive(false);
    changeDressCode();
}

// The first dress of that style that is not the other one, if it has two
static std::shared_ptr<Sprite> DressFor(const std::string& style, const std::shared_ptr<Sprite>& other = nullptr) {
    std::shared_ptr<Sprite> found;
    for (const KiwaAssetsHolder& dress : KiwaAssetsManager::instance()->GetTargetCategoryHolder(AssetCategoryType::Dressup_Suits)->assetsHolderList)
        if (std::ranges::count(dress.tags, style) > 0 && (!found || found == other)) found = Sprite::Load(dress.imageHolderList.front().imagePath);
    return found;
}

void MapDressCodeView::changeDressCode() {
    const Ref<Text> words = object->Get<Text>();
    words->text = StyleWord(roles->CurMasterProperty) + " & " + StyleWord(roles->CurDeputyProperty);
    master->sprite = DressFor(roles->CurMasterProperty);
    deputy->sprite = DressFor(roles->CurDeputyProperty, master->sprite);
    // The margin on each side of the words. A dress 50 wide makes it 64, so words 200 wide need a
    // sign of 328; with the dresses hidden it is 16, and the sign is 232.
    const float besides = master->object->ActiveSelf() ? master->object->Size().x + 14 : 16;
    const Ref<Object> sign = object->Parent();
    sign->SetSize({words->SetSize().x + 2 * besides, sign->Size().y});
}

}  // namespace game
