// For the tool that fills the game server's tables: hands it every row of a model at once.
#pragma once

#include "presentation/views/game_view.h"
#include "server/sync/model_sync_service.h"

namespace framework {

class UploadConfig : public GameView {
public:
    template <class Model>
    void UploadConfigModel(const Model& model) {
        for (const auto& row : model.GetAllConfigs()) StartRoutine(modelSyncService->UploadConfig(row));
    }

private:
    Inject<ModelSyncService> modelSyncService{this};
};

}  // namespace framework
