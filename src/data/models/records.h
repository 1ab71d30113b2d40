// Small records that others are made of: amounts, attributes, assets, places on a list. They are stored in the text of
// their owners.
#pragma once

#include "core/framework.h"
#include "core/util/lookup.h"
#include "core/util/string_extensions.h"

namespace framework {

enum class GameElementType { Currency, Item, State };
enum class PropertyType { Bool, Float, Image, Int, Template, String };
enum class AssetType { Image, Template, String, ServerImage };
enum class PlayerType { Local, Remote };
enum class MatchStatus { Lost, Pause, Playing, Ready, Won };
enum class SocialNetwork { NoNetwork, Facebook, GameCenter, PlayServices };
enum class TeamMedalType { gold, silver, bronze };

}  // namespace framework

NAMES(framework::GameElementType, Currency, Item, State)
NAMES(framework::PropertyType, Bool, Float, Image, Int, Template, String)
NAMES(framework::AssetType, Image, Template, String, ServerImage)
NAMES(framework::MatchStatus, Lost, Pause, Playing, Ready, Won)
NAMES(framework::SocialNetwork, NoNetwork, Facebook, GameCenter, PlayServices)
NAMES(framework::TeamMedalType, gold, silver, bronze)

namespace framework {

// Names, addresses and ids of children do not belong into a log: it only says that there are some.
inline std::string Hidden(const std::string& text) { return text.empty() ? "" : "***"; }

// So much of a thing: a price, a reward, a condition, a counter.
struct GameElementData {
    GameElementType type = GameElementType::Currency;
    std::string key;  // a currency, an item, the name of a counter
    int value = 0;

    template <class Currency>
    static GameElementData CreateCurrency(Currency key, int value) {
        return {GameElementType::Currency, TextOf(key), value};
    }
    template <class Key>
    static GameElementData CreateItem(Key key, int value) {
        return {GameElementType::Item, TextOf(key), value};
    }
    template <class Key>
    static GameElementData CreateState(Key key, int value) {
        return {GameElementType::State, TextOf(key), value};
    }

    // Of the same thing, however much.
    bool operator==(const GameElementData& other) const { return type == other.type && key == other.key; }
    // Refused with an error line for another type or a negative amount, and when there is not enough.
    GameElementData& operator+=(const GameElementData& other);
    GameElementData& operator-=(const GameElementData& other);

    std::string ToString() const { return FormatText("[GameElementData: Type={0}, Key={1}, Value = {2}]", type, key, value); }
    static void Describe(auto& record) { FIELDS(record, type, key, value); }

private:
    bool Fits(const GameElementData& other) const;
};
using GameElements = std::vector<GameElementData>;

// An open attribute.
struct GenericPropertyData {
    std::string id;
    PropertyType type = PropertyType::Bool;
    std::string value;
    std::string ToString() const { return FormatText("[GenericPropertyData: Id={0}, Type={1}, Value={2}]", id, type, value); }
    static void Describe(auto& record) { FIELDS(record, id, type, value); }
};
using GenericProperties = std::vector<GenericPropertyData>;

struct AssetData {
    std::string id;
    AssetType assetType = AssetType::Image;
    std::string value;  // path, name, text or address
    std::string ToString() const { return FormatText("[AssetData: Id={0}, Type={1}, Value={2}]", id, assetType, value); }
    static void Describe(auto& record) { FIELDS(record, id, assetType, value); }
};
using Assets = std::vector<AssetData>;

struct EventPrizeData {
    GameElementData prize = GameElementData::CreateItem("", 0);
    int value = 0;
    std::string ToString() const { return fmt::format("[EventPrizeData: ItemId={0}, Value={1}]", prize.ToString(), value); }
    static void Describe(auto& record) { FIELDS(record, prize, value); }
};

// What the player owns of one item.
struct ItemData {
    std::string itemConfigId;
    int quantity = 0;
    std::string category;
    bool inUse = false;
    GenericProperties properties;
    std::string ToString() const {
        return FormatText("[ItemData: ItemConfigId={0}, Quantity={1}, Catergory={2}, InUse={3}, Properties={4}]", itemConfigId, quantity, category,
                          inUse, properties);
    }
    static void Describe(auto& record) { FIELDS(record, itemConfigId, quantity, category, inUse, properties); }
};

struct LeaderboardPlayerData {
    int64_t playerId = 0;
    int score = 0, rank = 0;
    std::string playerName;
    std::string ToString() const {
        return fmt::format("[LeaderboardPlayerData: playerId={0}, score={1}, rank={2}, playerName={3}]", playerId, score, rank, playerName);
    }
    static void Describe(auto& record) { FIELDS(record, playerId, score, rank, playerName); }
};

struct LevelMatchData {
    std::string levelConfigId;
    int seed = 0;
    std::string ToString() const { return fmt::format("[LevelMatchData: LevelConfigId={0}, Seed={1}]", levelConfigId, seed); }
    static void Describe(auto& record) { FIELDS(record, levelConfigId, seed); }
};

struct MysteryBoxData {
    GameElements rewards;
    std::string rewardItemId;
    static void Describe(auto& record) { FIELDS(record, rewards, rewardItemId); }
};

// A reward that was taken.
struct RewardItemData {
    std::string rewardItemConfigId, rewardConfigId, rewardDate;
    static void Describe(auto& record) { FIELDS(record, rewardItemConfigId, rewardConfigId, rewardDate); }
};

struct ScoreData {
    std::string playerId;
    int score = 0;
    std::string ToString() const { return fmt::format("[ScoreData: playerId={0}, score={1}]", playerId, score); }
    static void Describe(auto& record) { FIELDS(record, playerId, score); }
};

struct SocialNetworkData {
    SocialNetwork type = SocialNetwork::NoNetwork;
    std::string id;
    static void Describe(auto& record) { FIELDS(record, type, id); }
};

struct TeamInfo {
    std::string id, name;
    int fansCount = 0;
    std::string countryId;
    Assets assets;
    static void Describe(auto& record) { FIELDS(record, id, name, fansCount, countryId, assets); }
};

struct TeamData {
    std::string id;
    TeamInfo teamInfo;
    int fansCount = 0, score = 0, rankChange = 0;
    GenericProperties properties;
    GenericPropertyData GetProperty(std::string_view id) const;  // an empty one if there is none
    int GetMedals(TeamMedalType medal) const;
    static void Describe(auto& record) { FIELDS(record, id, teamInfo, fansCount, score, rankChange, properties); }
};

}  // namespace framework
