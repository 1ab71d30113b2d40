// What the player has chosen: sounds, vibration, the language.
#pragma once

#include "data/models/list_extensions.h"
#include "data/models/models.h"

namespace framework {

// These defaults hold while nothing is stored: everything is on, and the language is empty until
// one is set.
struct SettingsStateData {
    bool sound = true, music = true, vibration = true;
    std::string language;
    GenericProperties properties;
    static void Describe(auto& type) { FIELDS(type, sound, music, vibration, language, properties); }
    static constexpr std::string_view GetStateName() { return "settingsState"; }
};

// Changes are saved, and answered with whether they could be.
class SettingsStateModel : public StateModel<SettingsStateData> {
public:
    bool SoundOn() const { return data_.sound; }
    bool MusicOn() const { return data_.music; }
    bool VibrationOn() const { return data_.vibration; }
    // The opposite is worked out before the field is written. The answer is about the save, not
    // whether sound is now on.
    bool ToggleSound() { return Set(data_.sound, !data_.sound); }
    bool ToggleMusic() { return Set(data_.music, !data_.music); }
    bool ToogleVibration() { return Set(data_.vibration, !data_.vibration); }
    // Refers to the live record, so the text changes with SetLanguage or a sync; copy it to keep
    // it.
    const std::string& Language() const { return data_.language; }
    bool SetLanguage(const std::string& language) { return Set(data_.language, language); }
    bool EligibleForPromotion() { return GenericPropertyListExtensions::GetBoolProperty(data_.properties, "eligibleForPromotion"); }
    bool SetPromotionEligibility(bool isEligible) {
        // Works on the list directly, not through Set, so it needs its own save. The key must
        // match the one read above.
        GenericPropertyListExtensions::SetProperty(data_.properties, "eligibleForPromotion", isEligible);
        return Save();
    }
};

}  // namespace framework
