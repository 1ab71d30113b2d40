// A web server of one thread on this machine, for requests of tests.
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <string>
#include <thread>
#include <vector>

// Answers each connection with what it was given, and keeps what was asked.
class Server {
public:
    explicit Server(std::vector<std::string> answers) {
        listening_ = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        bind(listening_, reinterpret_cast<sockaddr*>(&address), sizeof address);
        listen(listening_, 4);
        socklen_t size = sizeof address;
        getsockname(listening_, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        url = "http://127.0.0.1:" + std::to_string(port);
        thread_ = std::thread([this, answers = std::move(answers)] {
            for (const std::string& answer : answers) {
                const int client = accept(listening_, nullptr, nullptr);
                if (client < 0) return;
                char bytes[4096];
                const ssize_t count = read(client, bytes, sizeof bytes);
                asked.emplace_back(bytes, static_cast<size_t>(std::max<ssize_t>(count, 0)));
                if (answer.empty()) std::this_thread::sleep_for(std::chrono::milliseconds(1500));
                else if (write(client, answer.data(), answer.size()) < 0) asked.push_back("write failed");
                close(client);
            }
        });
    }
    ~Server() {
        shutdown(listening_, SHUT_RDWR);
        close(listening_);
        thread_.join();
    }
    std::string url;
    int port = 0;
    std::vector<std::string> asked;

private:
    int listening_;
    std::thread thread_;
};
