#include "game/dancers/outfit_record.h"

#include <charconv>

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

// "Eye,4"
static void RestoreFace(RoleData& roles, const std::string& entry) {
    const size_t comma = entry.find(',');
    const auto step = ValueOf<DesignFaceStep>(std::string_view(entry).substr(0, comma));
    int index = 0;
    const bool read = comma != std::string::npos &&
                      std::from_chars(entry.data() + comma + 1, entry.data() + entry.size(), index).ec == std::errc();
    if (step && read) roles.AddDesignFaceData(*step, index);
    else if (!entry.empty() && comma != 0) Log::Warning("a face cannot have \"{}\"", entry);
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
    for (const std::string& entry : roles.GetCharacterFaceRecord(roles.curRole)) RestoreFace(roles, entry);
    roles.InitDesignFaceDataByRecord();
    Store(roles, record);
}

}  // namespace game
