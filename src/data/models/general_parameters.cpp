/*
 * Reads tuning values that are stored as text and turns them into the type asked for. The four
 * getters go through Value, which finds the row and checks its declared type, and then convert the
 * text themselves. Failures end in the caller's default.
 */
#include "data/models/general_parameters.h"

#include "core/util/string_extensions.h"

namespace framework {

// Gives a pointer to the text inside the row, or null after a warning that names the calling
// getter. Types are compared as exact text, so GetFloat on a row of type "int" gets null and
// returns its default.
const std::string* GeneralParameterConfigModel::Value(std::string_view id, std::string_view type, std::string_view caller) const {
    const GeneralParameterConfigData* const row = Find(id);
    if (!row) CoreLogger::LogWarning(loggerModule_, "{}: id=\"{}\" not found. Returning default value.", caller, id);
    else if (row->type != type)
        CoreLogger::LogWarning(loggerModule_, "{}: called for id=\"{}\" that stored as type={}. Returning default value.", caller, id, row->type);
    else return &row->value;
    return nullptr;
}

std::string GeneralParameterConfigModel::GetString(std::string_view id, std::string_view defaultValue) const {
    const std::string* const value = Value(id, "string", "GetString");
    return value ? *value : std::string(defaultValue);
}
int GeneralParameterConfigModel::GetInt(std::string_view id, int defaultValue) const {
    const std::string* const value = Value(id, "int", "GetInt");
    // A row of the right type can still hold text that is no number; value_or then gives the
    // default, without a warning from here.
    return value ? StringExtensions::ToInt(*value).value_or(defaultValue) : defaultValue;
}
float GeneralParameterConfigModel::GetFloat(std::string_view id, float defaultValue) const {
    const std::string* const value = Value(id, "float", "GetFloat");
    return value ? StringExtensions::ToFloat(*value).value_or(defaultValue) : defaultValue;
}
bool GeneralParameterConfigModel::GetBool(std::string_view id, bool defaultValue) const {
    const std::string* const value = Value(id, "bool", "GetBool");
    return value ? StringExtensions::ToBool(*value).value_or(defaultValue) : defaultValue;
}

}  // namespace framework
