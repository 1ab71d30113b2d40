// The photo venues: a picture is taken in the studio and kept, and she gets onto the cover of a magazine.
#include <stb/stb_image_write.h>

#include <filesystem>

#include "engine/device.h"
#include "engine/files.h"
#include "engine/particles.h"
#include "engine/touch.h"
#include "game/dancers/mesh_sparkles.h"
#include "game/offered/remote_assets.h"
#include "game/venues/cover/cover_popups.h"
#include "game/venues/cover/cover_shutter.h"
#include "game/venues/photo/photo_backgrounds.h"
#include "game/venues/photo/photo_scene.h"
#include "game/venues/venue.h"
#include "platform/phone/simulated_phone.h"
#include "server.h"

using namespace game;

namespace {

// An album that does not exist yet gives an empty list, since the failure goes into error and is
// not thrown. The order of the names is not fixed, so compare the result as a whole only when it
// holds one.
std::vector<std::string> Album() {
    std::vector<std::string> names;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(Device::AlbumFolder(), error)) names.push_back(entry.path().filename());
    return names;
}

// Visit opens the studio, and Draw works it with a pretended finger; Seen and OnHer then read back
// which picture stands in the middle and where she is on the screen. Both change while things
// slide, so the tests let time run before they ask.
class PhotoStudio : public VenueTest {
protected:
    using VenueTest::VenueTest;
    // Runs before VenueTest is torn down. It asks first, because a test that shows none of these
    // pictures leaves no such line.
    ~PhotoStudio() override {
        if (Logged(" 310")) ExpectLogged(" 310");  // the views say which kind of picture they show
    }
    void Visit() {
        Enter(GameSceneID::Photo);
        RunFor(1);
    }
    // The picture in the middle of the strip.
    static Ref<Object> InTheMiddle() {
        // The three views pass the middle in turn, so their names say nothing about their place.
        // While they slide none may be within 1 of it; then the result is empty and Seen gives -1.
        for (const char* const name : {"Left", "Middle", "Right"})
            if (const auto view = Object::Find(name); std::abs(view->Position().x) < 1) return view;
        return {};
    }
    static int Seen() { return InTheMiddle() ? InTheMiddle()->Get<GamePhotoBgImageView>()->selfBgIndex : -1; }
    // The way is the whole distance, spread over the frames: fewer frames mean a faster finger.
    // The wait at the end lets the strip come to rest, without which Seen could find nothing in
    // the middle.
    void Draw(Vector2 from, Vector2 way, int frames) {
        PressAt(from);
        Move(way, 0, frames);
        Release();
        RunFor(1.5f);
    }
    static Ref<GameCharacterController> She() { return GamePlayerDressController::Instance()->mCharacterController; }
    // A point 0.6 above her origin, taken through the camera, so it goes with her. The tests press
    // it to take hold of her and read it to see how far she went.
    static Vector2 OnHer() { return Vector2(Camera::Main()->ToScreen(She()->object->ToWorld({0, 0.6f, 0}))); }
    static constexpr Vector2 beside{330, 500};
};

TEST_F(PhotoStudio, PicturesPassBehindHerWithoutEnd) {
    Visit();
    const int count = static_cast<int>(PhotoState::Instance().listPhotoImageData.size());
    EXPECT_EQ(Seen(), 1);
    Draw(beside, {200, 0}, 20);  // too short: it springs back
    EXPECT_EQ(Seen(), 1);
    for (int i = 1; i <= count; ++i) {
        Draw(beside, {500, 0}, 20);
        // Drawing to the right brings the picture before. With five of them the index goes 0, 4,
        // 3, 2, 1, so it passes the end of the list and comes back to where it began.
        EXPECT_EQ(Seen(), (1 + count - i) % count);
        EXPECT_EQ(PhotoState::Instance().PhotoStudioCenterImageIndex, Seen());
    }
    // Two frames for 120 pixels are enough, though 200 pixels in twenty were not: speed counts as
    // well as distance.
    Draw({1000, 500}, {-120, 0}, 2);  // a flick
    EXPECT_EQ(Seen(), 2);
    // A finger that first came down on a button does not draw the strip.
    Draw(PlaceOf("Effect"), {-500, 0}, 20);
    EXPECT_EQ(Seen(), 2);
    EXPECT_FALSE(Object::Find("BgTip"));
    // Drawing has done away with this tip as well; taps leave it, as
    // TapsBringTheNextPictureAndMoveHerAStep shows.
    EXPECT_FALSE(Object::Find("OneFingerDragTip"));
    EXPECT_TRUE(Object::Find("PinchTip"));

    Visit();
    EXPECT_FALSE(Object::Find("BgTip"));
}

TEST_F(PhotoStudio, FingersMoveTurnAndEnlargeHer) {
    Visit();
    const Ref<Object> root = GamePlayerDressController::Instance()->mCharacterRootTrans;
    PressAt(OnHer());
    Move({300, 60}, 0, 10);
    EXPECT_NEAR(OnHer().x, 683 + 300, 12);
    // Without a limit she would be at 683 + 300 + 900 = 1883. She stops about 133 pixels before
    // the right edge, near 1233.
    Move({900, 0}, 0, 10);  // she stays on the screen
    EXPECT_NEAR(OnHer().x, 1366 - 100 * 1366 / 1024.f, 12);
    Release();
    EXPECT_EQ(Seen(), 1);

    const float before = She()->object->Angles().y, far = Camera::Main()->object->Position().z;
    PressAt({500, 300}, 0);
    PressAt({600, 300}, 1);
    // Both fingers move before the frame runs, so it sees them 100 pixels apart as before: a turn
    // and not a pinch. Neither is on her, who now stands near 1233.
    for (int i = 0; i < 10; ++i) {
        Touches::Pretend(Touch::Phase::Moved, {500 + 10 * i, 300}, 0);
        Touches::Pretend(Touch::Phase::Moved, {600 + 10 * i, 300}, 1);
        Frames();
    }
    // The angle may pass 0 on its way: from 10 to 330 the difference is 320, and remainder makes
    // it -40.
    EXPECT_NEAR(std::remainder(She()->object->Angles().y - before, 360.f), -40, 10);
    // The second finger goes on from 690, where the first loop left it, so nothing jumps. It ends
    // at 4230, far outside the screen, which pushes the camera against its limit.
    for (int i = 0; i < 60; ++i) {
        Touches::Pretend(Touch::Phase::Moved, {690 + 60 * i, 300}, 1);
        Frames();
    }
    EXPECT_LT(Camera::Main()->object->Position().z, far);
    EXPECT_GE(Camera::Main()->object->Position().z, 9);
    Release(1);
    Release(0);
    EXPECT_FALSE(Object::Find("TwoFingerDragTip"));

    Enter(GameSceneID::MainScene);
    EXPECT_EQ(She()->object->Scale(), Vector3(1));
    EXPECT_EQ(root->Position(), Vector3(0));
}

TEST_F(PhotoStudio, TapsBringTheNextPictureAndMoveHerAStep) {
    Visit();
    const auto tap = [this](Vector2 place) {
        PressAt(place);
        Release();
        RunFor(0.5f);
        return OnHer().x;
    };
    Tap("Sets/Next");
    RunFor(1.5f);
    EXPECT_EQ(Seen(), 2);
    Tap("Sets/Previous");
    RunFor(1.5f);
    EXPECT_EQ(Seen(), 1);
    EXPECT_FALSE(Object::Find("BgTip"));  // she knows how; next she is shown that she can be moved
    const float middle = OnHer().x, right = tap(PlaceOf("Arrows/Right"));
    EXPECT_GT(right, middle + 50);
    EXPECT_NEAR(tap(PlaceOf("Arrows/Left")), middle, 12);
    EXPECT_NEAR(tap(beside), middle, 12);
    EXPECT_TRUE(Object::Find("OneFingerDragTip"));  // she can do more than that
}

class PhotoStudioOnATablet : public PhotoStudio {
protected:
    PhotoStudioOnATablet() : PhotoStudio(1229) {}
};

TEST_F(PhotoStudioOnATablet, TheShutterLeavesTheNextPictureFree) {
    Visit();
    const Ref<Object> next = Object::Find("Sets/Next");
    // Asks what would get a finger put down on the button; with the shutter over it, that would
    // not be next or a part of it.
    const Ref<Object> hit = Canvas::TopmostAt(Canvas::OnScreen(*next));
    EXPECT_TRUE(hit && hit->IsBelow(next.Get()));
}

TEST_F(PhotoStudio, APhotoIsTakenAndKept) {
    Visit();
    Tap("Effect");
    EXPECT_FALSE(She()->mCharacterRootTrans->Child("Hearts")->Get<Particles>()->IsPlaying());  // never the first one at first
    EXPECT_TRUE(Object::Find("Shutter/First"));
    EXPECT_FALSE(Object::Find("BgTip/Shown"));
    Tap("Shutter");
    RunFor(1);
    EXPECT_FALSE(Object::Find("Shutter/First"));  // she knows the camera; next she is shown the other pictures
    EXPECT_TRUE(Object::Find("BgTip/Shown"));
    ExpectLogged("Photo_ScreenShot_Click ");
    ExpectLogged("Photo_ScreenShot_Appear ");
    const auto card = Object::FindAny<PhotoStudioPhotoTemplateView>();
    ASSERT_TRUE(card);
    EXPECT_EQ(card->mPhotoImage->texture->Width(), 683);
    const auto save = Object::Find("Save")->Get<GameCommonIdButtonView>();
    // Both clicks come without a frame between them, before the button can go away; exactly one
    // file may be in the album afterwards.
    for (int i = 0; i < 2; ++i) save->OnButtonClick();  // once is enough
    ASSERT_TRUE(RunUntil([] { return !GamePluginManager::Instance()->processSaveImage; }));
    EXPECT_EQ(Album(), std::vector<std::string>{"cacheKiwara_Glamvine_PhotoStudio_Kiwara.png"});
    EXPECT_EQ(Object::Find("Note(Clone)/Words")->Get<Text>()->text, "The picture is in your photos!");
    EXPECT_FALSE(Object::Find("Save"));
    Tap("Close");
    ASSERT_TRUE(RunUntil([] { return !Object::FindAny<PhotoStudioPhotoTemplateView>(); }, 1));

    // Her own photo becomes the background.
    const size_t count = PhotoState::Instance().listPhotoImageData.size();
    Tap("Button_PickImageFromAlbum");
    ASSERT_TRUE(RunUntil([=] { return PhotoState::Instance().listPhotoImageData.size() == count + 1; }));
    ExpectLogged("textureFromFileAtPath False ");
    RunFor(0.3f);
    ExpectLogged(" 311");
    EXPECT_EQ(Seen(), 1);
    EXPECT_EQ(Object::Find("Middle")->Get<RawImage>()->texture->Width(), 683);
}

// Cameras take photos of many times its size.
TEST_F(PhotoStudio, ALargePhotoIsKeptAsLargeAsTheScreen) {
    Texture photo(3000, 2000);
    const std::span<Pixel> points = photo.Pixels();
    // Each half has one colour, so shrinking leaves the corners as they are, and PNG keeps colours
    // exactly: the corners can be compared for equality.
    for (size_t i = 0; i < points.size(); ++i) points[i] = i % 3000 < 1500 ? Pixel{250, 0, 0, 255} : Pixel{0, 0, 250, 255};
    ASSERT_TRUE(Files::MakeFolder(Device::AlbumFolder()) && photo.SavePng(Device::AlbumFolder() + "/photo.png"));
    Visit();
    Tap("Button_PickImageFromAlbum");
    ASSERT_TRUE(RunUntil([&] { return Logged(" 311"); }));  // it is shown
    ExpectLogged(" 311");
    ExpectLogged("textureFromFileAtPath False ");
    RunFor(0.3f);
    Texture& shown = *Object::Find("Middle")->Get<RawImage>()->texture;
    // The width becomes that of the screen and the shape is kept: 2000 * 1366 / 3000 = 910.67,
    // rounded to 911.
    EXPECT_EQ(Vector2(shown.Width(), shown.Height()), Vector2(1366, 911));
    EXPECT_EQ(shown.Pixels().front(), (Pixel{250, 0, 0, 255}));
    EXPECT_EQ(shown.Pixels().back(), (Pixel{0, 0, 250, 255}));
}

// A phone stores a photo as its camera saw it, and beside it how it was held.
TEST_F(PhotoStudio, APhotoStandsUprightHoweverTheCameraWasHeld) {
    using namespace std::string_literals;
    // Twice as wide as high, so that a quarter turn shows in the shape; the red quarter in one
    // corner tells the rest.
    constexpr int wide = 320, high = 160;
    std::vector<uint8_t> colors(wide * high * 3);
    for (int y = 0; y < high / 2; ++y)
        for (int x = 0; x < wide / 2; ++x) colors[(y * wide + x) * 3] = 250;  // its upper left is red
    std::string photo;
    stbi_write_jpg_to_func([](void* to, void* bytes, int size) { static_cast<std::string*>(to)->append(static_cast<char*>(bytes), size); }, &photo,
                           wide, high, 3, colors.data(), 90);
    ASSERT_TRUE(Files::MakeFolder(Device::AlbumFolder()));
    Visit();
    // The same note as either kind of phone writes it; its last part is how the camera was held.
    std::string notes[] = {
        "\xff\xe1\0\x20"
        "Exif\0\0"
        "MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0 \0\0"s,
        "\xff\xe1\0\x20"
        "Exif\0\0"
        "II*\0\x08\0\0\0\x01\0\x12\x01\x03\0\x01\0\0\0 \0\0\0"s};
    struct Case {
        char how;
        bool right, low;  // where red is seen
    };
    for (const auto& [how, right, low] : {Case{1, false, false},
                                          {2, true, false},
                                          {3, true, true},
                                          {4, false, true},
                                          {5, false, false},
                                          {6, true, false},
                                          {7, true, true},
                                          {8, false, true}}) {
        SCOPED_TRACE(int{how});
        // Odd cases take the second note and even ones the first. Both contain zero bytes; without
        // the s behind them they would end at the first.
        std::string& note = notes[how % 2];
        // Overwrites the byte that is a blank in the text above: fourth from the end in the second
        // note, third from the end in the first. It is found by its position, as the blank is gone
        // once a note has been used.
        note[note.size() - (how % 2 ? 4 : 3)] = how;
        // A JPEG begins with a marker of two bytes, and the note goes right behind it. It goes
        // into a copy, so photo is unchanged for the next case.
        ASSERT_TRUE(Files::Write(Device::AlbumFolder() + "/photo.jpg", std::string(photo).insert(2, note)));
        const size_t count = PhotoState::Instance().listPhotoImageData.size();
        Tap("Button_PickImageFromAlbum");
        ASSERT_TRUE(RunUntil([=] { return PhotoState::Instance().listPhotoImageData.size() == count + 1; }));
        RunFor(2);
        ExpectLogged(" 311");
        ExpectLogged("textureFromFileAtPath False ");
        Texture& shown = *InTheMiddle()->Get<RawImage>()->texture;
        const int width = shown.Width(), height = shown.Height();
        EXPECT_EQ(width > height, how < 5);
        // Rows are counted from the bottom, so low is a small y. For case 6, in a picture of 160
        // by 320, x is 152 and y 312: red must be there, and not in the corner below or the one to
        // the left.
        const int x = right ? width - 8 : 8, y = low ? 8 : height - 8;
        EXPECT_GT(shown.Pixels()[y * width + x].r, 200);
        EXPECT_LT(shown.Pixels()[(height - y) * width + x].r, 50);
        EXPECT_LT(shown.Pixels()[y * width + width - x].r, 50);
    }
}

TEST_F(PhotoStudio, WhoCouldNotSaveMayTryAgain) {
    Visit();
    Tap("Shutter");
    RunFor(1);
    ExpectLogged("Photo_ScreenShot_Click ");
    ExpectLogged("Photo_ScreenShot_Appear ");
    // With the picture gone, saving must fail. This has to come after the photo is taken and
    // before the tap on Save.
    Files::Delete(GamePluginManager::ScreenshotPath("Kiwara_Glamvine_PhotoStudio_Kiwara"));
    Tap("Save");
    ASSERT_TRUE(RunUntil([] { return !Object::Find("Save"); }));
    EXPECT_TRUE(Album().empty());
    EXPECT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("Save")); }, 4));
}

TEST_F(PhotoStudio, TheCameraOfTheDeviceIsSeenBehindHer) {
    Visit();
    SimulatedPhone::Instance().willing = 0;
    Tap("Button_SwitchToCameraImageBg");
    RunFor(1.6f);
    EXPECT_EQ(Object::Find("Middle")->Position().y, 0);  // she does not want to be seen
    SimulatedPhone::Instance().willing = 1;
    Tap("Button_SwitchToCameraImageBg");
    TapWhenReady("One");  // why it is asked again
    ASSERT_TRUE(RunUntil([] { return Object::Find("BackCamera")->Position().y == 0; }));
    EXPECT_GT(Object::Find("Middle")->Position().y, 768);
    EXPECT_FALSE(Object::Find("Button_PickImageFromAlbum"));
    Tap("Back");  // too early: the background is still changing
    RunFor(1.6f);
    EXPECT_EQ(GameData::Instance().CurSceneID(), GameSceneID::Photo);
    Tap("Button_ChangeFrontOrBackCamera");
    RunFor(1.6f);
    const Ref<Object> front = Object::Find("FrontCamera");
    EXPECT_EQ(front->Position().y, 0);
    EXPECT_TRUE(front->Get<RawImage>()->texture);
    // Read while the device is held as at the start. Holding it the other way round must flip both
    // axes, which turns the picture by half and keeps it mirrored as it was.
    const Vector3 mirrored = front->Scale();
    Device::SetHeld(Device::Orientation::LandscapeRight);
    Frames(2);
    EXPECT_EQ(front->Scale(), mirrored * Vector3(-1, -1, 1));
    Tap("Button_SwitchToImageBg");
    RunFor(1.6f);
    EXPECT_EQ(Object::Find("Middle")->Position().y, 0);
    Tap("Back");
    ASSERT_TRUE(Arrived(GameSceneID::MainScene));
}

class CoverShoot : public VenueTest {
protected:
    // An ASSERT that fails here leaves only this helper, and the test goes on; a failure further
    // down may be a consequence of one here.
    void ChooseCover(const std::string& cover) {
        TapWhenReady(cover);
        // The cover is tapped again once IsCanClick is set, so the choice does not hang on what
        // became of the first tap.
        ASSERT_TRUE(RunUntil([] { return Object::FindAny<GameCoverShootCoverPopupView>()->IsCanClick; }));
        TapWhenReady(cover);
        TapWhenReady("Choose");
        ASSERT_TRUE(RunUntil([] { return !Object::FindAny<GameCoverShootCoverPopupView>(); }, 3));
        TapWhenReady("Fine");
        ASSERT_TRUE(RunUntil([] { return !Object::FindAny<GameCoverShootTurorialPopupView>(); }, 2));
    }
    void TakePhotos() {
        for (const char* const place : {"Photo1", "Photo2", "Photo3"}) {
            TapWhenReady("Shutter");
            Tap("Shutter");  // one photo at a time
            RunFor(1.4f);
            ExpectLogged(place);
        }
    }
};

TEST_F(CoverShoot, TheBestOfThreePhotosIsKept) {
    Enter(GameSceneID::CoverShoot);
    PhotoState& data = PhotoState::Instance();
    const std::shared_ptr<Sprite> hers = data.looks[1][0];
    ASSERT_TRUE(hers);  // photographed before the curtain opened
    RunFor(0.1f);
    EXPECT_EQ(Object::Find("Cover2/Photo")->Get<Image>()->sprite, data.looks[1][1]);
    ChooseCover("Cover2");
    EXPECT_EQ(Object::Find("Photo1/Empty")->Get<Image>()->sprite, hers);
    EXPECT_EQ(data.getCurSelectCover(), "CoverShoot/photo_cover2");
    EXPECT_EQ(data.getCurSelectCoverFlurryName(), "Pink_Magazine");
    const Vector3 first = Camera::Main()->object->Position();
    TakePhotos();
    EXPECT_GT(glm::distance(Camera::Main()->object->Position(), first), 0.5f);
    // The photo taken last is chosen at first. The ids count from 0 and the views and places from
    // 1, so Photo2_ID belongs to Photo3 and mPhotoView3.
    EXPECT_EQ(data.CurSelectPhotoIndex(), PhotoIndex::Photo2_ID);
    EXPECT_EQ(data.getCurPhotoSprite()->size, Vector2(562, 768));

    const auto popup = Object::FindAny<GameCoverShootPhotoPopupView>();
    ASSERT_TRUE(popup);
    EXPECT_EQ(popup->mClockText->text, "00:30");
    ASSERT_TRUE(RunUntil([&] { return popup->IsCanClick; }));
    SoundManager& sounds = *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetMainContext()->Get<SoundManager>();
    // Silences the layer first, so that what plays afterwards comes from the click.
    sounds.StopSoundLayer(SoundLayer::Main);
    popup->mPhotoView1->PhotoClicked();
    EXPECT_TRUE(sounds.IsLayerPlaying(SoundLayer::Main));
    EXPECT_EQ(data.CurSelectPhotoIndex(), PhotoIndex::Photo0_ID);
    TapWhenReady("Choose");
    // Choose has settled it: were this click taken, Last and Next below would not show the photos
    // with the ids 1 and 2.
    popup->mPhotoView2->PhotoClicked();  // too late
    TapWhenReady("Save");
    EXPECT_EQ(Object::Find("Last/Photo")->Get<Image>()->sprite, data.getPhotoSprite(PhotoIndex::Photo1_ID));  // the others hang beside it
    EXPECT_EQ(Object::Find("Next/Photo")->Get<Image>()->sprite, data.getPhotoSprite(PhotoIndex::Photo2_ID));
    ASSERT_TRUE(RunUntil([] { return !Album().empty(); }));
    EXPECT_EQ(Album(), std::vector<std::string>{"cacheKiwara_Glamvine_CoverShoot_0.png"});
    TapWhenReady("Done");
    ASSERT_TRUE(Arrived(GameSceneID::MainScene));
    EXPECT_FALSE(Object::FindAny<GameCoverShootPhotoPopupView>());
    EXPECT_FALSE(data.getPhotoSprite(PhotoIndex::Photo0_ID));
}

TEST_F(CoverShoot, WhoCannotDecideGetsTheLastPhoto) {
    Enter(GameSceneID::CoverShoot);
    ChooseCover("Cover3");
    TakePhotos();
    const auto popup = Object::FindAny<GameCoverShootPhotoPopupView>();
    // 30 - 21 = 9 seconds are left. When they have run out, Done comes up without a tap on Choose
    // or Save, and the last photo is still the chosen one.
    RunFor(21);
    EXPECT_EQ(popup->mClockText->text, "00:09");
    ASSERT_TRUE(RunUntil([] { return Object::Find("Done") != nullptr; }));
    EXPECT_EQ(PhotoState::Instance().CurSelectPhotoIndex(), PhotoIndex::Photo2_ID);
    EXPECT_NEAR(popup->mPhotoView3->object->Scale().x, 1.2f, 0.2f);
}

// What players on phones do not meet.

class OnAComputer : public VenueTest {
protected:
    // The game with a folder of bundles of this test.
    OnAComputer() {
        namespace fs = std::filesystem;
        // The folder of bundles is made first, because the loop below links nothing that already
        // exists: the models of this test stay in place of those of the game, and the rest at both
        // levels is linked.
        const fs::path built = folder + "/built", bundles = built / "shipped/assetbundles_android/models";
        fs::create_directories(bundles);
        for (const char* const below : {"", "shipped"})
            for (const auto& entry : fs::directory_iterator(fs::absolute(options.built) / below))
                if (const fs::path link = built / below / entry.path().filename(); !fs::exists(link)) fs::create_symlink(entry.path(), link);
        Files::Write(bundles / "socks.tar", Archive("socks.glb", *Files::Read("assets/resources/Models/socks/socks_003.glb")));
        Files::Write(bundles / "wool.tar", Archive("wool.material.json", R"({"look": "lit", "colors": {"_Color": "#ff0000"}})"));
        Files::Write(bundles / "icon.tar", Archive("icon.png", Texture(8, 4).ToPng()));
        options.built = built;
        options.platform = "Linux";
        Start();
        Levels::Load("Start");
        // ASSERT cannot be used in a constructor, so a failed start is noted here and the test
        // runs on.
        EXPECT_TRUE(RunUntil([] { return GamePlayerDressController::Instance() && Levels::Name() == "CoverPage"; }));
    }
    static Context& TheContext() { return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext(); }
};

TEST_F(OnAComputer, APhotoIsPretended) {
    struct Heard : Tracked {
        std::string path;
        void OnPicked(const AssetPointer& picture) { path = AlbumPicture(*picture); }
    } heard;
    TheContext().Get<ResultPickImageByAlbumSignal>()->Add<&Heard::OnPicked>(&heard);
    TheContext().Get<RequestPickImageByAlbumSignal>()->Dispatch();
    ASSERT_TRUE(RunUntil([&] { return !heard.path.empty(); }, 1.2f));
    EXPECT_TRUE(Texture::LoadFile(heard.path));
}

TEST_F(OnAComputer, ItemsAreFilledFromBundles) {
    Context& context = TheContext();
    context.Singleton<ResultClothAssetBundleSignal>();
    context.Singleton<ResultAssetIconSignal>();
    context.On<RequestClothAssetBundleSignal>().Run<RequestAssetBundleCommand>();
    context.On<RequestAssetIconSignal>().Run<RequestAssetIconCommand>();
    struct Heard : Tracked {
        int models = 0, icons = 0;
        void OnModels(const AssetPointer&) { ++models; }
        void OnIcons(const AssetPointer&) { ++icons; }
    } heard;
    context.Get<ResultClothAssetBundleSignal>()->Add<&Heard::OnModels>(&heard);
    context.Get<ResultAssetIconSignal>()->Add<&Heard::OnIcons>(&heard);

    const auto item = std::make_shared<KiwaAssetData>();
    item->Change().id = "socks_090_1";
    // The first model is empty and still keeps its place, so targetSMRs gets two entries, with the
    // first unset and the socks at index 1.
    item->Change().modelHolderList = {{}, {"", "socks.tar", {}}};
    item->Change().materialHolderList = {{"", "missing.tar"}, {"", "wool.tar"}};  // the last one counts
    item->Change().imageHolderList = {{"", "icon.tar"}};
    context.Get<RequestClothAssetBundleSignal>()->Dispatch(item);
    context.Get<RequestAssetIconSignal>()->Dispatch(item);
    ASSERT_TRUE(RunUntil([&] { return heard.models && heard.icons; }, 3));
    // Waits a little longer, so that a second answer for the models would be counted too.
    RunFor(0.2f);
    EXPECT_EQ(heard.models, 1);
    ASSERT_EQ(item->targetSMRs.size(), 2u);
    EXPECT_FALSE(item->targetSMRs[0]);
    ASSERT_TRUE(item->targetSMRs[1]);
    EXPECT_EQ(item->targetGameObjs[1]->Name(), "socks_090_1");
    ASSERT_EQ(item->targetMats.size(), 1u);
    EXPECT_EQ(item->targetMats[0]->GetColor().g, 0);
    ASSERT_TRUE(item->targetIcons.at(0));
    EXPECT_EQ(item->targetIcons[0]->Width(), 8);
}

TEST_F(PhotoStudio, SparklesCling) {
    Enter(GameSceneID::MainScene);
    ASSERT_TRUE(RunUntil([] { return She()->IsAllClothReady(); }));
    const Ref<SkinnedRenderer> mesh = She()->object->GetBelow<SkinnedRenderer>();
    const Ref<Object> effect = Object::Create("Sparkles", mesh->object);
    const auto sparkles = effect->Add<KiwaSkinnedMeshEffect>();
    // The particles start none themselves, so those that are there come from sparkles and the two
    // counts below agree.
    effect->Add<Particles>()->plays = false;
    RunFor(1);
    const size_t points = mesh->mesh->places.size();
    // One for a hundred points of the mesh, and no fewer than one: 2500 points need at least 25.
    EXPECT_GE(sparkles->Living(), std::max<size_t>(points / 100, 1));
    EXPECT_EQ(effect->Get<Particles>()->All().size(), sparkles->Living());
    EXPECT_TRUE(RunUntil([&] { return !effect; }, 10));
}

}  // namespace
