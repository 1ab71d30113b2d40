// What everybody may ask the main context for.
#include "engine/inject.h"
#include "engine/levels.h"
#include "harness.h"

using namespace engine;

namespace {

// Bare names without their namespaces, parted by any white space, so line breaks and order are
// free. A name added here must be bound once the title is reached, or the test fails. Bindings
// that are not listed do no harm, as the check goes only one way.
constexpr std::string_view Wanted = R"(
    StartSignal InitDoneSignal OnApplicationPauseSignal OnDestroySignal StartSceneSignal
    SceneManagerEvents SceneLoadedSignal FirstSceneLoadedSignal GamePausedSignal GameResumedSignal GameQuitSignal FocusLostSignal FocusGainedSignal
    ICoroutineFactory ITaskFactory IModalityManager ISceneManager IAssetManager IGeneralDialogService ConnectionHandler
    MatchEndSignal MatchRestoreSignal MatchStartSignal MatchStateModel
    IRoutineRunner RateUsStateModel NotificationClickedSignal NotificationsReceivedSignal RemoteImageService RegionalService PlayerInfoService
    ConfigurationService IAndroidPermissionWrapper
    SocialServiceAuthenticateSignal SocialServiceEvents SocialSyncStartedSignal SocialSyncCompletedSignal RequestShowAchievementsSignal
    RequestShowLeaderboardSignal ReportSocialProgressSignal RelationshipsScoresUpdateSignal RelationshipsUpdateSignal RequestReceivedSignal RequestsManager
    RewardConfigModel RewardItemConfigModel RewardStateModel RewardService
    OpenMysteryBoxSignal MysteryBoxOpenedSignal DoubleUpMysteryBoxSignal
    SocialNetworkInitSignal SocialNetworkLoginCompletedSignal SocialNetworkPhotoSignal SocialNetworkAppRequestSignal SocialNetworkUserNameReadySignal
    SocialNetworkServerVerificationCompleteSignal SocialImageReadySignal SocialProgressUpdatedSignal SocialNetworkUserEmailReadySignal
    QuilmSessionStartSignal QuilmRestartAppSignal RequestAppShelfSignal RewardedAdReadySignal RewardedAdWillShowSignal RewardedAdClosedSignal
    RequestRewardedAdsSignal RewardedAdResultSignal BannerAdsShownSignal BannerAdsHiddenSignal BannerAdsClosedSignal BannerAdsWillDisplaySignal
    RequestBannersSignal PauseGameMusicSignal RequestInterstitialSignal InterstitialShownSignal InterstitialDoneSignal LocationLoadedSignal
    LocationShownSignal LocationClosedSignal IAudience
    RequestOpenSettingsSignal RewardItemBoughtSignal IStoreManager StoreManager
    ModelSyncStartSignal ConnectionDisconnectedSignal ModelSyncCompletedSignal UpdateItemsSignal SyncStatesSignal SyncConfigsSignal SyncSharedStateSignal
    ConnectionAllowUserToSwitchUserSignal ConnectionAllowUserToStartNewGameSignal UpdateCurrencySignal InsufficientCurrencySignal CurrencyIncreasingSignal
    CurrencyDecreasingSignal RankUpSignal TopScoreSignal RestrictionsNotMetSignal FirstWinInLevelSignal MatchScoreUpdatedSignal
    GameDB ServerTime ISyncService ModelSyncService ISocialSync SocialSync ServerResponseSignal
    GeneralParameterConfigModel HerixConfigModel ItemConfigModel AchievementsConfigModel LeaderboardConfigModel CategoryConfigModel ItemGroupConfigModel
    TextConfigModel RankConfigModel CollectibleConfigModel EventConfigModel
    GameStateModel CurrencyStateModel SettingsStateModel InventoryStateModel SocialStateModel ProgressStateModel LevelStateModel RelationshipStateModel
    RelationshipScoreStateModel RequestStateModel EventStateModel
    RestrictionVerifier SoundManager AnalyticsService IHerixAnalyticsProvider ExampleRequestOpenShopSignal
    EnergyChargeCompleteSignal EnergyConsumedCompleteSignal EnergySystemService EnergyStateModel
    TimerLoopCompleteSignal TickerService SoundManagerReadySignal EventEndedSignal EventConcludedSignal EventSystemService
    TeamScoreUpdatedSignal TeamStateUpdatedSignal ITeamSyncService TeamSyncConnectionHandler TeamStateModel RankChangedSignal
    InnerPopUpHideHudElementsSignal ModalOpenedSignal ModalClosedSignal NetworkConnectionChangedSignal NetworkCheck VibrationSignal ObjectPool IPopupHandle
    TestSuite TestCase CollectGameElementsSignal)";

// Splits at any run of spaces and line breaks, so the line break at the start of the list and the
// indentation give no empty words. An empty text gives an empty vector.
std::vector<std::string> Words(std::string_view text) {
    std::istringstream in{std::string(text)};
    // The empty braces stand for the end iterator, at which reading stops.
    return {std::istream_iterator<std::string>(in), {}};
}

// Adds nothing to the fixture; it only gives these tests a name of their own.
class Bindings : public GameTest {};

TEST_F(Bindings, AreThereForAllThatIsBuilt) {
    Levels::Load("Start");
    // The list is read only when the title is open, since the application makes its bindings on
    // the way there. If it never opens, the test ends here instead of calling everything missing.
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
    std::set<std::string, std::less<>> bound;
    // Keeps what follows the last dot or colon: "framework::GameDB" becomes "GameDB". Without
    // either, find_last_of gives npos, which plus one is 0, so the whole name stays. Types of the
    // same name in different namespaces become one entry, so this cannot tell which of them is
    // bound.
    for (const auto& [type, made] : Context::First()->List()) bound.insert(type.substr(type.find_last_of(".:") + 1));
    std::vector<std::string> missing;
    for (const std::string& type : Words(Wanted))
        if (!bound.contains(type)) missing.push_back(type);
    // The missing names are gathered and compared with an empty list, so that a failure prints all
    // of them at once and not just the first.
    EXPECT_EQ(missing, std::vector<std::string>{});
}

}  // namespace
