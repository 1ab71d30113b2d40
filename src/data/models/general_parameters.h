// Values that tune the game without a new version. Who reads one brings a default, for when the row is missing, has another
// type or cannot be read.
#pragma once

#include "data/models/models.h"

namespace framework {

struct GeneralParameterConfigData {
    std::string id, type, value, description;  // type: "int", "float", "bool" or "string"
    static void Describe(auto& record) { FIELDS(record, id, type, value, description); }
    static std::string GetTableName() { return "general_parameter_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const {
        return fmt::format("GeneralParameterConfigData: Id:{0}, Type:{1}, Value:{2}, Description:{3}", id, type, value, description);
    }
};

class GeneralParameterConfigModel : public ConfigModel<GeneralParameterConfigData> {
public:
    std::string GetString(std::string_view id, std::string_view defaultValue) const;
    int GetInt(std::string_view id, int defaultValue) const;
    float GetFloat(std::string_view id, float defaultValue) const;
    bool GetBool(std::string_view id, bool defaultValue) const;

private:
    const std::string* Value(std::string_view id, std::string_view type, std::string_view caller) const;
};

}  // namespace framework
