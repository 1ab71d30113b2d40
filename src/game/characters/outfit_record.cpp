#include "game/characters/outfit_record.h"

#include <charconv>

namespace game {

std::string ToJsonString(const KiwaCharacterRecordData& record) { return ToJson(record); }

static void Store(const GameData& data, GameRecordStateModel& record) {
    std::vector<std::string> texts;
    for (const KiwaCharacterRecordData& outfit : data.recordCharacterDic) texts.push_back(ToJsonString(outfit));
    record.Set(&GameRecordData::characterRecordList, std::move(texts));
}

void SaveOutfit(GameData& data, GameRecordStateModel& record, Ids worn) {
    data.AddCharacterRecord(data.curRole, std::move(worn));
    record.Set(&GameRecordData::characterRecordIndex, static_cast<int>(data.curRole));
    Store(data, record);
}

// "Eye,4"
static void RestoreFace(GameData& data, const std::string& entry) {
    const size_t comma = entry.find(',');
    const auto step = ValueOf<DesignFaceStep>(std::string_view(entry).substr(0, comma));
    int index = 0;
    const bool read = comma != std::string::npos &&
                      std::from_chars(entry.data() + comma + 1, entry.data() + entry.size(), index).ec == std::errc();
    if (step && read) data.AddDesignFaceData(*step, index);
    else if (!entry.empty() && comma != 0) Log::Warning("a face cannot have \"{}\"", entry);
}

void RestoreOutfits(GameData& data, GameRecordStateModel& record) {
    const int role = record.Data().characterRecordIndex;
    if (role < 0) record.Set(&GameRecordData::characterRecordIndex, static_cast<int>(data.curRole));
    else data.curRole = static_cast<GameCharacterTypes>(role);
    for (const std::string& text : record.Data().characterRecordList) try {
            auto outfit = FromJson<KiwaCharacterRecordData>(text);
            const GameCharacterTypes whose = outfit.selfCharacterType;
            if (data.HasCharacterRecord(whose)) data.AddCharacterRecord(whose, std::move(outfit));
        } catch (const std::exception& error) { Log::Warning("an outfit cannot be read: {}", error.what()); }
    for (const std::string& entry : data.GetCharacterFaceRecord(data.curRole)) RestoreFace(data, entry);
    data.InitDesignFaceDataByRecord();
    Store(data, record);
}

}  // namespace game
