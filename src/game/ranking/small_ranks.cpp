#include "game/ranking/small_ranks.h"

#include "engine/template.h"
#include "game/ranking/rival_ladder.h"

namespace game {

static const Registered<GameRoleDanLevelIconControl, GameRoleLevelNumControl, MiniRankItemControl, MiniRankControl> registered;

static void Show(const Ref<Image>& image, const std::string& sprite) {
    image->sprite = Sprite::Load(sprite);
    image->SetNativeSize();
}

// League and place

void GameRoleDanLevelIconControl::OnStart() {
    GameView::OnStart();
    Init();
}

void GameRoleDanLevelIconControl::Init() {
    Show(trophyImage, trophyImagePrefix + std::to_string(6 - RivalLadder::Instance()->GetCurrentLeageLevel()));
}

void GameRoleLevelNumControl::OnStart() {
    GameView::OnStart();
    UpdateLevelNum();
}

void GameRoleLevelNumControl::UpdateLevelNum() {
    for (Object* former : object->Children()) former->Destroy();
    const int place = RivalLadder::Instance()->GetCurrentRealRankLevel();
    const Ref<Object> number = Template::Load(fmt::format("RankLevelNum/RankLevelNum_{:03}", place))->Make(object);
    // The art of the first three has ribbons of its own.
    static constexpr Vector3 ofFirst[] = {{13, -4, 0}, {15, 0, 0}, {7, -7, 0}};
    if (place <= 3) number->SetPosition(ofFirst[place - 1]);
    if (place > 9) number->SetPosition({7, -7, 0});
    object->SetScale(place < 4 ? 0.9f : place > 9 ? 0.8f : 1);
}

// The lines around her

void MiniRankItemControl::OnRegister() {
    GameView::OnRegister();
    recordSprite_ = itemBgImage->sprite;
}

void MiniRankItemControl::InitRankInfo(const RankList& info, int place) {
    isMy_ = info.isMy;
    name->text = info.playerName;
    itemBgImage->sprite = isMy_ ? Sprite::Load("tv_di_xz") : recordSprite_;
    itemBgImage->SetNativeSize();

    const int shown = place % 20 + 1;
    static constexpr const char* medals[] = {"1_1", "2_2", "3_3"};
    Show(rankNum, shown <= 3 ? medals[shown - 1] : std::to_string(shown < 10 ? shown : shown / 10));
    rankNum->object->SetPosition({-110, rankNum->object->Position().y, 0});
    secondDigit->object->SetScale(shown > 9);
    if (shown <= 9) return;
    Show(secondDigit, std::to_string(shown % 10));
    secondDigit->object->SetPosition({shown == 20 ? 35.f : 31.f, secondDigit->object->Position().y, 0});
}

void MiniRankItemControl::OnNameChange() {
    if (isMy_) name->text = gameData->curCharacterName;
}

void MiniRankControl::OnStart() {
    GameView::OnStart();
    Refresh();
}

void MiniRankControl::Refresh() {
    const RankList player = RankList::Player(recordStateModel->Data());
    std::vector<RankList> teams = RankList::Rivals();
    const auto below = std::ranges::find_if(teams, [&](const RankList& rival) { return rival.playerFans < player.playerFans; });
    const int place = std::min<int>(below - teams.begin(), 99);
    teams.insert(below, player);
    Show(trophyimage, fmt::format("ranking_trophy_0{}", 5 - place / 20));
    // Two neighbours of the same league.
    const int inLeague = place % 20, first = place - (inLeague == 0 ? 0 : inLeague == 19 ? 2 : 1);
    for (int i = 0; i < 3; ++i) itemsControl.at(i)->InitRankInfo(first + i == place ? player : teams.at(first + i), first + i);
}

}  // namespace game
