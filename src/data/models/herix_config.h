// Settings of the framework that come with the database, among them which classes provide which services.
#pragma once

#include "core/util/string_extensions.h"
#include "data/models/models.h"

namespace framework {

// Reads the list of service bindings from the row with the id "Bindings" and can write it as text.
// A BindingData pairs two names with options; LoadBindingsCommand asks the model for the list and
// registers the entries one by one.
struct BindingData {
    std::string Bind, To;
    std::vector<std::string> Options;
    static void Describe(auto& type) { FIELDS(type, Bind, To, Options); }
    std::string ToString() const {
        std::string options;
        // The separator goes before each option but the first: "a" and "b" become "a, b".
        for (const std::string& option : Options) options += (options.empty() ? "" : ", ") + option;
        // Doubled braces print as single ones.
        return fmt::format("{{ Bind:{0}, To:{1}, Options:{2} }}", Bind, To, options);
    }
};

struct HerixConfigData {
    std::string id;
    std::vector<BindingData> bindings;
    static void Describe(auto& type) { FIELDS(type, id, bindings); }
    static std::string GetTableName() { return "herix_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const { return "HerixConfigData: Bindings:" + TextOf(bindings); }
};

class HerixConfigModel : public ConfigModel<HerixConfigData> {
public:
    std::vector<BindingData> GetBindings() const {
        // Without that row there are simply no bindings, and the caller's loop does nothing.
        const HerixConfigData* const row = Find("Bindings");
        return row ? row->bindings : std::vector<BindingData>();
    }
};

}  // namespace framework
