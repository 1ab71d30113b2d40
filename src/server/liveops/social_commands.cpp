#include "server/liveops/social_commands.h"

#include "core/context/main_context.h"
#include "engine/device.h"
#include "kernel/commands/start_commands.h"
#include "server/liveops/remote_image_service.h"
#include "server/liveops/social_sync.h"

namespace framework {

namespace {

class SocialServiceAuthenticateCommand : public Command {
public:
    void Execute() override {
        const bool signedIn = socialService->IsAuthenticated();
        const std::string id = signedIn ? socialService->SocialId() : "";
        CoreLogger::LogDebug("SocialServiceAuthenticateCommand", "Execute IsAuthenticated:{} SocialId:{}", TextOf(signedIn), Hidden(id));
        if (!signedIn) return;
        SocialConnectData data;
        data.userId = id;
        data.network = Device::Platform() == "Android" ? SocialNetwork::PlayServices : SocialNetwork::GameCenter;
        socialSync->ConnectToNetwork(data);
    }

private:
    Inject<ISocialService> socialService{this};
    Inject<SocialSync> socialSync{this};
};

class SocialNetworkAuthenticateCommand : public Command {
public:
    void Execute() override {
        CoreLogger::LogDebug(LoggerModules::SocialServices, "Execute IsLoggedIn {}", TextOf(*isLoggedIn));
        socialStateModel->SetWaitingForSocialLogin(false);
        if (!*isLoggedIn) return;
        const ISocialNetworkService::Account& account = socialNetworkService->GetAccount();
        SocialConnectData data{SocialNetwork::Facebook, account.Email, account.PhotoUrl, account.UserName, account.UserId, account.UserToken};
        data.initiatedByUser = true;
        socialSync->ConnectToNetwork(data);
    }

private:
    Payload<bool> isLoggedIn{this};
    Inject<ISocialNetworkService> socialNetworkService{this};
    Inject<SocialSync> socialSync{this};
    Inject<SocialStateModel> socialStateModel{this};
};

class SocialNetworkUserEmailReadyCommand : public Command {
public:
    void Execute() override { socialStateModel->SetEmail(*email); }

private:
    Payload<std::string> email{this};
    Inject<SocialStateModel> socialStateModel{this};
};

// So that they are there when a screen shows them.
class HandleRelationshipsUpdateCommand : public Command {
public:
    void Execute() override {
        Log::Info("HandleRelationshipsUpdageCommand.Execute - Updating all images");
        for (const RelationshipStateData& one : relationshipStateModel->GetAllSharedState()) {
            if (one.image.value.empty()) continue;
            Log::Info("HandleRelationshipsUpdateCommand - Adding image to cache...");
            remoteImageService->getCachedWWW(one.image.value);
        }
    }

private:
    Inject<RemoteImageService> remoteImageService{this};
    Inject<RelationshipStateModel> relationshipStateModel{this};
};

class OnRequestReceivedCommand : public GameCommand {
public:
    void Execute() override { Say("Execute"); }
};

class ShowAchievementsCommand : public Command {
public:
    void Execute() override {
        CoreLogger::LogDebug("AchievementsButtonCommand", "Execute");
        socialService->ShowAchievements();
    }

private:
    Inject<ISocialService> socialService{this};
};

class ShowLeaderboardButtonCommand : public Command {
public:
    void Execute() override {
        CoreLogger::LogDebug("ShowLeaderboardCommand", "Execute");
        socialService->ShowLeaderboard();
    }

private:
    Inject<ISocialService> socialService{this};
};

// Tells once a run who is signed in to the phone's game service.
class SocialServiceEvents : public Injectable, public Tracked {
public:
    void OnInjected() override {
        if (socialService->IsAuthenticated()) return OnAuthenticate(true);
        listener_ =
            socialService->onAuthenticateEvent.Add([self = Ref<SocialServiceEvents>(this)](bool signedIn) { self->OnAuthenticate(signedIn); });
    }

private:
    void OnAuthenticate(bool signedIn) {
        CoreLogger::LogDebug("SocialServiceEvents", "OnAuthenticate {}", TextOf(signedIn));
        socialService->onAuthenticateEvent.Remove(listener_);
        authenticateSignal->Dispatch(signedIn, signedIn ? socialService->SocialId() : "");
    }
    Inject<SocialServiceAuthenticateSignal> authenticateSignal{this};
    Inject<ISocialService> socialService{this};
    int listener_ = 0;
};

const BindingGroup signals{[](MainContext& context) {
    context.Share<SocialServiceAuthenticateSignal, SocialServiceEvents, RequestShowAchievementsSignal, RequestShowLeaderboardSignal,
                  ReportSocialProgressSignal, SocialNetworkInitSignal, SocialNetworkLoginCompletedSignal, SocialNetworkPhotoSignal,
                  SocialNetworkAppRequestSignal, SocialNetworkUserNameReadySignal>();
}};
const CommandGroup commands{[](MainContext& context) {
    context.On<SocialServiceAuthenticateSignal>().Run<SocialServiceAuthenticateCommand>();
    context.On<RequestShowAchievementsSignal>().Run<ShowAchievementsCommand>();
    context.On<RequestShowLeaderboardSignal>().Run<ShowLeaderboardButtonCommand>();
    context.On<SocialNetworkLoginCompletedSignal>().Run<SocialNetworkAuthenticateCommand>();
    context.On<SocialNetworkUserEmailReadySignal>().Run<SocialNetworkUserEmailReadyCommand>();
    context.On<RelationshipsUpdateSignal>().Run<HandleRelationshipsUpdateCommand>();
    context.On<RequestReceivedSignal>().Run<OnRequestReceivedCommand>();
}};
const AtStart events{&AtStart::Make<SocialServiceEvents>};

}  // namespace

void ReportMaxProgressCommand::Execute() {
    Log::Info("ReportMaxProgressCommand.Execute : reporting max progress for new level reached - {}", *levelReached);
    syncService->ReportMaxProgress(*levelReached);
}

void RefreshTeamStateCommand::Execute() {
    Log::Info("RefreshTeamScoreCommand.Execute");
    const int score = matchStateModel->GetScore("");
    if (!teamStateModel->PlayerHasATeam() || score <= 0) return;
    teamSyncService->UpdateTeamScore(score)
        .Then([tag = Tag()](int total) { Log::Info("{}: Team state score updated successfully :{}", tag, total); })
        .OnFail([tag = Tag()](const std::string&) { Log::Info("{}: Team state score update failed", tag); });
}

}  // namespace framework
