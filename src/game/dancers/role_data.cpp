#include "game/dancers/role_data.h"

#include "core/util/string_extensions.h"
#include "game/core/game_context.h"
#include "presentation/localization/game_localization.h"

namespace game {

static const Shares<RoleData> roles;

using enum GameCharacterTypes;

namespace {

const Ids adasDress{"head_001",    "body_002",       "hair_002_1",    "top_001_1",  "skirts_001_1",
                    "shoes_001_1", "eyecolor_002_1", "eyebrow_001_1", "eyelash_001"};
const Ids none;

CrewRoleData Member(int skin, int fat, const char* eyes, const char* hair) {
    return {true, {"head_001", "body_002", eyes, "eyebrow_001_1", "eyelash_002", hair}, {}, skin, false, fat};
}

std::string_view PrefixOf(DesignFaceStep step) {
    switch (step) {
        case DesignFaceStep::Face: return "face_0";
        case DesignFaceStep::Eye: return "eye_0";
        case DesignFaceStep::Nose: return "nose_0";
        case DesignFaceStep::Mouth: return "mouth_0";
        case DesignFaceStep::Skin: return "skin_0";
        default: return "";
    }
}

}  // namespace

std::string StyleWord(const std::string& style) {
    const std::string key = "txt_style_" + style;
    return GameLocalization::Exists(key) ? GameLocalization::Get(key) : style;
}

const std::string& DressCode::randromDeputyProperty() const {
    return deputyProperties[static_cast<size_t>(Random::Int(0, static_cast<int>(deputyProperties.size())))];
}

RoleData::RoleData() {
    designFaceDataList = {"face_04", "eye_01", "nose_04", "mouth_04", "skin_02"};
    designFaceDataDic = {
        {DesignFaceStep::Face, 3}, {DesignFaceStep::Eye, 0}, {DesignFaceStep::Nose, 3}, {DesignFaceStep::Mouth, 3}, {DesignFaceStep::Skin, 1}};
    AddCharacterRecord(Ada, adasDress);
    crewGroupsList = {{Member(5, 1, "eyecolor_007_1", "hair_002_1"), Member(1, 2, "eyecolor_004_1", "hair_004_4"),
                       Member(2, 3, "eyecolor_006_1", "hair_008_3"), Member(3, 4, "eyecolor_005_1", "hair_006_2"),
                       Member(4, 5, "eyecolor_010_1", "hair_003_3")}};
    mDressCodes = {
        {"BlackTie", {"Elegant", "Floral", "Romantic", "Lace"}},
        {"Cocktail", {"Floral", "Vintage", "Lace", "Metallic"}},
        {"RedCarpet", {"Elegant", "Floral", "Romantic", "Lace"}},
        {"AttheOffice", {"Elegant", "Vintage", "PolkaDots"}},
        {"Streetwear", {"Floral", "Vintage", "Nautical", "Boho", "Sporty", "Beachy", "Lace", "Leopard", "Denim", "PolkaDots", "Prints", "Neutral"}},
        {"Punk", {"Leather", "Metallic", "Neutral"}},
        {"Elegant", {"AttheOffice", "Floral", "Romantic", "Vintage"}},
        {"Floral", {"Streetwear", "Elegant", "Romantic", "Vintage", "Beachy"}},
        {"Romantic", {"Elegant", "Floral"}},
        {"Vintage", {"AttheOffice", "Streetwear", "Elegant", "Floral", "Nautical", "Boho", "Lace", "PolkaDots", "Prints"}}};
}

std::string RoleData::CurRoleName(bool isCurrent) const {
    if (isCurrent) return std::string(NameOf(curRole));
    if (curRole != Ada) return std::string(NameOf(Ada));
    return std::string(NameOf(static_cast<GameCharacterTypes>(Random::Int(static_cast<int>(Bella), static_cast<int>(Regina) + 1))));
}

const Ids& RoleData::GameDesignDressInfos(GameCharacterTypes role) const {
    if (role == Ada) return adasDress;
    Log::Error("can't find {}", NameOf(role));
    return none;
}

bool RoleData::IsDefaultDress(std::string_view itemId) const { return std::ranges::find(adasDress, itemId) != adasDress.end(); }

Color RoleData::GetColorByIndex(int skin) {
    static constexpr int colors[][3] = {{255, 240, 232}, {255, 229, 213}, {250, 202, 205}, {236, 182, 151}, {229, 167, 136}, {206, 127, 88}};
    if (skin < 0 || skin >= static_cast<int>(std::size(colors))) return {};
    const auto& [r, g, b] = colors[skin];
    return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255, 1};
}

// Outfits

const KiwaCharacterRecordData* RoleData::FindRecord(GameCharacterTypes role) const {
    for (const KiwaCharacterRecordData& record : recordCharacterDic)
        if (record.selfCharacterType == role) return &record;
    return nullptr;
}

void RoleData::AddCharacterRecord(GameCharacterTypes role, Ids dressIds) {
    AddCharacterRecord(role, KiwaCharacterRecordData{role, std::move(dressIds), GetDesingFaceDataList()});
}

void RoleData::AddCharacterRecord(GameCharacterTypes role, KiwaCharacterRecordData record) {
    record.selfCharacterType = role;
    for (KiwaCharacterRecordData& known : recordCharacterDic)
        if (known.selfCharacterType == role) {
            known = std::move(record);
            return;
        }
    recordCharacterDic.push_back(std::move(record));
}

void RoleData::RemoveCharacterDressRecord(GameCharacterTypes role) {
    std::erase_if(recordCharacterDic, [role](const KiwaCharacterRecordData& record) { return record.selfCharacterType == role; });
}

Ids RoleData::GetCharacterDressRecord(GameCharacterTypes role) const {
    const KiwaCharacterRecordData* const record = FindRecord(role);
    return record ? record->clothRecordList : Ids();
}

Ids RoleData::GetCharacterFaceRecord(GameCharacterTypes role) const {
    const KiwaCharacterRecordData* const record = FindRecord(role);
    return record ? record->faceRecordList : Ids();
}

// The face

void RoleData::AddDesignFaceData(DesignFaceStep step, int index) {
    for (auto& [known, choice] : designFaceDataDic)
        if (known == step) {
            choice = index;
            return;
        }
    designFaceDataDic.emplace_back(step, index);
}

int RoleData::DesignFace(DesignFaceStep step) const {
    for (const auto& [known, choice] : designFaceDataDic)
        if (known == step) return choice;
    return -1;
}

Ids RoleData::GetDesingFaceDataList() const {
    Ids list;
    for (const auto& [step, index] : designFaceDataDic) list.push_back(fmt::format("{},{}", NameOf(step), index));
    return list;
}

std::optional<std::pair<DesignFaceStep, int>> RoleData::ReadFace(std::string_view entry) {
    const size_t comma = std::min(entry.find(','), entry.size() - 1);
    const auto step = ValueOf<DesignFaceStep>(entry.substr(0, comma));
    const auto index = StringExtensions::ToInt(entry.substr(comma + 1));
    return step && index ? std::optional(std::pair(*step, *index)) : std::nullopt;
}

void RoleData::InitDesignFaceDataByRecord() {
    for (const auto& [step, index] : designFaceDataDic) SetDesignFaceDataInList(step, index);
}

void RoleData::SetDesignFaceDataInList(DesignFaceStep step, int index) {
    const std::string_view prefix = PrefixOf(step);
    if (prefix.empty()) return;
    const auto known = std::ranges::find_if(designFaceDataList, [&](const std::string& choice) { return choice.find(prefix) != std::string::npos; });
    if (known == designFaceDataList.end()) return;
    designFaceDataList.erase(known);
    designFaceDataList.push_back(fmt::format("{}{}", prefix, index + 1));
}

// Dress codes and poses

void RoleData::RandromPropertys() {
    const DressCode& code = mDressCodes[static_cast<size_t>(Random::Int(0, static_cast<int>(mDressCodes.size())))];
    CurMasterProperty = code.masterProperty;
    CurDeputyProperty = code.randromDeputyProperty();
}

std::string RoleData::getTShowAniName(TShowAniName name) const {
    static constexpr const char* states[] = {"",      "stand",   "walk",    "error",   "win",     "fall",
                                             "fall1", "t_pose1", "t_pose2", "t_pose3", "t_pose4", "t_pose5"};
    const auto index = static_cast<size_t>(name);
    return index < std::size(states) ? states[index] : "";
}

std::string RoleData::getFallAniName(int index) const {
    return getTShowAniName(index == 2 ? TShowAniName::AniName_Fall1 : TShowAniName::AniName_Fall);
}

std::string RoleData::getTShowTpoesAniName(TPoesAniValue value) const {
    if (value == TPoesAniValue::AniValue_None) return "";
    return getTShowAniName(static_cast<TShowAniName>(static_cast<int>(TShowAniName::AniName_TPoes1) + static_cast<int>(value) - 1));
}

}  // namespace game
