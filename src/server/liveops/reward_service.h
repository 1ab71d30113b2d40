// Hands out rewards: in a fixed order, day by day, or drawn by chance. A programme says how long the player has to wait between
// two of them, and by how much a watched video or a friend makes them greater.
#pragma once

#include "data/store/collect_game_elements.h"
#include "data/store/restriction_verifier.h"
#include "server/liveops/reward_state.h"

namespace framework {

// Boxes with a surprise.
struct OpenMysteryBoxSignal : Signal<const ItemConfigData&> {};  // the box, which the player must own
struct MysteryBoxOpenedSignal : Signal<const MysteryBoxData&> {};
struct DoubleUpMysteryBoxSignal : Signal<const MysteryBoxData&> {};

// What came of a draw; empty when nothing was due.
struct RewardData {
    GameElements rewards;
    std::string rewardItemId;
};

class RewardService : public Injectable {
public:
    bool EligbleForReward(std::string_view rewardConfigId) const { return VerifyDelayPassed(rewardConfigId) && VerifyRestrictions(rewardConfigId); }
    bool VerifyDelayPassed(std::string_view rewardConfigId) const;
    bool VerifyRestrictions(std::string_view rewardConfigId) const;

    // The next one in order; empty when none is due.
    GameElements CollectReward(const std::string& rewardConfigId);
    // By chance, the heavier the more likely.
    GameElements CollectRandomReward(const std::string& rewardConfigId) { return Draw(rewardConfigId, true); }
    GameElements CollectImmediateRandomReward(const std::string& rewardConfigId) { return Draw(rewardConfigId, false); }
    RewardData CollectRandomReward(const std::string& rewardConfigId, const std::vector<std::string>& subset, bool checkIfEligible);
    RewardData CollectRandomReward(const std::string& rewardConfigId, int subsetSize);  // among so many, drawn before
    // Gives what the item holds, greater by all that counts. The claim is not written down.
    GameElements ClaimItemConfigId(const std::string& rewardItemConfigId);

    // A day was missed: the streak begins anew.
    bool TimeForConsecutiveRewardPassed(std::string_view rewardConfigId) const;
    void UpdateConsecutiveStatus(std::string_view rewardConfigId);
    std::vector<RewardItemConfigData> RewardsList(std::string_view rewardConfigId) const { return rewardItemConfigModel->GetRewards(rewardConfigId); }
    void ResetState(std::string_view rewardConfigId) { rewardStateModel->ResetRewards(rewardConfigId); }

    void ActivateRVFactor(const std::string& rewardConfigId) { rvFactors_[rewardConfigId] = true; }  // for the next claim
    void ActivateSocialFactor(std::string_view) { socialFactor_ = true; }                            // for all, from now on

private:
    GameElements Draw(const std::string& rewardConfigId, bool checkIfEligible) {
        return CollectRandomReward(rewardConfigId, Ids(rewardConfigId), checkIfEligible).rewards;
    }
    std::vector<std::string> Ids(std::string_view rewardConfigId) const;

    Inject<RewardStateModel> rewardStateModel{this};
    Inject<RewardConfigModel> rewardConfigModel{this};
    Inject<RewardItemConfigModel> rewardItemConfigModel{this};
    Inject<ServerTime> serverTime{this};
    Inject<CollectGameElementsSignal> collectGameElementsSignal{this};
    Inject<RestrictionVerifier> restrictionVerifier{this};
    std::map<std::string, bool> rvFactors_;
    bool socialFactor_ = false;
};

}  // namespace framework
