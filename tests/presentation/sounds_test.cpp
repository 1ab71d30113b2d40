// The sound service: layers, mute flags that last, sources used again, loops that end in time.
#include "presentation.h"
#include "presentation/sounds/sound_mapping.h"

namespace {

class SoundLayers : public PresentationTest {
protected:
    SoundManager& Sounds() { return *context->Get<SoundManager>(); }
    std::deque<SoundManagerPlayer::SoundManagerClip>& Main() {
        return Object::Find("SoundManagerPlayer")->Get<SoundManagerPlayer>()->Clips(SoundLayer::Main);
    }
};

TEST_F(SoundLayers, UseIdleSourcesAndRestartBusyOnes) {
    Sounds().PlaySound({"1.03"});
    Sounds().PlaySound({"1.04"});
    EXPECT_EQ(Main().size(), 2u);
    RunFor(0.2f);
    Sounds().PlaySound({"1.03"});
    ASSERT_EQ(Main().size(), 2u);
    EXPECT_LT(Main()[0].audiSource->Time(), 0.1f);
    // What was restarted is forgotten when its source plays something else.
    Sounds().StopSoundLayer(SoundLayer::Main);
    Sounds().PlaySound({"1.09"});
    Sounds().StopSound({"1.03", "1.04"});
    EXPECT_TRUE(Sounds().IsClipPlaying("Sounds/1.09", SoundLayer::Main));
    EXPECT_FALSE(Sounds().IsClipPlaying("Sounds/1.03", SoundLayer::Main));
    Sounds().PlaySound({""});  // an empty cue
    Sounds().PlaySound({});
}

TEST_F(SoundLayers, StayMutedAfterARestart) {
    Sounds().MuteSoundLayer(SoundLayer::Main);
    Sounds().PlaySound({"1.03"});
    EXPECT_TRUE(Main()[0].audiSource->Playing() && Main()[0].audiSource->Muted());
    StartAgain();
    EXPECT_TRUE(Sounds().IsLayerMuted(SoundLayer::Main));
    EXPECT_FALSE(Sounds().IsLayerMuted(SoundLayer::Music));
    Sounds().PlaySound({"1.03"});
    Sounds().UnMuteAllLayers();
    EXPECT_FALSE(Main()[0].audiSource->Muted());
}

TEST_F(SoundLayers, PauseAndGoOn) {
    Sounds().PlaySound({"Starvane_map_music"}, SoundLayer::Main, true);
    Sounds().PauseSoundLayer(SoundLayer::Main);
    Sounds().PlaySound({"1.03"});
    EXPECT_FALSE(Main()[0].audiSource->Playing() || Main()[1].audiSource->Playing());
    RunFor(3);
    Sounds().UnPauseSoundLayer(SoundLayer::Main);
    EXPECT_TRUE(Main()[0].audiSource->Playing() && Main()[1].audiSource->Playing());
}

TEST_F(SoundLayers, HoldEqualTapsOfAPauseOnlyOnce) {
    Sounds().PlaySound({"1.03"});
    Sounds().PlaySound({"1.04"});
    RunFor(3);
    Sounds().PauseSoundLayer(SoundLayer::Main);
    Sounds().PlaySound({"1.01"});
    Sounds().PlaySound({"1.01"});
    Sounds().UnPauseSoundLayer(SoundLayer::Main);
    EXPECT_EQ(std::ranges::count_if(Main(), [](const auto& clip) { return clip.audiSource->Playing(); }), 1);
}

TEST_F(SoundLayers, LoopForATime) {
    Sounds().PlayTimedSound({"1.01"}, SoundLayer::Main, 1);
    RunFor(0.9f);
    Sounds().PlayTimedSound({"1.01"}, SoundLayer::Main, 1);
    EXPECT_EQ(Main().size(), 1u);
    RunFor(0.9f);
    EXPECT_TRUE(Sounds().IsClipPlaying("Sounds/1.01", SoundLayer::Main));
    RunFor(0.2f);
    EXPECT_FALSE(Sounds().IsClipPlaying("Sounds/1.01", SoundLayer::Main));
}

TEST_F(SoundLayers, BeginAPieceAtAnyOfItsPartsOnceItIsKnown) {
    std::set<size_t> begun;
    for (int visit = 0; visit < 20; ++visit) {
        Sounds().PlaySound({"Starvane_map_music"}, SoundLayer::Music, true);
        const std::vector<float> parts = MusicNotes::Of(*Sounds().Music()->clip).parts;
        const auto part = std::ranges::find_if(parts, [&](float at) { return std::abs(at - Sounds().Music()->Time()) < 0.1f; });
        ASSERT_NE(part, parts.end()) << Sounds().Music()->Time();
        EXPECT_TRUE(visit > 0 || part == parts.begin());
        begun.insert(static_cast<size_t>(part - parts.begin()));
        Sounds().StopSoundLayer(SoundLayer::Music);
    }
    EXPECT_GT(begun.size(), 2u);
}

TEST_F(SoundLayers, LetPiecesOfMusicTakeTurns) {
    const auto next = [this] {
        Sounds().Music()->SetTime(Sounds().Music()->clip->Length() - 0.1f);
        RunFor(0.3f);
        EXPECT_LT(Sounds().Music()->Time(), 0.3f);
        return Sounds().Music()->clip->Path();
    };
    Sounds().PlaySound({"Starvane_map_music", "Starvane_map_music_02"}, SoundLayer::Music, true);
    const std::string first = Sounds().Music()->clip->Path();
    EXPECT_NE(next(), first);
    EXPECT_EQ(next(), first);
    Sounds().StopSoundLayer(SoundLayer::Music);
    Sounds().PlaySound({"Starvane_map_music"}, SoundLayer::Music, true);
    EXPECT_EQ(next(), "Sounds/Starvane_map_music") << "goes round";
}

TEST_F(SoundLayers, HaveAClipForEveryCue) {
    const std::string all = ToJson(CustomSoundMapping::Map());
    EXPECT_EQ(&CustomSoundMapping::Map(), &CustomSoundMapping::Map());
    JsonReader in(all);
    std::string_view key;
    int cues = 0;
    for (in.BeginObject(); in.NextKey(key); ++cues) {
        const std::string cue(key);
        for (in.BeginArray(); in.NextItem();) EXPECT_TRUE(SoundClip::Load("Sounds/" + in.Text())) << cue;
    }
    EXPECT_EQ(cues, 69);
    EXPECT_TRUE(SoundClip::Load(SoundMapping::GetSoundClipPathForEventType(SoundMapping::Map().GeneralButtonClick)));
}

}  // namespace
