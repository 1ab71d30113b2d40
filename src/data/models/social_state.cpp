/*
 * Maps social networks to id fields, masks personal data for logs and announces a synced profile
 * image or a new team state. NetworkField makes the one choice of field that both reading and
 * writing a network id rely on.
 */
#include "data/models/social_state.h"

namespace framework {

// Returns a pointer to member, so the const getter and the setter can share this switch. A network
// without a case here can neither be read nor set.
std::string SocialStateData::*SocialStateData::NetworkField(SocialNetwork network) const {
    switch (network) {
        case SocialNetwork::Facebook: return &SocialStateData::facebookId;
        case SocialNetwork::GameCenter: return &SocialStateData::gameCenterId;
        case SocialNetwork::PlayServices: return &SocialStateData::googlePlayId;
        default: return nullptr;
    }
}

SocialNetwork SocialStateData::GetNetworkFromString(std::string_view network) {
    return ValueOf<SocialNetwork>(network).value_or(SocialNetwork::NoNetwork);
}

std::string SocialStateData::ToLogString() const {
    SocialStateData shown = *this;
    for (std::string* const text : {&shown.playerId, &shown.playerName, &shown.facebookId, &shown.facebookName, &shown.gameCenterId,
                                    &shown.googlePlayId, &shown.email, &shown.profileImage.value})
        *text = Hidden(*text);
    for (GenericPropertyData& property : shown.properties) property.value = Hidden(property.value);
    return "SocialStateData: " + ToJson(shown);
}

bool SocialStateModel::SetProfileImage(const AssetData& image) {
    if (image.assetType == AssetType::Image) return Set(data_.profileImage, image);
    Log::Error("ProfileImage needs to be of type Image.");
    return false;
}

bool SocialStateModel::SetNetworkUserId(SocialNetwork network, const std::string& userId) {
    const auto field = data_.NetworkField(network);
    // The && stops at a null member pointer, which must not be applied to data_.
    return field && Set(data_.*field, userId);
}

void SocialStateModel::PerformAfterSync() {
    if (HasProfileImage()) socialImageReadySignal_->Dispatch(data_.profileImage.value);
}

std::string TeamStateData::ToLogString() const {
    TeamStateData shown = *this;
    shown.playerName = Hidden(playerName);
    shown.playerImage = Hidden(playerImage);
    return ToJson(shown);
}

void TeamStateModel::SetState(const TeamStateData& teamStateData) {
    // Replaces the whole record, so this can also lower the score, which SetScore cannot.
    Set(data_, teamStateData);
    teamStateUpdatedSignal_->Dispatch();
}

}  // namespace framework
