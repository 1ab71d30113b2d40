/*
 * Puts its own provider in front of the logger's current one, so that a log call becomes a line of
 * text for a TCP socket and, with passthrough on, still reaches the former outputs. Connect starts
 * a connection without waiting, OnUpdate watches it frame by frame, and Greet opens the talk once
 * it stands. Send appends to waiting_ and Flush hands the socket as much of it as it takes. A
 * socket_ below 0 means no connection; while connecting_ is set, lines just pile up.
 */
#include "core/logging/server_logger_provider.h"

#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstring>

#include "core/util/string_extensions.h"

namespace framework {

namespace {
const Registered<ServerLoggerProvider> registered;
// Set by constant initialization, before constructors of globals run, so a global Configuration in
// another file can fill it without being overwritten later.
std::optional<ServerAddress> (*findConfigured)() = nullptr;

constexpr std::string_view Name = "ServerLoggerProvider";
constexpr std::string_view IP_KEY = "ServerLoggerProvider_IP_KEY", PORT_KEY = "ServerLoggerProvider_PORT_KEY";
// Bytes, 1048576 of them. A line that would push waiting_ beyond this is dropped whole, and what
// already waits stays.
constexpr size_t MostWaiting = 1 << 20;
}  // namespace

// What the logger holds: it goes on with the former outputs when the component is gone.
class ServerLoggerProvider::Provider : public CoreLogger::ILoggerProvider {
public:
    explicit Provider(ServerLoggerProvider& server) : server_(&server), old_(server.oldProvider_) {}
    CoreLogger::Output LogTrace() override { return BuildLogMethod("trace", old_->LogTrace()); }
    CoreLogger::Output LogInfo() override { return BuildLogMethod("info", old_->LogInfo()); }
    CoreLogger::Output LogDebug() override { return BuildLogMethod("debug", old_->LogDebug()); }
    CoreLogger::Output LogNotice() override { return BuildLogMethod("notice", old_->LogNotice()); }
    CoreLogger::Output LogWarning() override { return BuildLogMethod("warning", old_->LogWarning()); }
    CoreLogger::Output LogError() override { return BuildLogMethod("error", old_->LogError()); }
    CoreLogger::Output LogCritical() override { return BuildLogMethod("critical", old_->LogCritical()); }

private:
    // The output copies the word, the fallback and the Ref instead of holding this provider, so it
    // can outlive it. Socket and passthrough are looked at on each call, so changes count at once.
    // LogInfo with module Shop and message open sends "+log|VellmorLog|Shop|info|SECONDS:open".
    CoreLogger::Output BuildLogMethod(std::string word, CoreLogger::Output fallback) const {
        return [word, fallback, server = server_](std::string_view module, std::string_view message) {
            if (server && server->socket_ >= 0) server->Send(fmt::format("+log|VellmorLog|{0}|{1}|{2}:{3}\r\n", module, word, Time::Now(), message));
            if (!server || server->passthrough) fallback(module, message);
        };
    }
    Ref<ServerLoggerProvider> server_;
    std::shared_ptr<ILoggerProvider> old_;
};

void ServerLoggerProvider::OnCreated() {
    object->KeepAcrossLevels();
    // Must be taken before SetProvider: read afterwards, it would be our own provider, and the
    // fallback would lead back to itself.
    oldProvider_ = CoreLogger::Provider();
    CoreLogger::SetProvider(std::make_shared<Provider>(*this));
    Connect();
}

void ServerLoggerProvider::Connect() {
    // Connecting again closes the former socket and drops its unsent lines.
    Disconnect();
    CoreLogger::LogDebug(Name, "creating socket...");
    const ServerAddress server = GetServerAddress();
    addrinfo hints{}, *place = nullptr;
    // Numeric address and port only: no name lookup can hold up the frame, and a host name ends in
    // Fail.
    hints.ai_flags = AI_NUMERICHOST | AI_NUMERICSERV;
    hints.ai_socktype = SOCK_STREAM;
    const int unknown = getaddrinfo(server.ip.c_str(), std::to_string(server.port).c_str(), &hints, &place);
    const std::unique_ptr<addrinfo, void (*)(addrinfo*)> keep(place, [](addrinfo* all) {
        if (all) freeaddrinfo(all);
    });

    const int made = ::socket(place ? place->ai_family : AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (made < 0) {
        CoreLogger::LogWarning(Name, "failed to create socket: {0}, stack: {1} - reverting to previous logger", std::strerror(errno), "");
        return;
    }
    CoreLogger::LogInfo(Name, "socket created");
    CoreLogger::LogInfo(Name, "server is in {0}", server.ToString());
    // Set after the lines above are logged, so those go to the former outputs alone; from here on
    // lines are queued for the server.
    socket_ = made;
    connecting_ = true;
    lastTaken_ = Time::Real();
    // An address that could not be read is dealt with first, as place is used right after.
    // EINPROGRESS is the usual answer of a socket that does not block.
    if (unknown) Fail(gai_strerror(unknown));
    else if (connect(socket_, place->ai_addr, place->ai_addrlen) != 0 && errno != EINPROGRESS) Fail(std::strerror(errno));
    else OnUpdate();
}

// Disconnects before it warns, so the warning is not queued for the server that could not be
// reached.
void ServerLoggerProvider::Fail(const std::string& reason) {
    Disconnect();
    CoreLogger::LogWarning(Name, "failed to connect to socket: {0}", reason);
}

void ServerLoggerProvider::OnUpdate() {
    if (socket_ < 0) return;
    if (!connecting_) {
        Flush();
        return;
    }
    pollfd state{socket_, POLLOUT, 0};
    // Asks without waiting. Until the socket is writable, lastTaken_ still holds the start of
    // Connect and so measures the connection's age.
    if (poll(&state, 1, 0) <= 0) {
        if (Time::Real() - lastTaken_ > sendTimeout / 1000.0) Fail(std::strerror(ETIMEDOUT));
        return;
    }
    // A failed connection makes the socket writable too; SO_ERROR tells the two apart.
    int error = 0;
    socklen_t size = sizeof error;
    getsockopt(socket_, SOL_SOCKET, SO_ERROR, &error, &size);
    if (error) Fail(std::strerror(error));
    else Greet();
}

// The modules come first, then what was logged while the connection was made.
void ServerLoggerProvider::Greet() {
    // Cleared first, because Send does not flush while it is set.
    connecting_ = false;
    // Set aside so that the module lines get ahead. It is appended below, not assigned, since some
    // of those may still be waiting.
    const std::string meanwhile = std::exchange(waiting_, {});
    for (const std::string& module : CoreLogger::Modules())
        if (!Send(fmt::format("+node|{0}|VellmorLog\r\n", module)))
            oldProvider_->LogWarning()(Name, "failed to send registraion of module " + module);
    Provider(*this).LogDebug()(Name, "provider set");
    waiting_ += meanwhile;
    Flush();
}

bool ServerLoggerProvider::Send(const std::string& line) {
    if (!connecting_) {
        // With nothing waiting the clock starts anew, or a quiet spell would look like a stuck
        // server. With bytes waiting and the default of 1000, a line that comes 1.2 seconds after
        // the last progress is lost.
        if (waiting_.empty()) lastTaken_ = Time::Real();
        if (Time::Real() - lastTaken_ > sendTimeout / 1000.0) return Lose(ETIMEDOUT);
    }
    if (waiting_.size() + line.size() > MostWaiting) return Lose(ENOBUFS);
    waiting_ += StringExtensions::ToByteArray(line);
    return connecting_ || Flush();
}

bool ServerLoggerProvider::Flush() {
    if (waiting_.empty()) return true;
    // The socket may take part of a line; the rest goes out with a later call. MSG_NOSIGNAL turns
    // a closed connection into an error instead of a signal that would end the process.
    const ssize_t count = send(socket_, waiting_.data(), waiting_.size(), MSG_NOSIGNAL);
    if (count > 0) {
        waiting_.erase(0, static_cast<size_t>(count));
        lastTaken_ = Time::Real();
    } else if (errno != EAGAIN && errno != EINTR) {
        waiting_.clear();
        return Lose(errno);
    }
    return true;
}

// Reports through Log, since a CoreLogger line could come back into Send and fail again.
bool ServerLoggerProvider::Lose(int error) {
    Log::Info("ServerLoggerProvider: socket.Send fail {0} {1}", passthrough ? 1 : 2, std::strerror(error));
    return false;
}

// May run repeatedly, as on quit and then on destruction: the -1 keeps a closed descriptor from
// being closed twice.
void ServerLoggerProvider::Disconnect() {
    if (socket_ >= 0) close(socket_);
    socket_ = -1;
    connecting_ = false;
    waiting_.clear();
}

// Both parts are needed: an empty address or port 0 counts as nothing saved.
bool ServerLoggerProvider::HasSavedServerAddress() { return !Settings::Text(IP_KEY, "").empty() && Settings::Int(PORT_KEY, 0) != 0; }

ServerAddress ServerLoggerProvider::GetServerAddress() const {
    if (HasSavedServerAddress()) return {Settings::Text(IP_KEY, ""), Settings::Int(PORT_KEY, 0)};
    return (findConfigured ? findConfigured() : std::nullopt).value_or(defaultServer);
}

void ServerLoggerProvider::SetServerAddress(std::string_view ip, int port) {
    Settings::Set(IP_KEY, ip);
    Settings::Set(PORT_KEY, port);
}

ServerLoggerProvider::Configuration::Configuration(std::optional<ServerAddress> (*find)()) { findConfigured = find; }

}  // namespace framework
