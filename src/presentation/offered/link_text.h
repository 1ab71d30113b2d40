// A text that is one link, and short forms of great numbers.
#pragma once

#include "core/framework.h"
#include "engine/calls.h"
#include "engine/signal.h"
#include "engine/text.h"

namespace framework {

// Shows [its name] in blue. A tap on the letters, on any of their lines, gives the link.
class MTextPro : public Text {
public:
    std::string mLink, mName;
    Calls onHrefClick;
    Signal<const std::string&> m_OnHrefClick;
    static void Describe(auto& type) {
        type.template Base<Text>();
        FIELDS(type, mLink, mName, onHrefClick);
    }
    MTextPro() { touches = true; }
    std::string GetHyperlinkInfo() const { return "<a href=" + mLink + ">[" + mName + "]</a>"; }
    void OnCreated() override;
    void OnUpdate() override { Show(); }
    void OnPointerClick(PointerEvent& event) override;

private:
    void Show();
};

struct DataUtil {
    // 999, 1.3K, 2.5M, 1T, 1aa: never less than the number.
    static std::string Numdispose(int64_t number, int digits = 0);
    static float Round(float value, int digits);  // upwards
};

}  // namespace framework
