// The words of an alert. With one button it stands in the middle, two stand side by side.
#pragma once

#include "engine/text.h"

namespace framework {

using namespace engine;

class GameUIAlertViewContentAdjuster : public Component {
public:
    Ref<Text> title, message, buttonOne, buttonTwo;
    float buttonOffsetX = 112;
    static void Describe(auto& type) { FIELDS(type, title, message, buttonOne, buttonTwo, buttonOffsetX); }
    void UpdateContent(const std::string& pTitle, const std::string& pMessage, const std::string& pButtonOne, const std::string& pButtonTwo);
};

}  // namespace framework
