/*
 * Keeps the rivals' shows as JSON texts in the player's record and lets the rivals win fans while
 * she is away. At the start the list is filled first and then the break is counted; later each
 * return of the focus counts it again, after the pop-up if one is open. Changes follow one path:
 * Rivals parses the whole list, the caller alters the copies, and Store writes all of them back. A
 * rival is found by its position in that list, which sorting changes, so an index must not be kept
 * across a Store.
 */
#include "game/ranking/rival_ladder.h"

#include <cmath>

#include "core/util/string_extensions.h"
#include "engine/engine.h"
#include "engine/resources.h"
#include "engine/template.h"
#include "game/dancers/character_factory.h"
#include "game/ranking/rank_tables.h"
#include "presentation/kit/kiwa_signals.h"

namespace game {

static const Registered<RivalLadder> rivalLadder;
static PerRun<Ref<RivalLadder>> instance;

Ref<RivalLadder> RivalLadder::Instance() { return *instance; }

void RivalLadder::OnRegister() {
    GameView::OnRegister();
    *instance = this;
}

void RivalLadder::OnStart() {
    GameView::OnStart();
    InitRankPlayerVideoDatas();
    CountBreak();
}

void RivalLadder::OnFocused(bool focused) {
    if (!focused || !Registered()) return;
    // Comes before CountBreak because both measure the break from CloseAppTime, and CountBreak
    // ends by setting the closing moment anew.
    ClearExistRvDatas();
    // Whoever looks at the ladder finds their shows by their places in the list.
    if (GameData::Instance().popupIsShow) closeSignal->AddOnce<&RivalLadder::CountBreak>(this);
    else CountBreak();
}

// Once, also if the game is killed before it can say when it was closed.
void RivalLadder::CountBreak() {
    // The race needs the old closing time; with the two calls swapped it would see a break of no
    // length.
    RefreshRankRecordVideos();
    gameRecord->SetClosedNow();
}

// Their shows

static void AddEffects(std::vector<std::string>& effects, std::initializer_list<const char*> names, int from, int to) {
    // The tick moves on after each name, drawn or not, and the end is tested only once a round.
    // Names late in a round can therefore land past it: with an end of 60 and a round that begins
    // at 59, the second name is at 61 or later.
    for (int tick = from; tick < to; ++tick)
        for (const char* name : names) {
            if (Random::Float() < 0.2f) effects.push_back(fmt::format("{},{}", tick, name));
            tick += Random::Int(2, 15);
        }
}

// Makes up the look and the course of a show; name, fans, shows and picture are left to the
// caller.
RecordVideoData RivalLadder::CreateRandomVideoData() {
    RecordVideoData show;
    const Ref<GamePlayerDressController> factory = GamePlayerDressController::Instance();
    show.allCloths = factory->RandomCharacterDress();
    show.allMakeupTools = factory->RandomCharacterMakep();
    // The order counts: CreateShowOf changes pieces 1 to 3 by index, and swaps only their last
    // character, so the numbers must stay at one digit.
    show.sceneModels = {"stage_001_box"};
    for (const char* model : {"dance_scene_stage_0", "dance_background_0", "Light_scene_0", "opera_stage_music_0"})
        show.sceneModels.push_back(model + std::to_string(Random::Int(1, 5)));
    for (int i = 0; i < 4; ++i) {
        const int simple = Random::Int(0, 7), hard = Random::Int(7, 14);
        // About three steps in ten are simple ones.
        show.animOrderIndex.push_back(Random::Float() > 0.7f ? simple : hard);
    }
    AddEffects(show.danceEffectData, {"Particle_firework_01", "Particle_fire_01", "Particle_star_01"}, 10, 60);
    AddEffects(show.danceEffectData, {"Light_Effect_1", "Light_Effect_2", "Light_Effect_3"}, 2, 60);
    AddEffects(show.danceEffectData, {"Character_Effect_1", "Character_Effect_2", "Character_Effect_3"}, 10, 50);
    AddEffects(show.danceEffectData, {"Viewer_Effect_1", "Viewer_Effect_2"}, 10, 80);
    // After a cheer the next is at least 71 ticks away, so a show has two at most.
    for (int tick = 0; tick < 80; ++tick) {
        const bool cheers = Random::Float() <= 0.7f;
        if (cheers) show.cheerAudioList.push_back(tick);
        tick += cheers ? Random::Int(70, 90) : Random::Int(10, 21);
    }
    for (const char* step : {"Eye", "Face", "Mouth", "Nose", "Skin"}) show.morphData.push_back(fmt::format("{},{}", step, Random::Int(0, 6)));
    show.rolesPosIndex = {0, 1, 2};
    const auto& crews = RoleData::Instance().crewGroupsList;
    // With fewer than two groups there is nothing to draw from, and the crew fields keep their
    // defaults.
    if (crews.size() < 2) return show;
    show.crewIndex = Random::Int(0, static_cast<int>(crews.size()) - 1);
    const std::vector<CrewRoleData>& crew = crews[show.crewIndex];
    for (size_t i = 0; i < show.crewSkinIndex.size() && i < crew.size(); ++i) show.crewSkinIndex[i] = crew[i].colorIndex;
    return show;
}

// Who leads a rival's team, and who dances behind her; art/dancers/heads.py photographs them from the same list.
struct RivalDancer {
    // The hair comes first: CrewOf takes the style from the front entry, so the list must not be
    // empty.
    Ids clothes;
    // One choice for each step in Face(), in that order. Become takes the last as the skin colour,
    // so dancers of the crew need at least one.
    std::vector<int> face;
    Ids boys;       // what boys wear in her team; without it there are none
    Color hair;     // of who dances behind her
    int stage = 0;  // whose colours go with theirs; 0: any
    // Not read from the data: CrewOf numbers it.
    size_t photo = 0;
    static void Describe(auto& type) { FIELDS(type, clothes, face, boys, hair, stage); }
    Ids Face() const {
        static constexpr const char* steps[] = {"Eye", "Face", "Mouth", "Nose", "Skin"};
        Ids choices;
        for (size_t i = 0; i < std::min(std::size(steps), face.size()); ++i) choices.push_back(fmt::format("{},{}", steps[i], face[i]));
        return choices;
    }
};
struct RivalTeams {
    std::vector<RivalDancer> teams, friends, boys;
    static void Describe(auto& type) { FIELDS(type, teams, friends, boys); }
};
static const Registered<RivalTeams> rivalTeams;

// Starts from a random show and lays the team's own look over it. A team outside 1 to Heads stays
// random; if the team data is missing, only the picture is set.
RecordVideoData RivalLadder::CreateShowOf(int team) {
    RecordVideoData show = CreateRandomVideoData();
    const std::shared_ptr<RivalTeams> known = DataResource::Load<RivalTeams>("rival_teams");
    if (team < 1 || team > Heads) return show;
    // The number at the end is the only trace of the team in the record; TeamOf reads it back from
    // there.
    show.avatarImage = fmt::format("50head/head_{}", team);
    if (!known || known->teams.size() < Heads) return show;
    const RivalDancer& one = known->teams[team - 1];
    show.allCloths = one.clothes;
    show.allCloths.insert(show.allCloths.end(), {"head_001", "body_001", "eyelash_002"});
    show.allMakeupTools.clear();
    show.morphData = one.Face();
    show.sceneModels[1].back() = '1';  // uniforms of all colours stand out on the violet floor
    // Without a stage of its own a team gets one of four in turn: team 6 has 1 + 5 % 4 = 2.
    const int stage = one.stage > 0 ? one.stage : 1 + (team - 1) % 4;
    for (const size_t piece : {2, 3}) show.sceneModels[piece].back() = static_cast<char>('0' + stage);  // backdrop, light
    return show;
}

// "50head/head_12" gives 12. Without an underscore the whole text is tried, and what is no number
// gives 0.
int RivalLadder::TeamOf(const RecordVideoData& rival) {
    return StringExtensions::ToInt(rival.avatarImage.substr(rival.avatarImage.rfind('_') + 1)).value_or(0);
}

// Adds to the clothes that the role already wears instead of replacing them.
static void Become(CrewRoleData& role, const RivalDancer& one) {
    role.allCloths.insert(role.allCloths.end(), one.clothes.begin(), one.clothes.end());
    role.colorIndex = one.face.back();
    role.hairColor = one.hair;
    role.face = one.Face();
    role.photo = fmt::format("friend_{}", one.photo);
}

// Begins with the first crew group and dresses it to suit the leader. Her own show, or missing
// data, gets that group unchanged.
std::vector<CrewRoleData> RivalLadder::CrewOf(const RecordVideoData& show) {
    std::vector<CrewRoleData> crew = RoleData::Instance().crewGroupsList.front();
    const std::shared_ptr<RivalTeams> known = DataResource::Load<RivalTeams>("rival_teams");
    if (show.isMy || !known || known->friends.empty()) return crew;
    std::vector<RivalDancer> friends = known->friends, boys = known->boys;
    // Numbered before the list is turned and thinned, so a photo stays with its dancer. Boys count
    // on after the friends: behind ten friends the first boy is 11.
    size_t photos = 0;
    for (std::vector<RivalDancer>* const some : {&friends, &boys})
        for (RivalDancer& one : *some) one.photo = ++photos;
    const size_t team = static_cast<size_t>(std::max(TeamOf(show), 0));  // a damaged record may say anything
    // Teams next to each other begin five friends apart: with 12 friends, team 3 begins at 15 % 12
    // = 3.
    std::ranges::rotate(friends, friends.begin() + static_cast<std::ptrdiff_t>(5 * team % friends.size()));
    // Nobody behind the leader wears her hairstyle. Only the first eight characters are compared,
    // so another colour of the same style counts as the same.
    std::erase_if(friends, [&](const RivalDancer& one) {
        const std::string style = one.clothes.front().substr(0, std::size("hair_000") - 1);
        return std::ranges::any_of(show.allCloths, [&](const std::string& worn) { return worn.starts_with(style); });
    });
    // If too few friends are left, the other places keep the look of the group.
    for (size_t i = 0; i < std::min(crew.size(), friends.size()); ++i) {
        Become(crew[i], friends[i]);
        for (const std::string& worn : show.allCloths)
            if (worn.starts_with("socks")) crew[i].allCloths.push_back(worn);  // uniforms have none
    }
    if (team < 1 || team > known->teams.size() || known->teams[team - 1].boys.empty() || boys.empty()) return crew;
    for (size_t place = 1; place < std::min<size_t>(crew.size(), 3); ++place) {  // one on each side
        CrewRoleData boy;
        boy.isGirl = false;
        boy.allCloths = known->teams[team - 1].boys;
        boy.allCloths.insert(boy.allCloths.end(), {"boy_head_001", "boy_body_001", "boy_eyelash_001", "eyebrow_001_1"});
        // Neighbouring places get different boys as long as there are two or more: of five, team 4
        // gets boys 0 and 1.
        Become(boy, boys[(team + place) % boys.size()]);
        crew[place] = std::move(boy);
    }
    return crew;
}

void RivalLadder::InitRankPlayerVideoDatas() {
    const std::vector<std::string>& stored = gameRecord->Data().rankVideoList;
    std::vector<RecordVideoData> rivals;
    for (const std::string& text : stored)
        if (std::optional<RecordVideoData> rival = ReadShow(text)) rivals.push_back(std::move(*rival));
    // A full and readable list is left alone, so fans won so far survive a restart.
    if (!stored.empty() && rivals.size() == stored.size()) return;
    // Who is not there, or can no longer be read, begins anew.
    for (int slot = 0; slot < RankTables::Count; ++slot) {
        // Goes by name, since a rival that cannot be read leaves no gap in the list. New ones are
        // added at the end.
        if (std::ranges::count(rivals, RankTables::getPlayerName(slot), &RecordVideoData::showName)) continue;
        RecordVideoData& rival = rivals.emplace_back(CreateShowOf(slot % Heads + 1));
        rival.showName = RankTables::getPlayerName(slot);
        // The table has no shows for slot 100, so it gets five more than slot 99: 295.
        rival.showTimesIndex = slot < 100 ? RankTables::getShowlNum(slot) : RankTables::getShowlNum(99) + 5;
        rival.fansNum = RankTables::getLevelNum(slot);
    }
    Store(rivals);
}

// The race

static void SortByFans(std::vector<RecordVideoData>& rivals) { std::ranges::stable_sort(rivals, std::ranges::greater(), &RecordVideoData::fansNum); }

static double HoursSince(int64_t moment) { return std::difftime(std::time(nullptr), moment) / 3600; }

void RivalLadder::RefreshRankRecordVideos() {
    const GameRecordData& record = gameRecord->Data();
    // The rivals stand still until she has a place and has completed five shows.
    if (record.rankValue < 0 || record.showCompleteTimes < 5) return;
    const double hours = HoursSince(record.CloseAppTime);
    // The longer the break, the more rivals are drawn: 10 hours give 7, and from about 21 hours on
    // it is 15.
    const int touched = static_cast<int>(std::nearbyint(std::clamp(hours * 0.7, 0.0, 15.0)));
    std::vector<RecordVideoData> all = Rivals();
    // She joins the list only for the sorting, so that places count as on the ladder with her in
    // it.
    RecordVideoData& player = all.emplace_back();
    player.fansNum = record.fansValue;
    player.isMy = true;
    SortByFans(all);
    std::vector<int> drawn;
    // Draws different places; the limit by the size of the list lets the loop end when there are
    // few.
    while (static_cast<int>(drawn.size()) < std::min<int>(touched, all.size())) {
        const int place = Random::Int(0, static_cast<int>(all.size()));
        if (std::ranges::find(drawn, place) == drawn.end()) drawn.push_back(place);
    }
    for (const int place : drawn) {
        RecordVideoData& rival = all[place];
        // Within a day only rivals ahead of her gain, so nobody overtakes her during a short
        // break. A draw that is skipped here is not replaced.
        if (rival.isMy || (hours < 24 && rival.fansNum <= record.fansValue)) continue;
        // The upper bound falls by 150 a league: 900 for places 0 to 19, 600 at place 45, 150 at
        // place 100.
        const int fans = rival.fansNum + Random::Int(100, 900 - place / 20 * 150);
        // The rival returns with a new show; name, number of shows and picture are carried over.
        RecordVideoData show = CreateShowOf(TeamOf(rival));
        show.showName = rival.showName;
        show.showTimesIndex = rival.showTimesIndex;
        show.avatarImage = rival.avatarImage;
        show.fansNum = fans;
        rival = std::move(show);
    }
    // She must be out before Store, or she would be saved as a rival. The list keeps the order
    // from before the gains, so readers sort for themselves.
    std::erase_if(all, [](const RecordVideoData& rival) { return rival.isMy; });
    Store(all);
}

void RivalLadder::ClearExistRvDatas() {
    // A break under six minutes changes nothing.
    if (HoursSince(gameRecord->Data().CloseAppTime) * 60 < 6) return;
    categories->ClearExistRvButtonData();
    KiwaSignals::refreshButtonRvSignal.Dispatch();
}

void RivalLadder::RefreshRankDataByLeagueThree() {
    std::vector<RecordVideoData> rivals = Rivals();
    if (rivals.size() < 72) return;
    SortByFans(rivals);
    // Lets the rival at index 71 pass the one above: if that one has 5000 fans, it now has 5020.
    rivals[71].fansNum = rivals[70].fansNum + 20;
    Store(rivals);
}

// Puts two different rivals from index 72 on just ahead of her: with 1000 fans she has them at
// 1012 and 1039.
void RivalLadder::RefreshRankDataByLeagueFour() {
    std::vector<RecordVideoData> rivals = Rivals();
    if (rivals.size() < 100) return;
    SortByFans(rivals);
    const int first = Random::Int(72, 100);
    int second = first;
    while (second == first) second = Random::Int(72, 100);
    rivals[first].fansNum = gameRecord->Data().fansValue + 12;
    rivals[second].fansNum = gameRecord->Data().fansValue + 39;
    Store(rivals);
}

// Look-ups

std::vector<RecordVideoData> RivalLadder::Rivals() const {
    std::vector<RecordVideoData> rivals;
    for (int i = 0; i < GetRankPlayerCount(); ++i) rivals.push_back(GetRecordVideoDataByIndex(i));
    return rivals;
}

// Replaces the whole list, so it needs all rivals and not only the changed ones.
void RivalLadder::Store(const std::vector<RecordVideoData>& rivals) {
    std::vector<std::string> texts;
    for (const RecordVideoData& rival : rivals) texts.push_back(ToJson(rival));
    gameRecord->Set(&GameRecordData::rankVideoList, std::move(texts));
}

std::string RivalLadder::GetRecordVideoStringByIndex(int index) const {
    return index < 0 || index >= GetRankPlayerCount() ? "" : gameRecord->Data().rankVideoList[index];
}

// A bad index or an unreadable text gives an empty record, so Rivals() still has one entry for
// each position.
RecordVideoData RivalLadder::GetRecordVideoDataByIndex(int index) const {
    return ReadShow(GetRecordVideoStringByIndex(index)).value_or(RecordVideoData());
}

std::string RivalLadder::GetRecordVideoDataByShowName(const std::string& name) const {
    for (int i = 0; i < GetRankPlayerCount(); ++i)
        if (GetRecordVideoDataByIndex(i).showName == name) return GetRecordVideoStringByIndex(i);
    return "";
}

// Her place from 0 at the top. A rival with as many fans stands above her: against 700, 500 and
// 300, her 500 give place 2.
int RivalLadder::GetCurrentRankLevel() const {
    const int fans = gameRecord->Data().fansValue;
    return static_cast<int>(std::ranges::count_if(Rivals(), [fans](const RecordVideoData& rival) { return rival.fansNum >= fans; }));
}

bool RivalLadder::ShowRankUnlockPopup() {
    static constexpr const char* key = "RankUnlockKey";
    const int league = curRankLevel();
    // The best league announced so far, where a lower number is better; 5 stands for none yet.
    // Falling back and climbing again into the same league announces nothing.
    const int shown = gameRecord->HasKey(key) ? gameRecord->GetInt(key) : 5;
    if (league > 4 || league >= shown) return false;
    lastRank = shown;
    // Saved before the pop-up is made, so a league counts as announced even if the template cannot
    // be loaded.
    gameRecord->SetData(key, league);
    const std::shared_ptr<Template> popup = Template::Load("UITemplates/RankUpUnlockTemplate");
    return popup && popup->Make();
}

}  // namespace game
