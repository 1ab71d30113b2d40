// Requests against a small server on this machine.
#include "engine/http.h"

#include <fstream>

#include "harness.h"
#include "server.h"

using namespace engine;

namespace {

class HttpTest : public GameTest {
protected:
    // Runs a frame and sleeps 2 ms in turn until the request is done, at most 30000 times, so a
    // request that never ends fails the test after a minute or more instead of hanging it.
    std::shared_ptr<HttpRequest> Finish(const std::shared_ptr<HttpRequest>& request) {
        for (int i = 0; i < 30000 && !request->Done(); ++i) {
            Frames();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        EXPECT_TRUE(request->Done());
        return request;
    }
};

TEST_F(HttpTest, TellsWhatTheServerSaid) {
    Server server({"HTTP/1.1 200 OK\r\nX-Time: 5\r\nContent-Length: 2\r\n\r\nhi", "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nnone"});
    // The caller's Content-Length of 99 must not go out: the server has to see 2, the length of
    // "{}". Having a body also makes this a POST, while the request for /b has none and goes as
    // GET.
    const auto good = Finish(HttpRequest::Send(server.url + "/a", {{"Content-Length", "99"}, {"Game", "yes"}}, "{}"));
    EXPECT_EQ(good->Error(), "");
    EXPECT_EQ(good->Text(), "hi");
    EXPECT_EQ(good->AnswerHeaders().at("STATUS"), "HTTP/1.1 200 OK");
    EXPECT_EQ(good->AnswerHeaders().at("X-TIME"), "5");
    const auto bad = Finish(HttpRequest::Send(server.url + "/b"));
    // A status of 404 counts as an error, yet the body that came with it stays readable.
    EXPECT_EQ(bad->Error(), "404 Not Found");
    EXPECT_EQ(bad->Text(), "none");
    EXPECT_TRUE(server.asked[0].starts_with("POST /a HTTP/1.1"));
    EXPECT_NE(server.asked[0].find("Content-Length: 2\r\n"), std::string::npos);
    EXPECT_TRUE(server.asked[1].starts_with("GET /b"));
}

TEST_F(HttpTest, NobodyWaitsForASilentNameServer) {
    NameServer::silent = true;
    const int before = NameServer::answers;
    Http::SetLimits(0.2f, 1);
    EXPECT_NE(Finish(HttpRequest::Send("http://somewhere.example"))->Error(), "");
    // Nobody waits for this one, so Engine::Stop meets it unfinished.
    HttpRequest::Send("http://somewhere.example");
    Frames(3);
    Engine::Stop();
    // The limits are static and would otherwise stay short for later tests.
    Http::SetLimits(10, 20);
    EXPECT_EQ(NameServer::answers, before) << "a frame or the end of the game waited for it";
    NameServer::silent = false;
}

TEST_F(HttpTest, GivesUpOnSilenceAndReadsFiles) {
    Server server({""});
    Http::SetLimits(1, 1);
    const auto silent = Finish(HttpRequest::Send(server.url));
    Http::SetLimits(10, 20);
    EXPECT_NE(silent->Error(), "");
    // The temporary stream closes at the end of this statement, so the text is in the file before
    // it is requested.
    std::ofstream(folder + "/note.txt") << "hello";
    EXPECT_EQ(Finish(HttpRequest::Send("file://" + folder + "/note.txt"))->Text(), "hello");
    EXPECT_NE(Finish(HttpRequest::Send("file://" + folder + "/nothing"))->Error(), "");
    HttpRequest::Send(server.url)->Cancel();
}

}  // namespace
