// Resources from what ships and from bundles of a server.
#include "core/services/service_resolver.h"
#include "engine/resources.h"
#include "harness.h"
#include "scenes/assets/bundle_asset_manager.h"
#include "server.h"

using namespace framework;

namespace {

std::string Answer(const std::string& body) { return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body; }

class AssetsTest : public GameTest {
protected:
    AssetsTest() {
        options.development = true;
        Start();
    }
    // Its catalogue is asked for.
    Ref<AssetManager> Manager(int port) {
        const Ref<AssetManager> manager = Object::Create("Assets")->Add<AssetManager>();
        manager->assetServerAddress.port = manager->bundleServerAddress.port = port;
        ServiceResolver resolver(*manager);
        manager->GetInitializer(resolver)->Start(-1);
        Wait([&] { return manager->CatalogReady(); });
        return manager;
    }
    void Wait(const std::function<bool()>& holds) {
        for (int i = 0; i < 30000 && !holds(); ++i) {
            Frames();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(holds());
    }
    std::string TextAt(IAssetManager& manager, const std::string& path) {
        std::string text = "not yet";
        manager.LoadResources<TextResource>({path}, [&](const auto& loaded) { text = loaded[path] ? loaded[path]->text : "none"; });
        Wait([&] { return text != "not yet"; });
        return text;
    }
};

TEST_F(AssetsTest, FetchesABundleOnceAndFallsBackToWhatShips) {
    const std::string catalogue = R"([{"assetbundle_set": [
        {"path": "summer", "asset_set": [{"path": "Notes/sea", "name": "sea"}, {"path": "SoundMapping", "name": "missing"}]},
        {"path": "winter", "asset_set": [{"path": "Notes/snow", "name": "snow"}]}, {"path": "broken", "asset_set": null}]}])";
    Server server({Answer(catalogue), Answer(Archive("sea.txt", "waves")), Answer(Archive("../../snow.txt", "out of its folder"))});
    const Ref<AssetManager> manager = Manager(server.port);
    EXPECT_EQ(manager->GetBundleName("Notes/sea") + manager->GetAssetName("Notes/sea"), "summersea");
    EXPECT_FALSE(manager->GetResource<TextResource>("Notes/sea"));
    EXPECT_EQ(TextAt(*manager, "Notes/sea"), "waves");
    EXPECT_EQ(TextAt(*manager, "Notes/sea"), "waves");
    EXPECT_TRUE(manager->GetResource<TextResource>("Notes/sea"));
    EXPECT_NE(TextAt(*manager, "language_en"), "none");
    ExpectLogged("unable to find asset bundle for asset language_en");
    EXPECT_EQ(TextAt(*manager, "Notes/snow"), "none");
    ExpectLogged("cannot be unpacked");
    ExpectLogged("unable to retrieve bundle");
    ExpectLogged("unable to load bundle winter for asset Notes/snow - will try to load locally");
    EXPECT_EQ(server.asked.size(), 3);

    Start();  // another run takes it from the device
    Server later({Answer(catalogue)});
    const Ref<AssetManager> again = Manager(later.port);
    again->bundleServerAddress.port = server.port;
    EXPECT_EQ(TextAt(*again, "Notes/sea"), "waves");
}

TEST_F(AssetsTest, StartsWithoutAServer) {
    Server server({Answer("{}")});
    const Ref<AssetManager> manager = Manager(server.port);
    ExpectLogged("response is not a json array - no catalog will be available");
    EXPECT_EQ(manager->GetBundleName("Notes/sea"), "");

    EngineAssetManager plain;
    int calls = 0;
    plain.LoadResources<TextResource>({"language_en", "Notes/sea"}, [&](const auto& loaded) {
        ++calls;
        EXPECT_TRUE(loaded["language_en"]);
        EXPECT_FALSE(loaded["Notes/sea"]);
    });
    EXPECT_EQ(calls, 1) << "at once";
    ExpectLogged("resource Notes/sea not found in framework paths!");
    Frames(3);
    EXPECT_EQ(calls, 1);
}

}  // namespace
