// A match of players who play at the same time.
#pragma once

#include <string>

#include "core/services/service.h"

namespace framework {

class IRealtimeMultiplayerService : public virtual IService {
public:
    virtual void Init() = 0;
    virtual void ShowMatchmakerWithMinMaxPlayers(int minPlayers, int maxPlayers) = 0;
    virtual void StartQuickMatch(int minPlayers, int maxPlayers) = 0;
    virtual std::string SendRawMessageToAllPeers(const std::string& bytes, bool reliably) = 0;  // why it failed, or nothing
    virtual void DisconnectFromMatch() = 0;
    virtual bool IsMaster() const = 0;
};

// For a game that is played alone.
class NullRealtimeService : public BehaviourService, public IRealtimeMultiplayerService {
public:
    void Init() override {}
    void ShowMatchmakerWithMinMaxPlayers(int, int) override {}
    void StartQuickMatch(int, int) override {}
    std::string SendRawMessageToAllPeers(const std::string&, bool) override { return ""; }
    void DisconnectFromMatch() override {}
    bool IsMaster() const override { return true; }
};

}  // namespace framework
