// Requests to servers that never hold up a frame: start one, then ask whether it is done.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/routine.h"

namespace engine {

class HttpRequest {
public:
    using Headers = std::map<std::string, std::string>;
    // With a body it is a POST, else a GET. `file://` reads a local file. Goes on in the background.
    static std::shared_ptr<HttpRequest> Send(const std::string& url, const Headers& headers = {}, std::optional<std::string> body = {});
    ~HttpRequest();

    bool Done() const { return done_; }
    // Why it failed: no connection, too slow, or a status of 400 and above such as "404 Not Found"; empty if it did not.
    const std::string& Error() const { return error_; }
    const std::string& Text() const { return text_; }  // also of a failed answer
    int Status() const { return status_; }
    // Names in capitals; "STATUS" is the whole first line, "HTTP/1.1 200 OK".
    const Headers& AnswerHeaders() const { return answerHeaders_; }
    const std::string& Url() const { return url_; }
    void Cancel();
    Until Finished() const {
        return {[this] { return done_; }};
    }

private:
    friend class Http;
    struct Transfer;
    void End(std::string error);
    std::string url_, error_, text_;
    int status_ = 0;
    bool done_ = false;
    Headers answerHeaders_;
    std::unique_ptr<Transfer> transfer_;
};

class Http {
public:
    static void Step();  // once a frame
    static bool Busy();  // an answer is awaited
    static void Close();
    // Shorter in tests.
    static void SetLimits(float connectSeconds, float stallSeconds);
};

}  // namespace engine
