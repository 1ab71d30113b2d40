// The records that everybody may ask for, and what they tell, in the main context.
#include "core/context/main_context.h"
#include "data/models/content_config.h"
#include "data/models/currency_state.h"
#include "data/models/event_config.h"
#include "data/models/general_parameters.h"
#include "data/models/herix_config.h"
#include "data/models/item_group_config.h"
#include "data/models/platform_ids.h"
#include "data/models/progress_state.h"
#include "data/models/reward_config.h"
#include "data/models/small_states.h"
#include "data/models/social_state.h"

namespace framework {

static const BindingGroup records{[](MainContext& context) {
    context.Share<GeneralParameterConfigModel, HerixConfigModel, ItemConfigModel, AchievementsConfigModel, LeaderboardConfigModel,
                  CategoryConfigModel, ItemGroupConfigModel, TextConfigModel, RankConfigModel, CollectibleConfigModel, EventConfigModel,
                  RewardConfigModel, RewardItemConfigModel>();
    context.Share<CurrencyStateModel, SettingsStateModel, InventoryStateModel, SocialStateModel, ProgressStateModel, LevelStateModel, EventStateModel,
                  EnergyStateModel, TeamStateModel, RateUsStateModel>();
    context.Share<SyncStatesSignal, SyncConfigsSignal, SyncSharedStateSignal, UpdateCurrencySignal, InsufficientCurrencySignal,
                  CurrencyIncreasingSignal, CurrencyDecreasingSignal, RankUpSignal, TopScoreSignal, FirstWinInLevelSignal, SocialImageReadySignal,
                  SocialProgressUpdatedSignal, EventConcludedSignal, TeamStateUpdatedSignal, UpdateItemsSignal>();
}};

}  // namespace framework
