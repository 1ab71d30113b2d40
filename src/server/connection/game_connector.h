// Asks the game server, before anything else begins, whether this version of the game will do. Until it says yes, or the player
// goes on without it, the start waits. Put it on the application's template when there is a server.
#pragma once

#include "kernel/app/module.h"
#include "kernel/services/general_dialog_data.h"
#include "server/connection/connection_handler.h"

namespace framework {

class GameConnector : public Module {
public:
    enum class HandshakeLoopState { TryHandshake, DisconnectedOnHold, CanContinue };
    static void Describe(auto& type) { type.template Base<Module>(); }

private:
    using RequestResult = ConnectionHandler::RequestResult;
    Routine ModuleInitializer() override;
    Routine Handshake();
    void HandleHandshakeResponse(RequestResult result, const std::string& response);
    void HandleErrorResponse(RequestResult result, const std::string& response);
    void ShowDialog(const std::string& title, const std::string& message);

    IGeneralDialogService* dialogService_ = nullptr;
    HandshakeLoopState handshakeState_ = HandshakeLoopState::TryHandshake;
    ConnectionHandler connectionHandler_;
};

}  // namespace framework
