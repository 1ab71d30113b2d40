// The log server's provider, against a real server.
#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "core/logging/server_logger_provider.h"
#include "harness.h"

using namespace framework;

namespace {

// A loopback listener driven from the test's own thread. The system completes connections and
// keeps their bytes in the queue, so a client can connect and send before anything is accepted
// here.
class Server {
public:
    // The queue length decides the behaviour: room for guests, or 0 for a server that SwallowAll
    // can fill up.
    explicit Server(int queue) {
        // Zeroed, so the port is 0 and the system picks a free one; getsockname then tells which,
        // and tests can run side by side.
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof place;
        EXPECT_EQ(bind(listener_, reinterpret_cast<sockaddr*>(&place), size) | listen(listener_, queue), 0);
        getsockname(listener_, reinterpret_cast<sockaddr*>(&place), &size);
        port = ntohs(place.sin_port);
    }
    ~Server() {
        close(listener_);
        for (const int one : others_) close(one);
    }
    // Until the other side closes.
    std::string ReadAll() {
        const int guest = accept(listener_, nullptr, nullptr);
        std::string text;
        char bytes[4096];
        for (ssize_t count; (count = read(guest, bytes, sizeof bytes)) > 0;) text.append(bytes, static_cast<size_t>(count));
        close(guest);
        return text;
    }
    // With a full queue the system drops whatever asks for a connection.
    void SwallowAll() {
        // Nonblocking sockets let these connects return at once. They stay open until the
        // destructor, since closing them would end the blockade.
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        place.sin_port = htons(static_cast<uint16_t>(port));
        for (int i = 0; i < 3; ++i) {
            others_.push_back(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0));
            connect(others_.back(), reinterpret_cast<sockaddr*>(&place), sizeof place);
        }
    }
    int port = 0;

private:
    // Opened by the initializer, which runs before the constructor body that binds it.
    int listener_ = socket(AF_INET, SOCK_STREAM, 0);
    std::vector<int> others_;
};

class LogServer : public GameTest {
protected:
    Ref<ServerLoggerProvider> Connect(int port) {
        // Set before the component is added, because the provider starts connecting without a
        // further call.
        ServerLoggerProvider::SetServerAddress("127.0.0.1", port);
        return Object::Create("Log")->Add<ServerLoggerProvider>();
    }
};

TEST_F(LogServer, GetsModulesThenLines) {
    Server server(5);
    const auto provider = Connect(server.port);
    // The connection is made over several frames, so wait for it before logging.
    RunUntil([&] { return provider->IsConnected(); });
    CoreLogger::LogNotice("Dance", "été|{}", 1);
    EXPECT_TRUE(Logged("Dance:été|1"));
    // Closes the connection, which is also what lets ReadAll return further down. The line logged
    // afterwards still reaches the local log but not the server.
    provider->object->Destroy();
    Frames();
    CoreLogger::LogNotice("Dance", "over");
    EXPECT_TRUE(Logged("Dance:over"));
    std::string expected;
    for (const std::string& module : CoreLogger::Modules()) expected += "+node|" + module + "|VellmorLog\r\n";
    // Modules are announced before any log line. On the wire each é becomes a single "?", while
    // the local log above keeps it; the "|" inside the message is passed on as it is.
    EXPECT_EQ(server.ReadAll(), expected +
                                    "+log|VellmorLog|ServerLoggerProvider|debug|0:provider set\r\n"
                                    "+log|VellmorLog|Dance|notice|0:?t?|1\r\n");
}

TEST_F(LogServer, NeverHoldsUpTheGame) {
    // One call that waited for the other side would take a second or more, and each time; a busy machine stands still only now and then.
    std::chrono::steady_clock::duration longest{};
    // Keeps the slowest call of an attempt, since one blocking call is enough to make the game
    // stutter.
    const auto timed = [&](auto&& call) {
        const auto begin = std::chrono::steady_clock::now();
        call();
        longest = std::max(longest, std::chrono::steady_clock::now() - begin);
    };
    // One quick attempt out of three is enough. A call that really blocks is slow in all of them,
    // whereas a busy machine rarely is.
    for (int attempt = 0; attempt < 3; ++attempt) {
        longest = {};
        Server silent(0);
        silent.SwallowAll();
        Ref<ServerLoggerProvider> provider;
        timed([&] { provider = Connect(silent.port); });
        EXPECT_FALSE(provider->IsConnected());
        // The connection attempt gets no reply, so the provider has to give up by itself, and must
        // do so within these 35 frames.
        for (int frame = 0; frame < 35; ++frame) timed([&] { Frames(); });
        ExpectLogged("failed to connect to socket: Connection timed out");
        provider->object->Destroy();

        Server lazy(5);  // takes the connection, but never reads
        timed([&] { provider = Connect(lazy.port); });
        RunUntil([&] { return provider->IsConnected(); });
        // 200 lines of 100,000 characters are 20 million bytes, more than the socket buffers take
        // while nobody reads. Sending has to fail with an error instead of waiting for room.
        for (int i = 0; i < 200; ++i) timed([&] { CoreLogger::LogNotice("Dance", "{}", std::string(100'000, 'x')); });
        EXPECT_TRUE(Logged("socket.Send fail 1 No buffer space"));
        provider->object->Destroy();
        if (longest < std::chrono::milliseconds(700)) return;
    }
    // Reached when all three attempts were too slow; the time shown is that of the last one.
    ADD_FAILURE() << "a call took " << std::chrono::duration<float>(longest).count() << " seconds";
}

TEST_F(LogServer, IsFoundByItsAddress) {
    // No address and no config file yet, so the built-in default shows.
    const auto unconfigured = Object::Create("Log")->Add<ServerLoggerProvider>();
    EXPECT_EQ(unconfigured->GetServerAddress().ToString(), "127.0.0.1:28777");
    Ship("LocalFramework/Config/serverLogger.json", R"({"ip": "127.0.0.1", "port": 1})");
    // Begins a new run, so that the shipped config is there when the next provider looks for its
    // address.
    Start();
    const auto provider = Connect(0);  // no port: the stored address does not count
    // The refusal comes from port 1 of the shipped file, which shows that the file was used.
    ExpectLogged("failed to connect to socket: Connection refused");
    ServerLoggerProvider::SetServerAddress("log.example", 9);
    // The provider exists already, so the new address takes effect through an explicit Connect. It
    // has a port and therefore wins over the file; the name cannot be resolved, and that is logged
    // too.
    provider->Connect();
    ExpectLogged("failed to connect to socket: Name or service not known");
}

}  // namespace
