#include "game/dancers/outfit_record.h"

namespace game {

std::string ToJsonString(const KiwaCharacterRecordData& record) { return ToJson(record); }

static void Store(const RoleData& roles, GameRecordStateModel& record) {
    std::vector<std::string> texts;
    for (const KiwaCharacterRecordData& outfit : roles.recordCharacterDic) texts.push_back(ToJsonString(outfit));
    record.Set(&GameRecordData::characterRecordList, std::move(texts));
}

void SaveOutfit(RoleData& roles, GameRecordStateModel& record, Ids worn) {
    roles.AddCharacterRecord(roles.curRole, std::move(worn));
    record.Set(&GameRecordData::characterRecordIndex, static_cast<int>(roles.curRole));
    Store(roles, record);
}

void RestoreOutfits(RoleData& roles, GameRecordStateModel& record) {
    const int role = record.Data().characterRecordIndex;
    if (role < 0) record.Set(&GameRecordData::characterRecordIndex, static_cast<int>(roles.curRole));
    else roles.curRole = static_cast<GameCharacterTypes>(role);
    for (const std::string& text : record.Data().characterRecordList) try {
            auto outfit = FromJson<KiwaCharacterRecordData>(text);
            const GameCharacterTypes whose = outfit.selfCharacterType;
            if (roles.HasCharacterRecord(whose)) roles.AddCharacterRecord(whose, std::move(outfit));
        } catch (const std::exception& error) { Log::Warning("an outfit cannot be read: {}", error.what()); }
    for (const std::string& entry : roles.GetCharacterFaceRecord(roles.curRole)) {
        if (const auto choice = RoleData::ReadFace(entry)) roles.AddDesignFaceData(choice->first, choice->second);
        else if (!entry.empty() && entry.front() != ',') Log::Warning("a face cannot have \"{}\"", entry);
    }
    roles.InitDesignFaceDataByRecord();
    Store(roles, record);
}

}  // namespace game
