#include "game/dance/studio/design_list.h"

#include "engine/canvas.h"
#include "engine/events.h"
#include "engine/tween.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<DesignDanceManagerView, DesignDanceListItemView, DesignDanceListItemRemoveView> registered;

// Slots, moves and buttons together

void DesignDanceManagerView::AddListeners() {
    danceStepSignal->Add<&DesignDanceManagerView::ProcessDanceStepEvent>(this);
    gameData->checkDesignDanceOverSignal.Add<&DesignDanceManagerView::CheckDesignDanceOverEvent>(this);
    design->initDanceListItemDataSignal.Add<&DesignDanceManagerView::ProcessInitDanceListItemData>(this);
    KiwaSignals::kiwaUIButtonNameSignal.Add<&DesignDanceManagerView::ProcessNameButtonClick>(this);
}

void DesignDanceManagerView::OnUnRegister() {
    design->designDanceIsFull = design->designDanceCanPreview = false;
    GameView::OnUnRegister();
}

void DesignDanceManagerView::OnStart() {
    GameView::OnStart();
    design->curDanceListIndex = 0;
    danceListParent->SetPosition({danceListParent->Position().x, hidePosY, 0});
    skillListParent->SetPosition({skillListParent->Position().x, -hidePosY, 0});
    Canvas::LayOut();
    design->ScreenUIFactor = static_cast<float>(Screen::Height()) / Canvas::Height;
    PlaceFilm();
    skillListScrollRect->SetHorizontalPosition(0);
    EnableDesignDanceButton(designDanceCompleteButtonGo, false, true);
    EnableDesignDanceButton(designDancePreviewButtonGo, false, false);
    ProcessDanceStepEvent(design->curDanceStep);
}

// While she chooses, its places are small, on a rail above the team, between the buttons there. A full film hangs at the front of the stage, between
// those that come next; on a narrow screen below them.
void DesignDanceManagerView::PlaceFilm() {
    constexpr float Wide = 940, Margin = 20, Button = 148;
    constexpr float Figure = 65;  // half of a picture
    const Ref<Canvas> canvas = Canvas::Above(*object)->Root();
    const bool narrow = canvas->IsNarrow();
    float left = narrow ? Margin : 164, right = left;
    if (movesShown_) {
        left = !narrow ? 234 : object->Child("Back")->Scale().x > 0 ? Button : Margin;
        right = narrow ? Button : left;
    }
    const float largest = movesShown_ ? 0.94f : 1.12f;  // above the team it leaves all heads free, below it room for a star at her feet
    const float scale = std::min((canvas->Size().x - left - right) / Wide, largest), edge = Canvas::Height / 2;
    const float height = movesShown_ ? edge - 45 * scale : Figure * scale + 4 - edge;
    Tween::Scale(danceListParent, scale, 0.3f);
    Tween::MoveLocal(danceListParent->Parent(), {(left - right) / 2, height - showPosY, 0}, 0.3f);
    const float lamps = movesShown_ ? 160 : 92 + 96 * scale;  // above the front, on which lie moves or the film; their heads reach up to them
    Tween::MoveLocalY(front, lamps - edge, 0.3f);
    danceListParent->Child("Rail")->SetActive(movesShown_);
    danceListParent->Child("Strip")->SetActive(!movesShown_);
    const float now = danceListParent->Child("Slot1")->Size().x;
    Tween::Number(now, movesShown_ ? 70 : 112, 0.3f, [this](float size) { SizeSlots(size); }).For(danceListParent);
    PlaceButtons();
}

void DesignDanceManagerView::SizeSlots(float size) {
    for (int slot = 1; slot <= DanceDesignState::Slots; ++slot) {
        const Ref<Object> place = danceListParent->Child(fmt::format("Slot{}", slot));
        place->SetSize(Vector2(size));
        if (const Ref<Object> move = place->Child("Move")) move->SetSize(Vector2(size * 0.9f));  // else a finger has it
    }
}

// The one to watch it is in the other corner: the team dances between them. On a narrow screen the film above leaves no room beside it.
void DesignDanceManagerView::PlaceButtons() {
    const bool narrow = Canvas::Above(*object)->Root()->IsNarrow(), column = narrow && movesShown_;
    object->Child("Music")->SetAnchoredPosition(column ? Vector2(-64, -58) : Vector2(-166, -62));
    object->Child("Pause")->SetAnchoredPosition(column ? Vector2(-64, -154) : Vector2(-64, -62));
    designDancePreviewButtonGo->SetPosition({68 - object->Size().x, 66, 0});
    object->Child("Buttons")->SetAnchoredPosition({10, narrow ? 192.f : 10});
    if (!narrow) return;
    const Ref<Object> tracks = object->Child("Tracks");  // below them, and above what lies there
    tracks->SetAnchoredPosition({0, column ? -392.f : -286.f});
    tracks->SetScale(0.73f);
}

void DesignDanceManagerView::ProcessDanceStepEvent(DanceStep step) {
    const bool designs = step == DanceStep::DesignDance;
    Tween::MoveLocalY(skillListParent, designs ? -showPosY : -hidePosY, 0.2f);
    Tween::MoveLocalY(danceListParent, designs || step == DanceStep::PlayDance ? showPosY : hidePosY, 0.2f);
    if (designs) {
        gameData->curDanceSkillSelectSignal.Dispatch(-1);
        skillListScrollRect->SetHorizontalPosition(0);
        if (!mainController->isGuideOver()) StartRoutine(ShowDragTip(), "tip");
        return;
    }
    gameData->showSkillItemTipSignal.Dispatch(-1);
    HideDesignDanceButtonTip();
    if (step != DanceStep::PlayDance) return;
    design->curDanceSkillIndex = -100;
    gameData->curDanceSkillSelectSignal.Dispatch(-100);
}

Routine DesignDanceManagerView::ShowDragTip() {
    design->IsTeachStep = true;
    co_await Seconds{0.3f};
    while (design->IsDelayShowHandTip) co_await NextFrame{};
    gameData->showSkillItemTipSignal.Dispatch(0);
    while (design->IsTeachStep) co_await NextFrame{};
    gameData->showSkillItemTipSignal.Dispatch(-1);
}

void DesignDanceManagerView::ProcessNameButtonClick(const std::string& name) {
    if (name == "PlayDancePreivew" || name == "DanceComplete") HideDesignDanceButtonTip();
}

// A full dance needs no more moves: their row makes room for it.
void DesignDanceManagerView::ShowMoves(bool show) {
    if (std::exchange(movesShown_, show) == show) return;
    Tween::MoveLocalY(skillListParent, show ? -showPosY : -hidePosY, 0.3f);
    PlaceFilm();
    if (onMovesShown) onMovesShown(show);
}

void DesignDanceManagerView::ShowDesignDanceButtonTip(const Ref<Object>& button) {
    if (!button) return;
    HideDesignDanceButtonTip();
    pointedAt_ = button;
    LightDone(button == designDanceCompleteButtonGo);
    const Vector3 place = button->WorldPosition();
    gameData->showFeedTipHandSignal.Dispatch(3, false, {place, place});
}

void DesignDanceManagerView::HideDesignDanceButtonTip() {
    if (!pointedAt_) return;
    pointedAt_ = nullptr;
    LightDone(design->designDanceIsFull);
    gameData->hideFeedTipHandSignal.Dispatch(3);
}

// Until she has watched her dance, the other button is the next one.
void DesignDanceManagerView::LightDone(bool lit) {
    for (const Ref<Object>& button : {designDancePreviewButtonGo, designDanceCompleteButtonGo}) {
        const bool next = (button == designDanceCompleteButtonGo) == lit;
        const Ref<Object> face = button->Child(0);
        Tween::Scale(face, next ? 1 : 0.8f, 0.2f);
        face->Child("Halo")->SetActive(next);
        face->Child("Quiet")->SetActive(!next);
    }
}

void DesignDanceManagerView::ClearFront(bool clear) {
    for (const char* part : {"Film", "Moves", "Buttons", "Flying", "ButtonHand"}) {
        const bool above = part == std::string_view("Film") && movesShown_;
        Tween::Alpha(object->Child(part), clear && !above ? 0 : 1, 0.2f).InRealTime();
    }
}

void DesignDanceManagerView::CheckDesignDanceOverEvent() {
    const bool full = design->FilledSlots() >= static_cast<int>(design->listAvailableDanceItem.size());
    if (std::exchange(design->designDanceIsFull, full) != full) {
        if (!mainController->isGuideOver()) pluginManager->LogEvent("FirstTimeFlow_7_Dance_V_Enabled");
        EnableDesignDanceButton(designDanceCompleteButtonGo, full, false);
    }
    if (std::exchange(design->designDanceCanPreview, full) != full) EnableDesignDanceButton(designDancePreviewButtonGo, full, true);
    if (full) gameData->curDanceListSelectByIndexSignal.Dispatch(-1);  // a cross would lie on her last move
    ShowMoves(!full);
    LightNextSlot();
}

// The film is lit where the next move will be.
void DesignDanceManagerView::LightNextSlot() {
    bool found = false;
    for (int slot = 0; slot < DanceDesignState::Slots; ++slot) {
        const bool next = !found && design->designDanceDataArray[slot] < 0;
        found |= next;
        danceListParent->Child(fmt::format("Slot{}", slot + 1))->Child("Lit")->SetActive(next);
    }
}

void DesignDanceManagerView::EnableDesignDanceButton(const Ref<Object>& button, bool enabled, bool tipSelf) {
    Tween::Cancel(button);
    button->SetScale(1);
    button->Get<Image>()->touches = enabled;
    button->Child(0)->SetActive(enabled);
    if (const Ref<Object> name = button->Child("Title")) name->SetActive(enabled);
    button->Child(1)->SetScale(enabled ? 0 : 1);
    if (!enabled) {
        if (tipSelf) HideDesignDanceButtonTip();
        return;
    }
    if (particleEffect) {
        const Ref<Object> burst = particleEffect->Make(effectParent.Get());
        burst->SetLayerBelow(button->Layer());
        burst->SetWorldPosition(button->WorldPosition());
        Object::Destroy(burst, 3);
    }
    Tween::Scale(button, 1.1f, 1).After(1).PingPong();
    if (tipSelf) ShowDesignDanceButtonTip(button);
}

Routine DesignDanceManagerView::Fly(DesignDanceEffectData data) {
    if (!data.fromTrans || !data.toTrans) co_return;
    const Ref<Object> copy = Object::Copy(*data.fromTrans, effectParent.Get());
    copy->SetWorldPosition(data.fromTrans->WorldPosition());
    copy->SetScale(1);
    // It dives into the row and comes up at the slot: nothing passes over the faces between them.
    Tween::Move(copy, data.toTrans->WorldPosition(), 0.3f).With(Ease::InOutExpo);
    const float size = copy->Size().x > 0 ? data.toTrans->Size().x / copy->Size().x * danceListParent->Scale().x : 1;
    Tween::Scale(copy, 0, 0.12f).Then([copy, size] { Tween::Scale(copy, size, 0.18f); });
    co_await Seconds{0.3f};
    design->initDanceListItemSignal.Dispatch(data.targetIndex, data.targetImage, data.targetAnimIndex, data.isAdvanced);
    copy->Destroy();
    gameData->checkDesignDanceOverSignal.Dispatch();
}

// One slot

void DesignDanceListItemView::AddListeners() {
    design->initDanceListItemSignal.Add<&DesignDanceListItemView::InitItemEvent>(this);
    gameData->curDanceListSelectByIndexSignal.Add<&DesignDanceListItemView::ProcessDanceListItemSelectByIndexEvent>(this);
    design->setDanceItemListItemDataSignal.Add<&DesignDanceListItemView::ProcessDanceListItemChangeEvent>(this);
    processDanceStepSignal->Add<&DesignDanceListItemView::ProcessDanceStepEvent>(this);
    KiwaSignals::refreshButtonRvSignal.Add<&DesignDanceListItemView::Init>(this);
}

void DesignDanceListItemView::OnRegister() {
    GameView::OnRegister();
    image_ = object->Get<Image>();
    home_ = object->Parent();
    homePosition_ = object->Position();
    Mark(false, false);
    Init();
}

void DesignDanceListItemView::Init() {
    design->designDanceDataArray[targetIndex] = move_;
    design->designDanceAdvancedArray[targetIndex] = false;
    design->danceListItemPosArray[targetIndex] = object;
    std::vector<int>& available = design->listAvailableDanceItem;
    if (std::ranges::find(available, targetIndex) == available.end()) available.push_back(targetIndex);
}

void DesignDanceListItemView::Mark(bool filled, bool chosen) {
    selectEffectObj->SetActive(filled);
    deleteButton->SetActive(filled);
    MarkChosen(chosen);
}

// Only the chosen one shows that it can go: eight crosses would be all that one sees.
void DesignDanceListItemView::MarkChosen(bool chosen) {
    tipEffectObj->SetActive(chosen);
    deleteButton->SetScale(chosen ? 1 : 0);
}

void DesignDanceListItemView::Show(DanceDesignState::Picture picture) {
    image_->sprite = picture ? Sprite::Of(std::move(picture)) : nullptr;
    image_->color = image_->sprite ? Color{1, 1, 1, 1} : Color{0, 0, 0, 0};
    if (const Ref<Image> disc = selectEffectObj->Get<Image>(); disc && HasMove() && !discs.empty()) disc->sprite = discs[move_ % discs.size()];
}

void DesignDanceListItemView::InitItemEvent(int slot, DanceDesignState::Picture picture, int move, bool advanced) {
    if (slot != targetIndex) return;
    move_ = design->designDanceDataArray[slot] = move;
    Show(std::move(picture));
    design->designDanceAdvancedArray[slot] = advanced;
    design->curDanceListIndex = slot;
    MarkAsChosen();
    gameData->curDanceListSelectByIndexSignal.Dispatch(slot);
    if (!mainController->isGuideOver()) pluginManager->LogEvent("FirstTimeFlow_6_Dance_Move_Selected");
}

void DesignDanceListItemView::ProcessDanceListItemSelectByIndexEvent(int selected) {
    MarkChosen(selected == targetIndex);
    if (selected == targetIndex) design->curDanceListIndex = selected;
}

void DesignDanceListItemView::ProcessDanceListItemChangeEvent(int slot, DanceDesignState::Picture picture) {
    if (slot != targetIndex) return;
    int& move = design->designDanceDataArray[slot];
    if (!picture) move = DanceDesignState::Empty;
    move_ = move;
    Show(HasMove() ? std::move(picture) : nullptr);
    MarkAsChosen();
}

void DesignDanceListItemView::ProcessDanceStepEvent(DanceStep step) {
    if (!HasMove()) return;
    if (step == DanceStep::DesignDance) MarkAsChosen();
    else if (step == DanceStep::PlayDance) Mark(false, false);
}

void DesignDanceListItemView::OnPointerDown(PointerEvent&) {
    if (design->curDanceStep != DanceStep::DesignDance) return;
    if (imageShield) imageShield->SetActive(true);
    soundManager->PlaySound(CustomSoundMapping::Map().CategoryItemButtonClick);
    if (HasMove()) gameData->curDanceListSelectByIndexSignal.Dispatch(targetIndex);
}

void DesignDanceListItemView::OnPointerUp(PointerEvent&) {
    if (imageShield) imageShield->SetActive(false);
}

void DesignDanceListItemView::OnDragBegin(PointerEvent& event) {
    if (!CanDrag()) return;
    dragged_ = true;
    Mark(false, false);
    dragStart_ = event.position;
    object->SetParent(targetDragParent.Get(), Keep::World);
}

void DesignDanceListItemView::OnDrag(PointerEvent& event) {
    if (!dragged_) return;
    if (const auto place = Canvas::PointOn(*object->Parent(), event.position)) object->SetPosition(Vector3(*place, 0) + offsetPos);
}

void DesignDanceListItemView::OnDragEnd(PointerEvent& event) {
    if (!std::exchange(dragged_, false)) return;
    const Vector2 way = event.position - dragStart_;
    if (HasMove() && glm::dot(way, way) > 50 * 50) {
        design->CheckChangeDanceListItemData(*event.camera, targetIndex, *object);
        gameData->checkDesignDanceOverSignal.Dispatch();
    }
    object->SetParent(home_.Get());
    object->SetPosition(homePosition_);
    object->SetScale(1);
    MarkAsChosen();
}

// Throws a move out

void DesignDanceListItemRemoveView::OnPointerDown(PointerEvent&) {
    soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
    object->SetScale(1.1f);
}

void DesignDanceListItemRemoveView::OnPointerClick(PointerEvent&) {
    design->setDanceItemListItemDataSignal.Dispatch(targetIndex, nullptr);
    gameData->checkDesignDanceOverSignal.Dispatch();
}

}  // namespace game
