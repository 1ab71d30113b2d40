// The records that everybody may ask for, and what they tell, in the main context.
#include "data/models/content_config.h"
#include "data/models/currency_state.h"
#include "data/models/event_config.h"
#include "data/models/game_state_model.h"
#include "data/models/general_parameters.h"
#include "data/models/herix_config.h"
#include "data/models/item_group_config.h"
#include "data/models/platform_ids.h"
#include "data/models/progress_state.h"
#include "data/models/reward_config.h"
#include "data/models/small_states.h"
#include "data/models/social_state.h"
#include "kernel/context/main_context.h"

namespace framework {

namespace {

template <class... All>
void Share(MainContext& context) {
    (context.Singleton<All>().Shared(), ...);
}

const BindingGroup services{"BindServices", Share<RateUsStateModel>};
const BindingGroup rewards{"BindRewardService", Share<RewardConfigModel, RewardItemConfigModel>};
const BindingGroup socialNetwork{"BindSocialNetworkService", Share<SocialImageReadySignal, SocialProgressUpdatedSignal>};
const BindingGroup events{"BindModelEvents", Share<SyncStatesSignal, SyncConfigsSignal, SyncSharedStateSignal, UpdateCurrencySignal, InsufficientCurrencySignal,
                                                   CurrencyIncreasingSignal, CurrencyDecreasingSignal, RankUpSignal, TopScoreSignal, FirstWinInLevelSignal>};
const BindingGroup configs{"BindConfigsModels", Share<GeneralParameterConfigModel, HerixConfigModel, ItemConfigModel, AchievementsConfigModel, LeaderboardConfigModel,
                                                      CategoryConfigModel, ItemGroupConfigModel, TextConfigModel, RankConfigModel, CollectibleConfigModel, EventConfigModel>};
const BindingGroup states{"BindStateModels", Share<GameStateModel, CurrencyStateModel, SettingsStateModel, InventoryStateModel, SocialStateModel, ProgressStateModel,
                                                   LevelStateModel, EventStateModel>};
const BindingGroup energy{"BindEnergySystem", Share<EnergyStateModel>};
const BindingGroup eventSystem{"BindEventSystem", Share<EventConcludedSignal>};
const BindingGroup teams{"BindTeams", Share<TeamStateUpdatedSignal, TeamStateModel>};

}  // namespace

}  // namespace framework
