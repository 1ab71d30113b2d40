// The way to the photos on the player's device and back: a picture of the game is saved among them, one of hers becomes a background.
//
//     photoAlbumSaveImageSignal->Dispatch(path);  // she reads on the screen whether it worked
#pragma once

#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

struct PhotoAlbumSaveImageSignal : Signal<const std::string&> {};
struct RequestPickImageByAlbumSignal : Signal<> {};
struct ResultPickImageByAlbumSignal : Signal<const AssetPointer&> {};  // always comes; with an empty path if she picked nothing

// Asks the player for a permission of her device, with the words under that key as the reason.
Routine AskFor(GamePluginManager& plugins, const char* permission, const char* reason, bool& granted);

// The path of a picture of hers; empty for any other record.
std::string AlbumPicture(const KiwaAssetData& record);

}  // namespace game
