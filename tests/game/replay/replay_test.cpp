// Shows that are watched again: the player's own from her list, and a rival's to vote on.
#include "engine/image.h"
#include "engine/template.h"
#include "engine/time.h"
#include "game/dance/stage/stage_effects.h"
#include "game/dance/stage/stage_wall.h"
#include "game/ranking/rival_ladder.h"
#include "game/replay/replay_player.h"
#include "game/replay/replay_popup.h"
#include "game/replay/saved_shows.h"
#include "game/venues/venue.h"

using namespace game;

namespace {

// Plays saved shows from the list on the town map, and rivals' shows in the vote, and watches the
// stage while they run. Saved builds a record with some unreadable parts, OpenList stores such
// records and opens the list, and a tap on a card starts the film. Most tests then wait for
// canPlayDanceEffect, the point from which the dance runs. The stage, its troupe and its camera
// flight are found in the scene and give the places that are measured. Later tests check the
// line-ups against the steps and the count of likes.
class Replay : public VenueTest {
protected:
    explicit Replay(int width = 1366) : VenueTest(width) {}
    static GameData& Data() { return GameData::Instance(); }
    static RecordVideoData Saved(int number) {
        RecordVideoData show;
        show.showTimesIndex = number;
        show.showName = std::to_string(number) + "_0";
        show.allCloths = {"head_001", "body_001", "eyelash_001", "hair_002", "top_002_1", "skirts_003_1", "shoes_001_1"};
        show.sceneModels = {"dance_background_02", "dance_scene_stage_02", "stage_001_box", "Light_scene_02", "opera_stage_music_02"};
        // One move and one empty place: the film strip gets a single frame.
        show.animOrderIndex = {12, -1};
        // The later effect comes first, and the last two entries have no usable time or no name.
        // Playback has to sort the good ones and pass over the rest.
        show.danceEffectData = {"50,Light_Effect_1", "20,Particle_fire_01", "what,ever", "30"};
        // One entry has no value, so it cannot be applied.
        show.morphData = {"Eye,3", "Nose", "Tail,4"};
        return show;
    }
    void OpenList(std::vector<std::string> shows) {
        // Stored before the map is entered, so that the list finds the shows when it opens.
        Record().Set(&GameRecordData::showRecordList, std::move(shows));
        Enter(GameSceneID::Map);
        TapWhenReady("Shows/Button");
        ASSERT_TRUE(RunUntil([] { return static_cast<bool>(Object::FindAny<ShowRecordVideoUIPopupView>()); }));
        ExpectLogged("OnClickEvent");
        ExpectLogged("MyStatusType.Video");
        RunFor(0.5f);
    }
    static std::vector<std::string> Cards() {
        std::vector<std::string> titles;
        for (const Ref<ShowRecordVideoItemView>& card : Object::FindAll<ShowRecordVideoItemView>()) titles.push_back(card->titleContentText->text);
        return titles;
    }
    // Names of the effects that are asked for.
    void Listen(std::vector<std::string>& effects) {
        // The listener belongs to the controller, so it outlives the stage that sends the effects.
        Data().curDanceItemSelectSignal.Add(GameMainController::Instance().Get(),
                                            [&](DanceStep, const std::string& name) { effects.push_back(name); });
    }
};

// The same tests' tools on a narrower screen, 1024 wide instead of 1366.
class ReplayOnTablet : public Replay {
protected:
    ReplayOnTablet() : Replay(1024) {}
};

TEST_F(Replay, ShowsASavedShowFromTheCurtainToTheBow) {
    OpenList({ToJson(Saved(1)), "", "broken", ToJson(Saved(2))});
    // The two entries that cannot be read get no card, and the latest show comes first.
    EXPECT_EQ(Cards(), (std::vector<std::string>{"Show 2", "Show 1"}));
    std::vector<std::string> effects;
    Listen(effects);
    // Both cards have the same name, and the first is meant, Show 2. The check of the last stored
    // record below confirms it, since that one has lost its mark as new.
    Tap("ShowRecordVideoItemTemplate(Clone)/Play");
    ASSERT_TRUE(RunUntil([] { return DanceDesignState::Instance().canPlayDanceEffect; }));
    EXPECT_FALSE(FromJson<RecordVideoData>(Record().Data().showRecordList.back()).isNew);
    const Ref<ReplayStage> stage = Object::FindAny<ReplayStage>();
    const auto top = stage->troupe->Dancer(0)->GetDressupStatusRef(AssetCategoryType::Dressup_Top);
    ASSERT_TRUE(top);
    EXPECT_EQ(top->targetAssetId(), "top_002_1");
    RunFor(5.5f);
    // Sorted by time, 20 before 50, and without the two broken entries.
    EXPECT_EQ(effects, (std::vector<std::string>{"Particle_fire_01", "Light_Effect_1"}));
    // The music of the show replaces that of the map; two at once would count as 2.
    EXPECT_EQ(Songs(), 1);
    EXPECT_EQ(DanceDesignState::Instance().mDanceAnimaType, DanceAnimationType::TypeB) << "this move is danced there only";
    EXPECT_TRUE(Object::Find("Film/1/Now") && !Object::Find("Film/2")) << "the film has a frame for each move, and this one is danced";

    Tap("Corner/Pause");
    EXPECT_EQ(Time::Scale(), 0);
    // During a pause the back key goes on with the film instead of leaving it.
    PressBack();
    EXPECT_EQ(Time::Scale(), 1);
    // The bow comes by itself after the last move, and then the stage is taken away.
    ASSERT_TRUE(RunUntil([&] { return stage->troupe->AnimatorOf(0)->IsIn("win_01"); }));
    ASSERT_TRUE(RunUntil([] { return !Object::FindAny<ReplayStage>(); }));
    ExpectLogged("StopVideoAndBack");
    RunFor(0.2f);
    EXPECT_FALSE(Data().isPlayingRecord);
    EXPECT_EQ(Songs(), 1);

    Tap("ShowRecordVideoItemTemplate(Clone)/Delete");
    Frames(2);
    EXPECT_EQ(Cards(), std::vector<std::string>{"Show 1"});
    // Four entries were stored and one is deleted. Those that cannot be read have no card but stay
    // in the record.
    EXPECT_EQ(Record().Data().showRecordList.size(), 3u);
    PressBack();
    Frames(3);
    EXPECT_FALSE(Data().popupIsShow);
    // Back closes the list and goes no further: she is still in the town.
    EXPECT_EQ(Levels::Name(), "Map");
}

TEST_F(Replay, ThePlaceOfTheNextShowLeadsToTheStage) {
    // The list holds a bare name, which is no readable show, so the place for the next one can be
    // tapped directly.
    OpenList({Saved(1).showName});
    Tap("Screen/Next");
    EXPECT_TRUE(RunUntil([] { return Levels::Name() == "Show" && GameMainController::Instance()->SceneTranstionFinished(); }));
    EXPECT_FALSE(Object::FindAny<ShowRecordVideoUIPopupView>());
}

// There is no end to the shows of a child who loves to dance.
TEST_F(Replay, KeepsOnlyPicturesThatSheSees) {
    RecordVideoData show = Saved(1);
    show.preViewTexturePath = "Poster";
    // A small picture is really written to where the card will look for it; without the file no
    // card could show a texture.
    ASSERT_TRUE(Texture(80, 36).SavePng(GamePluginManager::GetTexturePersistentDataPath(show.preViewTexturePath)));
    // Forty equal shows are far more than fit on the screen.
    OpenList(std::vector<std::string>(40, ToJson(show)));
    const auto cards = Object::Find("ShowRecordVideoItemTemplate(Clone)")->Parent()->AllBelow<ShowRecordVideoItemView>();
    // A picture counts if it is both loaded and switched on.
    const auto shown = [&] {
        return std::ranges::count_if(cards, [](const auto& card) { return card->targetPreviwImage->texture && card->targetPreviwImage->Enabled(); });
    };
    ASSERT_EQ(cards.size(), 40u);
    // Looks at the left end and then at the right one. At each, the card there has its picture and
    // the card at the opposite end has let go of its own.
    for (const size_t end : {0, 39}) {
        Object::FindAny<ShowRecordVideoUIPopupView>()->scrollRect->SetHorizontalPosition(end ? 1 : 0);
        RunFor(2);
        EXPECT_TRUE(cards[end]->targetPreviwImage->texture);
        EXPECT_FALSE(cards[39 - end]->targetPreviwImage->texture);
        // The number of loaded pictures must depend on the screen and not on the length of the
        // list.
        EXPECT_LT(shown(), 10);
    }
}

// From near each dancer is seen whole from her head to her hips, on tablets as on long phones, and nobody dances before her; then all are back.
// The spotlight goes with her.
TEST_F(Replay, ShowsOneFromNearAndThenAll) {
    RecordVideoData show = Saved(1);
    show.animOrderIndex = {0, 3, 4, 11};
    OpenList({ToJson(show)});
    Tap("ShowRecordVideoItemTemplate(Clone)/Play");
    ASSERT_TRUE(RunUntil([] { return DanceDesignState::Instance().canPlayDanceEffect; }));
    const Ref<ReplayStage> film = Object::FindAny<ReplayStage>();
    const auto hips = [&](int dancer) { return film->troupe->Dancer(dancer)->mCharacterTrans->FindBelow("Bip001")->WorldPosition(); };
    // Two screens of the same height, 4:3 and much wider. The loop changes between them, so both
    // shapes are measured throughout the same film.
    std::vector<std::shared_ptr<RenderTexture>> screens;
    for (const int width : {1024, 1706}) screens.push_back(std::make_shared<RenderTexture>(width, 768));
    std::set<int> seen;
    // The film normally ends the loop with the bow; the limit keeps a film that hangs from running
    // for ever.
    for (size_t looks = 0; looks < 1200 && !film->troupe->AnimatorOf(0)->IsIn("win_01"); ++looks) {
        film->camera->target = screens[looks % 2];
        Frames(2);
        std::vector<int> there;
        // Whoever is not on stage would have her hips at or below the floor.
        for (int dancer = 0; dancer < DanceTroupe::Size; ++dancer)
            if (hips(dancer).y > 0) there.push_back(dancer);
        ASSERT_EQ(there.size(), static_cast<size_t>(DanceTroupe::Size));
        // The count of dancers holds for the whole film, the rest just for looks from near.
        if (!film->flight->closeUpOf) continue;
        for (const int dancer : there) {
            const Vector3 place = film->troupe->Dancer(dancer)->mCharacterRootTrans->WorldPosition();
            // A dancer is either in front of the steps or raised onto them. Low and far back would
            // put her inside them.
            ASSERT_TRUE(place.z > -0.2f || place.y > 0.2f) << "dancer " << dancer << " stands in the steps";
        }
        const auto far = [&](int dancer) { return glm::distance(hips(dancer), film->camera->object->WorldPosition()); };
        const int who = std::ranges::min(there, {}, far);
        // The one the camera has chosen must also be the nearest to it, or another would dance
        // before her.
        ASSERT_TRUE(film->flight->closeUpOf->IsBelow(&*film->troupe->Dancer(who)->mCharacterTrans)) << who;
        seen.insert(who);
        const Vector3 away = film->troupe->spotlight->WorldPosition() - hips(who);
        // Height is left out: the light has to be within 5 centimetres of her hips as seen from
        // above.
        ASSERT_TRUE(film->troupe->spotlight->Active() && glm::length(Vector2(away.x, away.z)) < 0.05f) << "dancer " << who << " stands in the dark";
        for (const Vector3 place : {film->flight->closeUpOf->WorldPosition(), hips(who)}) {
            // Divided by the size of the picture, so that the same limits serve both screens, with
            // 0 and 1 as the edges.
            const Vector2 part = Vector2(film->camera->ToScreen(place)) / film->camera->PixelSize();
            ASSERT_TRUE(part.x > 0.2f && part.x < 0.8f && part.y > 0.05f && part.y < 0.95f) << part.x << ", " << part.y << " of dancer " << who;
        }
        const Ref<Object> star = film->object->FindBelow("Crown");
        // Half the height of the star in the world: the sprite's own height times its scale,
        // divided by two.
        const float half = star->Scale().y * star->Get<SpriteRenderer>()->sprite->size.y / 2;
        const auto seen = [&](Vector3 place) { return Vector2(film->camera->ToScreen(place)); };
        const Vector2 middle = seen(star->WorldPosition()), top = seen(star->WorldPosition() + Vector3(0, half, 0));
        ASSERT_LE(top.y, film->camera->PixelSize().y) << "the star is cut off";
        // On the screen the distance from the star's middle to its top serves as its radius, and
        // the point that the camera follows must lie within it.
        ASSERT_LT(glm::distance(seen(film->flight->closeUpOf->WorldPosition()), middle), top.y - middle.y) << "it shines beside dancer " << who;
    }
    // The camera must not stay with the same one or two throughout the film.
    EXPECT_GE(seen.size(), 3u);
}

// Whatever she who leads does with her arms before her friends, their faces are free, and nobody is cut off.
TEST_F(ReplayOnTablet, HerArmsHideNobody) {
    int looks = 0, faces = 0;
    std::array<int, DanceTroupe::Size> hidden{};
    // The two films together contain the moves 0 to 13.
    for (const std::vector<int>& moves : {std::vector{0, 1, 2, 3, 5, 6, 7, 8}, {4, 7, 8, 9, 10, 11, 12, 13}}) {
        RecordVideoData show = Saved(1);
        show.animOrderIndex = moves;
        OpenList({ToJson(show)});
        Tap("ShowRecordVideoItemTemplate(Clone)/Play");
        ASSERT_TRUE(RunUntil([] { return DanceDesignState::Instance().canPlayDanceEffect; }));
        const Ref<ReplayStage> film = Object::FindAny<ReplayStage>();
        const auto bone = [&](int dancer, const std::string& name) {
            return film->troupe->Dancer(dancer)->mCharacterTrans->FindBelow("Bip001 " + name)->WorldPosition();
        };
        const auto seen = [&](Vector3 place) { return Vector2(film->camera->ToScreen(place)); };
        // How many pixels a length takes up at this place. It is measured by projecting both ends,
        // so it shrinks with the distance from the camera.
        const auto large = [&](Vector3 place, float metres) { return glm::distance(seen(place), seen(place + Vector3(0, metres, 0))); };
        while (!film->troupe->AnimatorOf(0)->IsIn("win_01")) {
            Frames(2);
            // Only looks at the one who leads matter, since it is her arms that come before the
            // others.
            if (!film->flight->closeUpOf || !film->flight->closeUpOf->IsBelow(&*film->troupe->Dancer(0)->mCharacterTrans)) continue;
            ++looks;
            for (int dancer = 1; dancer < DanceTroupe::Size; ++dancer) {
                // The bone sits at the base of the head, so the middle of the face is taken a
                // little higher.
                const Vector3 face = bone(dancer, "Head") + Vector3(0, 0.1f, 0);
                if (face.y < 0) continue;
                ++faces;
                const float at = seen(face).x / film->camera->PixelSize().x;
                ASSERT_TRUE(at > 0.05f && at < 0.95f) << "dancer " << dancer << " is cut off";
                const auto covers = [&](Vector3 what, float radius) {
                    // Face and arm are treated as circles on the screen; they overlap when their
                    // middles are closer than their radii together.
                    return glm::distance(seen(what), seen(face)) < large(what, radius) + large(face, 0.125f);
                };
                // Adds at most one for a look, even if both arms are in the way.
                hidden[static_cast<size_t>(dancer)] += std::ranges::any_of(std::array{"L ", "R "}, [&](const std::string side) {
                    const Vector3 elbow = bone(0, side + "Forearm"), hand = bone(0, side + "Hand");
                    return covers(elbow, 0.04f) || covers(glm::mix(elbow, hand, 0.5f), 0.04f) ||
                           covers(hand + glm::normalize(hand - elbow) * 0.09f, 0.115f);
                });
            }
        }
        ASSERT_TRUE(RunUntil([] { return !Object::FindAny<ReplayStage>(); }));
        ExpectLogged("StopVideoAndBack");
        // Closes the list as well, so that the second round can open it with other moves.
        PressBack();
        Frames(3);
    }
    // With few looks the share below would say little.
    EXPECT_GT(looks, 300);
    // Five friends were measured in each look, so none was passed over for being below the floor.
    EXPECT_EQ(faces, 5 * looks);
    // Each face may be covered in less than a twentieth of the looks: of 400, at most 19.
    for (const int times : hidden) EXPECT_LT(times, looks / 20) << "of " << looks;
}

TEST_F(Replay, LightsTheFrameOfTheMoveThatIsDanced) {
    RecordVideoData show = Saved(1);
    // The empty place gets no frame, so the frames 1, 2 and 3 stand for the moves 3, 2 and 5.
    // Their clips count from one, hence dance_04, dance_03 and dance_06.
    show.animOrderIndex = {3, -1, 2, 5};
    OpenList({ToJson(show)});
    Tap("ShowRecordVideoItemTemplate(Clone)/Play");
    for (const int frame : {1, 2, 3}) {
        const std::string move = std::array{"dance_04_1", "dance_03_1", "dance_06_1"}[static_cast<size_t>(frame - 1)];
        ASSERT_TRUE(RunUntil([&] {
            const Ref<ReplayStage> stage = Object::FindAny<ReplayStage>();
            // The stage and its dancers appear some time after the tap, so both are checked before
            // the clip is asked for.
            return stage && stage->troupe->AnimatorOf(0) && stage->troupe->AnimatorOf(0)->IsIn(move);
        })) << move;
        for (const int other : {1, 2, 3}) {
            EXPECT_EQ(static_cast<bool>(Object::Find(fmt::format("Film/{}/Now", other))), other == frame) << move;
            const auto shown = Object::Find(fmt::format("Film/{}/Picture", other))->Get<RawImage>()->texture;
            // The frame of the current move shows the running film itself, the others have a
            // texture of their own.
            EXPECT_EQ(shown == Object::FindAny<FilmStrip>()->Film(), other == frame) << "only there she is seen as she dances now";
        }
        const auto head = [](int dancer) { return Object::FindAny<DanceTroupe>()->AnimatorOf(dancer)->object->FindBelow("Bip001 Head")->Scale(); };
        // The other dancer is the measure: the larger head made for the pictures must be taken
        // back before she dances.
        EXPECT_EQ(head(0), head(1)) << "only on the pictures it is larger";
    }
}

// Her record may come from another device, with a newer version of the game.
TEST_F(Replay, LeavesOutMovesThatNobodyKnows) {
    RecordVideoData show = Saved(1);
    // Nine known moves, one unknown and one empty place. What remains is cut to eight, so the
    // limit is applied after the others have been left out.
    show.animOrderIndex = {2, 99, -1, 2, 2, 2, 2, 2, 2, 2, 2};
    OpenList({ToJson(show)});
    Tap("ShowRecordVideoItemTemplate(Clone)/Play");
    ASSERT_TRUE(RunUntil([] { return DanceDesignState::Instance().canPlayDanceEffect; }));
    EXPECT_EQ(Object::FindAny<ReplayStage>()->Record().animOrderIndex, std::vector<int>(8, 2));
}

TEST_F(Replay, StopsAtOnceEvenWhilePaused) {
    OpenList({ToJson(Saved(1))});
    Tap("ShowRecordVideoItemTemplate(Clone)/Play");
    ASSERT_TRUE(RunUntil([] { return DanceDesignState::Instance().canPlayDanceEffect; }));
    const Ref<ReplayStage> film = Object::FindAny<ReplayStage>();
    // Stops in the middle of a close look, when the camera is away from its usual place.
    ASSERT_TRUE(RunUntil([&] { return film->flight->closeUpOf != nullptr; }));
    EXPECT_FALSE(film->troupe->AnimatorOf(0)->IsIn("win_01")) << "she is seen from near long before the bow";
    Tap("Corner/Pause");
    // Unlike the back key, this button ends the film during a pause. It must not wait for game
    // time, which stands still.
    Tap("Left/Back");
    ExpectLogged("StopVideoAndBack");
    Frames(4);
    // Otherwise the map would stay frozen after the film.
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FALSE(Object::FindAny<ReplayStage>());
    // The button is reset too, or the next film would start with it pressed.
    EXPECT_FALSE(Object::FindAny<ShowRecordVideoManagerView>()->mPauseBtn->isOn);
}

// A house was tapped just before the list opened.
TEST_F(Replay, EndsWithItsScene) {
    OpenList({ToJson(Saved(1))});
    Tap("ShowRecordVideoItemTemplate(Clone)/Play");
    ASSERT_TRUE(RunUntil([] { return DanceDesignState::Instance().canPlayDanceEffect; }));
    // Changes the scene in the middle of the film, without closing the list first.
    Enter(GameSceneID::Restaurant);
    EXPECT_FALSE(Object::FindAny<ShowRecordVideoManagerView>());
    EXPECT_FALSE(Data().isPlayingRecord);
    EXPECT_TRUE(Object::Find("MainCharacter")) << "she is there again";
    EXPECT_EQ(Songs(), 1);
}

// The list may outlive the scene in which it was opened, and with it the stage.
TEST_F(Replay, NobodyDancesOnWithoutAStage) {
    OpenList({ToJson(Saved(1))});
    Tap("ShowRecordVideoItemTemplate(Clone)/Play");
    ASSERT_TRUE(RunUntil([] { return DanceDesignState::Instance().canPlayDanceEffect; }));
    RunFor(5.5f);
    const Ref<ReplayStage> stage = Object::FindAny<ReplayStage>();
    ASSERT_TRUE(stage && stage->IsFilm());
    // Loads the level directly instead of through the controller, so nothing announces to the film
    // that its stage is about to go.
    Levels::Load("Map");
    RunFor(0.5f);
    EXPECT_FALSE(stage);
    // The flag has to be cleared although the film was not ended by its own button.
    EXPECT_FALSE(Data().isPlayingRecord);
}

TEST_F(Replay, AVoteClosesTheClipAndCanWait) {
    Enter(GameSceneID::Show);
    const auto open = [&] {
        // No show is handed over, so one is chosen, which is then found in curRandomVideoData.
        Data().showVideoPopupSignal.Dispatch(nullptr);
        return RunUntil([] { return Data().isPlayingRecord; });
    };
    int closed = 0;
    KiwaSignals::kiwaUIButtonNameSignal.Add(GameMainController::Instance().Get(),
                                            [&](const std::string& name) { closed += name == "VotingClosePopup"; });

    // Nobody votes: it waits, and can be seen again.
    ASSERT_TRUE(open());
    // Dancer 0 is the one who leads, so the first of her crew is dancer 1. She must wear the hair
    // that CrewOf gives for this team, and not that of the player's friend in the same place.
    const Ids expected = RivalLadder::CrewOf(*ShowState::Instance().curRandomVideoData).front().allCloths;
    const auto hair = Object::FindAny<ReplayStage>()->troupe->Dancer(1)->GetDressupStatusRef(AssetCategoryType::HairSalon_Hair);
    EXPECT_EQ(std::ranges::count(expected, hair->targetAssetId()), 1);
    EXPECT_NE(hair->targetAssetId(), RoleData::Instance().crewGroupsList.front().front().allCloths.back());
    const Ref<StageWall> wall = Object::FindAny<ReplayStage>()->scenery->GetBelow<StageWall>();
    EXPECT_EQ(wall->object->Get<Image>()->sprite, Sprite::Load("Backdrops/stage-guests")) << "whatever stage they chose, it doesn't look like hers";
    EXPECT_TRUE(ShowState::Instance().videoIsReady);
    ASSERT_TRUE(RunUntil([] { return !Data().isPlayingRecord; }));
    // Well past the end of the clip, the popup is still open because nobody has voted.
    RunFor(5);
    EXPECT_EQ(closed, 0);
    Tap("Cover/Again");
    ExpectLogged("isPlayingRecord:");
    ASSERT_TRUE(Data().isPlayingRecord);
    RunFor(2);

    // A vote during the clip lets it end, and flies to the team; a second one changes the stars only.
    const auto parts = [](const char* star) { return Object::Find(star)->ChildCount(); };
    // The number of parts while nothing flies. It is used for Star2 as well, since the stars are
    // built alike.
    const int resting = parts("Star0");
    Tap("Stars/Star0");
    // The star that flies to the team is an extra part until it has arrived.
    EXPECT_EQ(parts("Star0"), resting + 1);
    Tap("Stars/Star2");
    EXPECT_TRUE(Object::Find("Star2")->Child("Lit")->Active());
    // The second vote lights its star but sends nothing.
    EXPECT_EQ(parts("Star2"), resting);
    RunFor(10);
    EXPECT_EQ(parts("Star0"), resting);
    EXPECT_EQ(closed, 0);
    // After the vote the popup closes by itself once the clip is over, and says so once.
    ASSERT_TRUE(RunUntil([&] { return closed == 1; }, 6));
    Frames(2);
    EXPECT_FALSE(ShowState::Instance().videoPopupIsShow);

    // The back key leaves at once.
    ASSERT_TRUE(open());
    RunFor(1);
    PressBack();
    Frames(5);
    // One more than before: leaving by the back key sends the same signal, also once.
    EXPECT_EQ(closed, 2);
    EXPECT_FALSE(Object::FindAny<ReplayStage>());
}

// Places come from one script, steps from another.
TEST_F(Replay, NobodyFloatsInAVote) {
    const Ref<Object> stage = Template::Load("UITemplates/VoteStage")->Make();
    // Phones and tablets have their own line-up and their own set of steps in the same stage, and
    // each line-up is checked against its own.
    for (const auto& [file, name] : {std::pair{"Animations/lineup_vote", "Step"}, {"Animations/lineup_vote_tablet", "Steps"}}) {
        const auto steps = stage->Child(name)->AllBelow<MeshRenderer>();
        // Finds the height to stand on at a place: the top of the highest step there, or 0 where
        // there is none.
        const auto floorAt = [&](Vector3 place) {
            float floor = 0;
            for (const Ref<MeshRenderer>& step : steps) {
                const Bounds& box = step->mesh->Box();
                // Places in a line-up are relative to the stage, so its position is taken off the
                // corners.
                const Vector3 low = step->object->ToWorld(box.low) - stage->WorldPosition(),
                              high = step->object->ToWorld(box.high) - stage->WorldPosition();
                // A step has no limit at the back, so whoever stands behind its front edge counts
                // as standing on it.
                if (place.x > low.x && place.x < high.x && place.z < high.z) floor = std::max(floor, high.y);
            }
            return floor;
        };
        const Ref<Object> places = Template::Load(file)->Make();
        int raised = 0;
        for (const Object* const place : places->Children()) {
            EXPECT_NEAR(place->Position().y, floorAt(place->Position()), 0.005f) << file << ", " << place->Name();
            raised += place->Position().y > 0;
        }
        // Makes sure that the steps are used at all. A line-up entirely on the floor would pass
        // the check of heights without testing a step.
        EXPECT_EQ(raised, 3) << file;
    }
}

TEST(SavedShow, IsLikedMoreAndMore) {
    RecordVideoData show;
    show.likesNum = 20;
    const auto likes = [&](const char* saved) {
        show.saveTime = saved;
        std::tm noon{};
        // tm_year counts from 1900 and tm_mon from 0. The -1 lets mktime find out by itself
        // whether daylight saving applies.
        noon.tm_year = 126, noon.tm_mon = 5, noon.tm_mday = 10, noon.tm_hour = 12, noon.tm_isdst = -1;
        return ShowRecordVideoItemView::Likes(show, std::mktime(&noon));
    };
    // Saved 16 hours before, the show has gained 120 likes on top of its 20. After 81 hours it has
    // gained 180, so the growth slows down.
    EXPECT_EQ(likes("06/09/2026 20:00:00"), 140);
    EXPECT_EQ(likes("06/07/2026 03:00:00"), 200);
    // A time in the future, as from a clock that was changed, adds nothing and takes nothing away.
    EXPECT_EQ(likes("06/11/2026 20:00:00"), 20);
    // A time that cannot be read leaves the stored number as it is.
    EXPECT_EQ(likes("yesterday"), 20);
    EXPECT_EQ(likes(""), 20);
}

}  // namespace
