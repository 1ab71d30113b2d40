// Items that do not ship with the game: their models, materials and pictures are fetched from bundles into the record of the item.
//
// No signal of the game runs these commands yet; clothes that ship are loaded where they are worn. Whoever wants them binds each request to
// its command, and hears the result, which always comes, with gaps for what could not be fetched.
#pragma once

#include "engine/command.h"
#include "game/dancers/character_factory.h"

namespace game {

struct RequestClothAssetBundleSignal : Signal<const AssetPointer&> {};
struct ResultClothAssetBundleSignal : Signal<const AssetPointer&> {};
struct RequestAssetIconSignal : Signal<const AssetPointer&> {};
struct ResultAssetIconSignal : Signal<const AssetPointer&> {};
struct RequestAssetMaterialSignal : Signal<const AssetPointer&> {};
struct ResultAssetMaterialSignal : Signal<const AssetPointer&> {};

class RemoteAssetCommand : public Command {
protected:
    // Waits for a bundle and lets `take` have it; then it is let go.
    Routine Fetch(std::string path, std::function<void(const Bundle&)> take);
    // Of the last bundle of materials: as they are, or copies for this item alone.
    Routine FetchMaterials(bool copies);

    Payload<AssetPointer> kiwaAssetData{this};
    Inject<GamePlayerDressController> dressController{this};
};

class RequestAssetBundleCommand : public RemoteAssetCommand {
public:
    void Execute() override;

private:
    Routine LoadModels();
    Routine LoadMaterials();
    void Report();

    Inject<ResultClothAssetBundleSignal> resultSignal{this};
    int finishedDownloads_ = 0;
};

class RequestAssetIconCommand : public RemoteAssetCommand {
public:
    void Execute() override;

private:
    Routine Load();
    Routine LoadAlbumImage(std::string path, size_t slot);

    Inject<ResultAssetIconSignal> resultSignal{this};
};

class RequestAssetMaterialCommand : public RemoteAssetCommand {
public:
    void Execute() override;

private:
    Routine Load();

    Inject<ResultAssetMaterialSignal> resultSignal{this};
};

}  // namespace game
