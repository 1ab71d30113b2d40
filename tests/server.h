// A web server of one thread on this machine, for requests of tests.
#pragma once

#include <arpa/inet.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <string>
#include <thread>
#include <vector>

// A bundle with one file.
inline std::string Archive(const std::string& name, const std::string& text) {
    std::string file(512, '\0');
    file.replace(0, name.size(), name);
    char size[12];
    std::snprintf(size, sizeof size, "%011zo", text.size());
    file.replace(124, 11, size);
    file[156] = '0';
    file += text;
    file.resize((file.size() + 511) / 512 * 512 + 1024, '\0');
    return file;
}

// No test asks anybody outside this machine: it knows numbers, and no name.
struct NameServer {
    static inline std::atomic<bool> silent = false;
    static inline std::atomic<int> answers = 0;
    static void Answer() {
        for (int i = 0; silent && i < 1000; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
        ++answers;
    }
};

// Answers each connection with what it was given, or with what it is told when it asks, and keeps what was asked.
class Server {
public:
    using Answer = std::function<std::string(const std::string& asked)>;  // in the server's thread; nothing: silence
    explicit Server(std::vector<std::string> answers)
        : Server([answers = std::move(answers), next = size_t{0}](const std::string&) mutable {
              return next < answers.size() ? answers[next++] : "HTTP/1.1 503 Busy\r\nContent-Length: 0\r\n\r\n";
          }) {}
    explicit Server(Answer answer) {
        listening_ = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        bind(listening_, reinterpret_cast<sockaddr*>(&address), sizeof address);
        listen(listening_, 16);
        socklen_t size = sizeof address;
        getsockname(listening_, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        url = "http://127.0.0.1:" + std::to_string(port);
        thread_ = std::thread([this, answer = std::move(answer)] {
            for (int client; (client = accept(listening_, nullptr, nullptr)) >= 0; close(client)) {
                asked.push_back(ReadRequest(client));
                const std::string said = answer(asked.back());
                if (said.empty()) std::this_thread::sleep_for(std::chrono::milliseconds(1500));
                else if (send(client, said.data(), said.size(), MSG_NOSIGNAL) < 0) asked.push_back("write failed");
            }
        });
    }
    ~Server() {
        shutdown(listening_, SHUT_RDWR);
        thread_.join();
        close(listening_);
    }
    std::string url;
    int port = 0;
    std::vector<std::string> asked;  // to be read when nobody asks

private:
    static std::string ReadRequest(int client) {
        std::string text;
        char bytes[4096];
        for (ssize_t count; (count = read(client, bytes, sizeof bytes)) > 0;) {
            text.append(bytes, static_cast<size_t>(count));
            const size_t end = text.find("\r\n\r\n"), length = text.find("Content-Length: ");
            if (end == std::string::npos) continue;
            const size_t body = length < end ? std::strtoul(text.c_str() + length + 16, nullptr, 10) : 0;
            if (text.size() >= end + 4 + body) break;
        }
        return text;
    }
    int listening_;
    std::thread thread_;
};
