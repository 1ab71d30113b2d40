// Whether the internet can be reached: asked every few seconds in the background, answered at once.
#pragma once

#include "data/models/general_parameters.h"
#include "kernel/services/general_dialog_data.h"

namespace framework {

struct NetworkConnectionChangedSignal : Signal<bool> {};  // connected

class NetworkCheck : public Injectable, public Tracked {
public:
    // What is asked for; an answer of any kind means a connection.
    static const std::string& NetworkCheckUrl();

    void OnInjected() override;
    // Not before the first answer has come.
    bool HasInternetConnection() const { return isConnected_ && !IsFakingNoConnection(); }
    // Asks now, and only takes an answer without an error.
    void CheckInternetConnectionAsync(std::function<void(bool)> callback);

    void ShowNoConnectionPopup(const std::string& title = "", const std::string& message = "No internet Connection");
    void ShowNoSocialServicePopup();

    // For testers, in development builds.
    void SetFakeNoConnection(bool fake);
    bool IsFakingNoConnection() const { return fakeNoNetworkConnection_; }

private:
    Routine Probe();
    static Routine AskOnce(std::function<void(bool)> callback);

    Inject<IGeneralDialogService> genericDialog{this};
    Inject<GeneralParameterConfigModel> generalParameterConfigModel{this};
    Inject<NetworkConnectionChangedSignal> networkConnectionChangedSignal{this};
    bool isConnected_ = false, fakeNoNetworkConnection_ = false;
};

}  // namespace framework
