// The phone's game service and the social networks, as their services tell of them.
#pragma once

#include "core/framework.h"
#include "engine/signal.h"
#include "engine/texture.h"

namespace framework {

struct SocialServiceAuthenticateSignal : Signal<bool, const std::string&> {};  // signed in, and as whom
struct RequestShowAchievementsSignal : Signal<> {};
struct RequestShowLeaderboardSignal : Signal<> {};
struct ReportSocialProgressSignal : Signal<> {};
struct SocialNetworkInitSignal : Signal<> {};
struct SocialNetworkLoginCompletedSignal : Signal<bool, const std::string&> {};
struct SocialNetworkPhotoSignal : Signal<const std::string&, const std::shared_ptr<Texture>&> {};
struct SocialNetworkAppRequestSignal : Signal<bool, const std::string&> {};
struct SocialNetworkUserNameReadySignal : Signal<const std::string&> {};
struct SocialNetworkUserEmailReadySignal : Signal<const std::string&> {};

}  // namespace framework
