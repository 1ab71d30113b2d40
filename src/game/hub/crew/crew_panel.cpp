#include "game/hub/crew/crew_panel.h"

#include "engine/tween.h"

namespace game {

static const Registered<PageDots, CrewGroupSelectControl, SelectCrewUIControl> registered;

// Dots

void PageDots::InitPageBar(int pages) {
    const Ref<Object> first = object->Child("page0");
    for (int page = object->ChildCount(); page < pages; ++page) Object::Copy(*first, object)->Rename(fmt::format("page{}", page));
}

void PageDots::UpdatePageSelectPos(int page) {
    const Ref<Object> dot = object->Child(fmt::format("page{}", page));
    if (!dot) return;
    Canvas::LayOut();
    mark->SetWorldPosition(dot->WorldPosition());
}

// Crews that slide past

static constexpr float walkTime = 0.5f, standZ = -3.58f, standY = 0.15f, farAway = 10000, behind = 0.85f;

void CrewGroupSelectControl::AddListeners() {
    gameData->mShowOtherCrewSignal.Add<&CrewGroupSelectControl::OnShowOtherCrew>(this);
    gameData->mSelectCrewSignal.Add<&CrewGroupSelectControl::OnSelectCrew>(this);
    gameData->mSureSelectCrewSignal.Add<&CrewGroupSelectControl::SureSelectCrew>(this);
}

void CrewGroupSelectControl::OnShowOtherCrew(int index) {
    if (CrewIndex == index) return mSelectCrewSignal->Dispatch(index);
    const bool next = CrewIndex == crews->Around(index + 1);
    if (!next && CrewIndex != crews->Around(index - 1)) return;
    const float side = next ? -1 : 1;  // the camera looks at them from the front
    object->SetPosition({side * screenWidth, standY, standZ});
    object->SetScale(behind);
    Tween::MoveX(object, side * screenWidth / ratio, 0.3f);
}

void CrewGroupSelectControl::OnSelectCrew(int index, mDragMoveType type, int step) {
    const float pace = screenWidth / ratio, way = type == mDragMoveType::Right ? 1 : type == mDragMoveType::Left ? -1 : 0;
    Vector3 place = object->WorldPosition();
    // Who comes into sight waits beyond the edge. Who is still seen in the middle stays where she is.
    for (int i = 0; way != 0 && i < step; ++i) {
        const int comes = way > 0 ? index - step + i + 2 : index - 1 - i;
        if (CrewIndex == crews->Around(comes) && std::abs(place.x) > pace / 2) place = {-way * pace * static_cast<float>(i + 2), standY, standZ};
    }
    object->SetWorldPosition(place);
    if (way != 0) Tween::MoveX(object, place.x + way * pace * static_cast<float>(step), walkTime).With(Ease::InOutQuad);
    const bool chosen = CrewIndex == index, small = object->Scale().x <= behind;
    if (chosen == small) {
        Tween::Scale(object, chosen ? 1 : behind, walkTime);
        Tween::MoveZ(object, standZ + (chosen ? 0.2f : 0), walkTime);
    }
    if (chosen) mSelectCrewSignal->Dispatch(index);
}

void CrewGroupSelectControl::SureSelectCrew(int index, Vector3 target) {
    if (CrewIndex != index) return object->SetWorldPosition({farAway, standY, standZ});
    const Vector3 from = object->WorldPosition(), way = target - from;
    const Vector3 side = glm::length(way) > 0.01f ? glm::normalize(glm::cross(way, Vector3(0, 1, 0))) : Vector3(0);
    const std::vector<Vector3> points{
        from, from, from + way * 0.25f - side * 0.2f, from + way * 0.5f - side * 0.3f, from + way * 0.75f - side * 0.2f, target, target};
    Tween::Move(object, Path::Through(points), walkTime).After(0.2f);
    Tween::TurnLocal(object, {0, 10, 0}, walkTime).After(0.2f);
}

// The screen

void SelectCrewUIControl::OnStart() {
    GameView::OnStart();
    pages->Get<PageDots>()->InitPageBar(crews->Count());
    ControlAllUI(false);
    mModelMask->object->SetActive(false);
    selectButton->SetScale(0);
}

void SelectCrewUIControl::ControlAllUI(bool show) {
    for (const Ref<Object>& part : {mPanelMask, selectButton, mCrewLockPanel}) part->SetActive(show);
    ShowPages(show);
    for (const auto* side : {&leftbtn, &rightbtn})
        for (const Ref<Object>& arrow : *side) arrow->SetActive(show);
    if (!show) ShowGuide(false);
}

void SelectCrewUIControl::ShowPages(bool show) {
    pages->SetActive(show);
    pages->Get<PageDots>()->mark->SetActive(show);
}

void SelectCrewUIControl::SetShowSelectCrewPanel(bool show) {
    open_ = show;
    gameData->mCharacterSoundSignal.Dispatch(!show);
}

Routine SelectCrewUIControl::Open() {
    for (const Ref<Object>& other : mNeedChangePanelGroup) other->SetActive(false);
    mainUIPanel->SetActive(true);
    SetShowSelectCrewPanel(true);
    mPanelMask->SetActive(true);
    co_await Seconds{0.3f};
    mModelMask->object->SetActive(true);
    mModelMask->color.a = 0;
    Tween::Alpha(mModelMask->object, 208 / 255.f, 0.2f);
    co_await Seconds{0.2f};
    if (const auto over = std::exchange(OnMaskShowOver, {})) {
        over();
        co_await Seconds{0.7f};
    }
    selectButton->SetActive(true);
    selectButton->SetScale(0);
    Tween::Scale(selectButton, 1, 0.8f).With(Ease::OutElastic);
    UpdateArrowBtn();
    co_await Seconds{0.5f};
    ShowPages(true);
    co_await EndOfFrame{};
    UpdatePageSelectPos();
    mCrewLockPanel->SetActive(true);
    mainCtrl->SetTouchEnable(true);
    UpdateSelectBtn();
}

void SelectCrewUIControl::HidePanel() {
    ControlAllUI(false);
    for (const Ref<Object>& other : mNeedChangePanelGroup) other->SetActive(true);
    mModelMask->object->SetActive(false);
}

// With a single crew there is nowhere to turn.
void SelectCrewUIControl::UpdateArrowBtn() {
    const bool turns = crews->Count() > 1;
    for (const auto* side : {&leftbtn, &rightbtn}) {
        side->at(0)->SetActive(turns);
        side->at(1)->SetActive(!turns);
    }
    UpdateSelectBtn();
}

bool SelectCrewUIControl::SlectButEnableState() const {
    const int page = gameData->mCurSlectCrewInCrewScene;
    return !crews->Has(page) || !crews->Group(page).marker || crews->Group(page).marker->IsUnLocked();
}

void SelectCrewUIControl::UpdateSelectBtn() {
    if (open_) selectButton->Get<KiwaNameButtonView>()->enableButton = SlectButEnableState();
}

void SelectCrewUIControl::UpdatePageSelectPos() { pages->Get<PageDots>()->UpdatePageSelectPos(gameData->mCurSlectCrewInCrewScene); }

}  // namespace game
