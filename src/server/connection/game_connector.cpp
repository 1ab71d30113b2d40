// Asks the game server, before anything else begins, whether this version of the game will do. Until it says yes, or the player
// goes on without it, the start waits. Put it on the application's template when there is a server.
#include "kernel/app/module.h"
#include "kernel/services/general_dialog_data.h"
#include "server/connection/connection_handler.h"
#include "server/connection/server_answer.h"

namespace framework {

// Holds up the start with a small state machine. `ModuleInitializer` loops over `handshakeState_`,
// which is changed by the server's answer and by the dialog's buttons. `TryHandshake` sends a
// request, `DisconnectedOnHold` waits for the player, and `CanContinue` ends the loop.
class GameConnector : public Module {
public:
    enum class HandshakeLoopState { TryHandshake, DisconnectedOnHold, CanContinue };
    static void Describe(auto& type) { type.template Base<Module>(); }

private:
    using RequestResult = ConnectionHandler::RequestResult;
    Routine ModuleInitializer() override {
        Log::Info("Handshake Start ------------");
        dialogService_ = serviceResolver_->Get<IGeneralDialogService>();
        // No database yet: the token header stays empty, and the version request needs no sync
        // values.
        connectionHandler_.Init(nullptr);
        handshakeState_ = HandshakeLoopState::TryHandshake;
        while (handshakeState_ != HandshakeLoopState::CanContinue) {
            // While the dialog is open, the state is looked at once per second of real time, so a
            // button may take up to a second to show its effect.
            if (handshakeState_ == HandshakeLoopState::DisconnectedOnHold) co_await RealSeconds{1};
            else co_await Handshake();
        }
        Log::Info("Handshake end ------------");
    }
    Routine Handshake() {
        // The callback runs before the awaited routine ends, so the loop already sees the new
        // state. The retries inside `SendRequest` come first: an unreachable server is tried three
        // times before a dialog appears.
        return connectionHandler_.SendRequest(ConnectionHandler::RequestType::GetVersion, [this](RequestResult result, const std::string& response) {
            HandleHandshakeResponse(result, response);
        });
    }
    void HandleHandshakeResponse(RequestResult result, const std::string& response) {
        Log::Info("HandleHandshakeResponse (result={})\nresponse={}", ConnectionHandler::NameOf(result), ConnectionHandler::Short(response));
        // Only `Ok` lets the start go on. `Evaluate` has already turned a status of 100 into it.
        if (result != RequestResult::Ok) return HandleErrorResponse(result, response);
        handshakeState_ = HandshakeLoopState::CanContinue;
        Log::Info("HandleGetVersionResponse - no update required");
    }
    void HandleErrorResponse(RequestResult result, const std::string& response) {
        Log::Info("GameConnector.HandleErrorResponse (result={})\nresponse: {}", ConnectionHandler::NameOf(result),
                  ConnectionHandler::Short(response));
        if (result == RequestResult::NoInternet)
            return ShowDialog("Connection Error", "Unable to connect with server. Check you internet connection and try again");
        // An error object with code 17 asks for an update. With any other code it falls through to
        // the maintenance dialog, as `CantReachServer` does.
        if (result == RequestResult::OkWithErrorInside) {
            const ServerErrorData error = ServerErrorData::Read(response);
            Log::Info("Handling server error message: {}", error.ToString());
            if (error.code == 17) return ShowDialog(error.title, "You must update your game - update initiated (url=" + error.message + ").");
        } else if (result != RequestResult::CantReachServer) return ShowDialog("", "");
        ShowDialog("Server under maintenance", "Server is under maintenance. Please try again in 1 hour.");
    }
    void ShowDialog(const std::string& title, const std::string& message) {
        // Set before the dialog opens, so that it can't overwrite the state that a button chooses.
        handshakeState_ = HandshakeLoopState::DisconnectedOnHold;
        // Makes one action per button, each with its own copy of the target state. "Retry" leads
        // to another handshake, and the other button ends the wait without one.
        const auto leadsTo = [self = Ref<GameConnector>(this)](HandshakeLoopState state) { return [self, state] { self->handshakeState_ = state; }; };
        dialogService_->Insist(title, message,
                               {std::make_shared<DialogButtonData>("Retry", leadsTo(HandshakeLoopState::TryHandshake)),
                                std::make_shared<DialogButtonData>("Continue without handshake", leadsTo(HandshakeLoopState::CanContinue))});
    }

    IGeneralDialogService* dialogService_ = nullptr;
    HandshakeLoopState handshakeState_ = HandshakeLoopState::TryHandshake;
    // A handler of its own, set up by hand in `ModuleInitializer` before the first request.
    ConnectionHandler connectionHandler_;
};

static const Registered<GameConnector> registered;

}  // namespace framework
