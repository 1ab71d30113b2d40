#include "game/venues/tool_tips.h"

#include "engine/template.h"

namespace game {

bool IsWholeFacePainting(const std::string& product) {
    static constexpr std::string_view whole[] = {"painting_001_1", "painting_002_1", "painting_003_1", "painting_004_1"};
    return std::ranges::find(whole, product) != std::end(whole);
}

class GameToolTipsController : public GameView {
public:
    std::string eyeShadowTip = "ModelTemplates/Tip_Yanying", lipstickTip = "ModelTemplates/Tip_Zuichun", eyelineTip = "ModelTemplates/Tip_Yanxia",
                eyeLashTip = "ModelTemplates/Tip_Yanjiemao", cheekTip = "ModelTemplates/Tip_Saihong", nosestripTip = "ModelTemplates/Tip_Bitie",
                pouchTip = "ModelTemplates/Tip_Yandai", pimpleTip = "ModelTemplates/Tip_Pimples";
    static void Describe(auto& type) { FIELDS(type, eyeShadowTip, lipstickTip, eyelineTip, eyeLashTip, cheekTip, nosestripTip, pouchTip, pimpleTip); }

protected:
    void AddListeners() override { KiwaSignals::ShowOrHideToolTipSignal.Add<&GameToolTipsController::ShowOrHide>(this); }

private:
    void ShowOrHide(AssetCategoryType category, bool show) {
        if (tip_) tip_->Destroy();
        tip_ = nullptr;
        if (!show) return;
        const auto put = [this](const std::string& path) {
            if (const std::shared_ptr<Template> tip = Template::Load(path)) tip_ = tip->Make();
            return static_cast<bool>(tip_);
        };
        using enum AssetCategoryType;
        switch (category) {
            case Makeup_Eyelash: put(eyeLashTip); return;
            case Makeup_Eyeline: put(eyelineTip); return;
            case Makeup_EyeShadow: put(eyeShadowTip); return;
            case Makeup_Lipstick:
            case Makeup_Lipgloss: put(lipstickTip); return;
            case Makeup_Cheek:
            case Makeup_Painting: put(IsWholeFacePainting(categories->curItemId) ? "ModelTemplates/Tip_Painting" : cheekTip); return;
            case Spa_Pimple:
            case Spa_PimpleSwab:
                if (put(pimpleTip)) tip_->Rename("Tip_Pimples");
                return;
            case Spa_Nosestrip:
                if (put(nosestripTip)) tip_->Rename("Tips_Nosestrip");
                return;
            case Spa_Pouch: put(pouchTip); return;
            case Spa_Concealer:
                if (!put(cheekTip)) return;
                tip_->SetAngles({0, -3, 0});
                tip_->SetPosition({-0.106f, -0.121f, 2});
                return;
            default: return;
        }
    }

    Inject<SceneCategories> categories{this};
    Ref<Object> tip_;  // one at a time
};
static const Registered<GameToolTipsController> registered;

}  // namespace game
