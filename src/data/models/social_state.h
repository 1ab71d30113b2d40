// Who the player is: for the game server, on social networks, in a team.
#pragma once

#include "core/runtime/rx_prefs.h"
#include "data/models/models.h"
#include "data/models/records.h"

namespace framework {

struct SocialStateData {
    std::string playerId, playerName, facebookId, facebookName, gameCenterId, googlePlayId, email;
    // The type starts as String although SetProfileImage accepts only Image, so go by
    // HasProfileImage, not by the type, to learn whether there is a picture.
    AssetData profileImage{"", AssetType::String, ""};
    GenericProperties properties;

    // None for what is no network.
    std::string SocialStateData::*NetworkField(SocialNetwork network) const;
    // NetworkField picks the member. A network without one must skip the access, because applying
    // a null member pointer is undefined.
    std::string GetNetworkUserId(SocialNetwork network) const {
        const auto field = NetworkField(network);
        return field ? this->*field : "";
    }
    static SocialNetwork GetNetworkFromString(std::string_view network);

    static void Describe(auto& type) {
        FIELDS(type, playerId, playerName, facebookId, facebookName, gameCenterId, googlePlayId, email, profileImage, properties);
    }
    static constexpr std::string_view GetStateName() { return "socialState"; }
    std::string ToLogString() const;
};

struct SocialImageReadySignal : Signal<const std::string&> {};  // its address

// Setters save, and answer whether they could.
class SocialStateModel : public StateModel<SocialStateData> {
public:
    // Remembered apart from the database.
    bool WaitingForSocialLogin() const { return RXPrefs::GetValue("WaitingForSocialLogin", false); }
    void SetWaitingForSocialLogin(bool waiting) { RXPrefs::SetValue("WaitingForSocialLogin", waiting); }

    const std::string& GetPlayerId() const { return data_.playerId; }
    const std::string& GetPlayerName() const { return data_.playerName; }
    const std::string& GetFacebookId() const { return data_.facebookId; }
    const std::string& GetFacebookName() const { return data_.facebookName; }
    const std::string& GetGameCenterId() const { return data_.gameCenterId; }
    const std::string& GetGooglePlayId() const { return data_.googlePlayId; }
    const std::string& GetEmail() const { return data_.email; }
    bool SetPlayerId(const std::string& value) { return Set(data_.playerId, value); }
    bool SetPlayerName(const std::string& value) { return Set(data_.playerName, value); }
    // SetNetworkUserId with SocialNetwork::Facebook writes this same field; the Game Center and
    // Google Play setters below are paired with it in the same way.
    bool SetFacebookId(const std::string& value) { return Set(data_.facebookId, value); }
    bool SetFacebookName(const std::string& value) { return Set(data_.facebookName, value); }
    bool SetGameCenterId(const std::string& value) { return Set(data_.gameCenterId, value); }
    bool SetGooglePlayId(const std::string& value) { return Set(data_.googlePlayId, value); }
    bool SetEmail(const std::string& value) { return Set(data_.email, value); }

    // Looks at the value alone. PerformAfterSync relies on this to keep from announcing an image
    // that has no address.
    bool HasProfileImage() const { return !data_.profileImage.value.empty(); }
    // Returns a copy, whereas the string getters above hand out references into the record that
    // change with it.
    AssetData GetProfileImage() const { return data_.profileImage; }
    bool SetProfileImage(const AssetData& image);

    std::string GetNetworkUserId(SocialNetwork network) const { return data_.GetNetworkUserId(network); }
    // Answers false for a network that has no id field, and otherwise whatever Set answers.
    bool SetNetworkUserId(SocialNetwork network, const std::string& userId);

protected:
    // Announces the image after a sync. SetProfileImage does not dispatch the signal itself.
    void PerformAfterSync() override;

private:
    Inject<SocialImageReadySignal> socialImageReadySignal_{this};
};

struct TeamStateData {
    TeamInfo teamInfo;
    int64_t id = 0;  // of the membership
    int score = 0;   // the best one that the team was told
    int fansCount = 0;
    std::string playerName, playerImage;
    static void Describe(auto& type) { FIELDS(type, teamInfo, id, score, fansCount, playerName, playerImage); }
    static constexpr std::string_view GetStateName() { return "teamState"; }
    std::string ToLogString() const;
};

// Carries no data, so a listener reads what it needs from TeamStateModel.
struct TeamStateUpdatedSignal : Signal<> {};

class TeamStateModel : public StateModel<TeamStateData> {
public:
    // Membership is judged by the team id alone. No setter here changes just that id, so joining
    // or leaving means passing a whole record to SetState.
    bool PlayerHasATeam() const { return !data_.teamInfo.id.empty(); }
    const std::string& GetTeamId() const { return data_.teamInfo.id; }
    const std::string& GetTeamName() const { return data_.teamInfo.name; }
    const std::string& GetTeamCountry() const { return data_.teamInfo.countryId; }
    int GetScore() const { return data_.score; }
    const std::string& GetPlayerName() const { return data_.playerName; }
    // Like SetScore, this does not dispatch TeamStateUpdatedSignal, while SetState and
    // PerformAfterSync do.
    void SetPlayerName(const std::string& name) { Set(data_.playerName, name); }
    // With 120 stored, 90 and 120 change nothing and 121 replaces it.
    void SetScore(int score) {  // only a better one
        if (score > data_.score) Set(data_.score, score);
    }
    void SetState(const TeamStateData& teamStateData);

protected:
    // Dispatches after a sync without looking at the data, so a listener has to ask PlayerHasATeam
    // before it uses the team fields.
    void PerformAfterSync() override { teamStateUpdatedSignal_->Dispatch(); }

private:
    Inject<TeamStateUpdatedSignal> teamStateUpdatedSignal_{this};
};

}  // namespace framework
