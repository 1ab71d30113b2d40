// Sends every log line to a log server as well: put it on an object of a scene, and look at the lines of a phone on a desk.
//
// Lines of text over TCP, the game only writes: "+node|MODULE|VellmorLog" for each module at the start, then
// "+log|VellmorLog|MODULE|debug|SECONDS:MESSAGE". The game never waits for the server: what it does not take at once is
// kept and sent with later frames, and a server that takes nothing for `sendTimeout` misses the lines that follow.
#pragma once

#include <optional>

#include "core/framework.h"
#include "core/logging/core_logger.h"
#include "core/util/server_address.h"

namespace framework {

class ServerLoggerProvider : public Component {
public:
    bool passthrough = true;  // lines also go where they went before
    int sendTimeout = 1000;   // milliseconds
    ServerAddress defaultServer{"127.0.0.1", 28777};
    static void Describe(auto& type) { FIELDS(type, passthrough, sendTimeout, defaultServer); }

    void OnCreated() override;
    void OnUpdate() override;
    void OnQuit() override { Disconnect(); }
    void OnDestroyed() override { Disconnect(); }

    void Connect();
    bool IsConnected() const { return socket_ >= 0 && !connecting_; }

    // The stored address goes before the one of the configuration, and that before the default.
    ServerAddress GetServerAddress() const;
    static bool HasSavedServerAddress();
    static void SetServerAddress(std::string_view ip, int port);
    // The application says what its configuration has; none: no address.
    struct Configuration {
        explicit Configuration(std::optional<ServerAddress> (*find)());
    };

private:
    class Provider;
    // False when the line is lost.
    bool Send(const std::string& line);
    bool Flush();
    bool Lose(int error);
    void Greet();
    void Fail(const std::string& reason);
    void Disconnect();

    std::shared_ptr<CoreLogger::ILoggerProvider> oldProvider_;
    int socket_ = -1;
    bool connecting_ = false;
    double lastTaken_ = 0;  // when the server last took something
    std::string waiting_;
};

}  // namespace framework
