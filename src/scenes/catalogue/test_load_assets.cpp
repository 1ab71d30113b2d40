#include "scenes/catalogue/catalogue.h"

namespace framework {

// On a test object: tells how many frames the catalogue takes, and whether its dresses are there.
class TestLoadAssets : public Component {
public:
    void OnStart() override { StartRoutine(Watch()); }

private:
    Routine Watch() {
        const Ref<KiwaAssetsManager> catalogue = KiwaAssetsManager::instance();
        for (int frames = 0; catalogue && !catalogue->GlobalConfigInit(); ++frames) {
            Log::Info("TestLoadAssets: {}", frames);
            co_await EndOfFrame{};
        }
        const bool dresses = catalogue && catalogue->GetTargetCategoryHolder(AssetCategoryType::Dressup_Dress);
        Log::Info("TestLoadAssets: the dresses are {}", dresses ? "there" : "missing");
    }
};

static const Registered<TestLoadAssets> registered;

}  // namespace framework
