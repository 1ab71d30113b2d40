// The last messages over the game, for testers who cannot read the log.
//
//     OnGUIDebug::Log("This song isn't available now.");
#pragma once

#include "core/framework.h"
#include "engine/text.h"

namespace framework {

class OnGUIDebug : public Component {
public:
    static void Describe(auto&) {}
    static void Log(const std::string& message);  // brings it up; it keeps the newest 15
    static void ClearAll();                       // and takes it away
    void OnCreated() override;

private:
    std::vector<std::string> allMessageList_;
    Ref<Text> lines_;
};

}  // namespace framework
