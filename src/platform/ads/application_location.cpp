/*
 * Keeps one object for each location name in a list that only grows, and fills the named constants
 * from it. NameToEvent looks a name up and adds it if it is missing, so equal names give the same
 * pointer.
 */
#include "platform/ads/application_location.h"

#include <memory>

namespace framework {

// Only names, which never change: they outlive a run.
static std::vector<std::unique_ptr<const ApplicationLocation>>& Known() {
    // The vector may move its unique_ptrs as it grows, but the objects stay where they are, so
    // pointers handed out earlier remain valid.
    static std::vector<std::unique_ptr<const ApplicationLocation>> known;
    return known;
}

const ApplicationLocation* ApplicationLocation::NameToEvent(std::string_view name) {
    for (const auto& location : Known())
        if (location->name_ == name) return location.get();
    // The constructor is private, so std::make_unique could not call it.
    return Known().emplace_back(new ApplicationLocation(name)).get();
}

std::vector<const ApplicationLocation*> ApplicationLocation::Events() {
    std::vector<const ApplicationLocation*> all;
    for (const auto& location : Known()) all.push_back(location.get());
    return all;
}

using L = ApplicationLocation;
// These are set during static initialization and are null before that, so static objects in other
// files must not rely on them.
const L* const L::AppLoaded = NameToEvent("sessionStart");
const L* const L::MoreApps = NameToEvent("moreApps");
const L* const L::MoreAppsInSeries = NameToEvent("MoreAppsInSeries");
const L* const L::Terminated = NameToEvent("SessionEnded");
const L* const L::SceneStart = NameToEvent("SceneStart");
const L* const L::SceneEnd = NameToEvent("SceneEnd");
const L* const L::FocusGained = NameToEvent("FocusGained");
const L* const L::FocusLost = NameToEvent("FocusLost");
const L* const L::GameOver = NameToEvent("GameOver");
const L* const L::LevelStart = NameToEvent("LevelStart");
const L* const L::LevelEnd = NameToEvent("LevelEnd");
const L* const L::GameStart = NameToEvent("GameStart");
const L* const L::RewardedAds = NameToEvent("RewardedAds");
const L* const L::Interstitial = NameToEvent("interstitial");
const L* const L::BannerAds = NameToEvent("BannerAds");
const L* const L::SceneTransitions = NameToEvent("sceneTransitions");

}  // namespace framework
