#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstdint>
#include <functional>
#include <list>
#include <map>
#include <stdexcept>
#include <string>
#include <thread>

// A web server on the loopback address that answers each path as the test says, byte for byte.
class WebServer {
public:
    // One connection: the request that came, and what goes back.
    class Caller {
    public:
        std::string request;  // head and body as they were sent

        std::string Path() const {
            const auto start = request.find(' ') + 1;
            return request.substr(start, request.find_first_of(" ?", start) - start);
        }
        void Send(const std::string& bytes) {
            isThere_ = isThere_ && ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL) > 0;
        }
        bool IsThere() const { return isThere_; }
        void WaitUntilGone() {
            char byte;
            while (::recv(socket_, &byte, 1, 0) > 0) {
            }
            isThere_ = false;
        }

    private:
        friend class WebServer;
        int socket_ = -1;
        bool isThere_ = true;
    };
    using Talk = std::function<void(Caller&)>;

    // What is not in the list gets no answer.
    explicit WebServer(std::map<std::string, Talk> talks)
        : WebServer([talks = std::move(talks)](Caller& caller) {
              if (const auto talk = talks.find(caller.Path()); talk != talks.end()) talk->second(caller);
          }) {}

    // One talk for all paths, which several callers may have at the same time. Without a port it takes any.
    explicit WebServer(Talk talk, int port = 0) : talk_(std::move(talk)) {
        ::setenv("no_proxy", "127.0.0.1,localhost", 1);
        listening_ = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        const int yes = 1;  // also right after another server has left the port
        ::setsockopt(listening_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        sockaddr_in address{};
        address.sin_port = htons(static_cast<std::uint16_t>(port));
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (::bind(listening_, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(listening_, 128) != 0) {
            ::close(listening_);
            throw std::runtime_error("The port " + std::to_string(port) + " is taken");
        }
        ::getsockname(listening_, reinterpret_cast<sockaddr*>(&address), &size);
        port_ = ntohs(address.sin_port);
        thread_ = std::thread([this] { Listen(); });
    }
    ~WebServer() {
        ::shutdown(listening_, SHUT_RDWR);
        thread_.join();
        for (Call& call : calls_) {
            ::shutdown(call.caller.socket_, SHUT_RDWR);
            End(call);
        }
        ::close(listening_);
    }

    int Port() const { return port_; }
    std::string Url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port_) + path; }

private:
    struct Call {
        Caller caller;
        std::thread thread;
        std::atomic<bool> isOver = false;
    };
    static void End(Call& call) {
        call.thread.join();
        ::close(call.caller.socket_);
    }

    void Listen() {
        while (true) {
            const int socket = ::accept(listening_, nullptr, nullptr);
            if (socket < 0 && errno == EINVAL) return;  // the server ends
            calls_.remove_if([](Call& call) {
                if (!call.isOver) return false;
                End(call);
                return true;
            });
            if (socket < 0) {  // too many at once, or one that has gone already
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
                continue;
            }
            Call& call = calls_.emplace_back();
            call.caller.socket_ = socket;
            call.thread = std::thread([this, &call] {
                Answer(call.caller);
                call.isOver = true;
            });
        }
    }

    void Answer(Caller& caller) {
        while (!IsWhole(caller.request)) {
            char bytes[4096];
            const auto count = ::recv(caller.socket_, bytes, sizeof bytes, 0);
            if (count <= 0) return;
            caller.request.append(bytes, static_cast<std::size_t>(count));
        }
        talk_(caller);
        ::shutdown(caller.socket_, SHUT_RDWR);
    }

    static bool IsWhole(const std::string& request) {
        const auto end = request.find("\r\n\r\n");
        if (end == std::string::npos) return false;
        const auto length = request.find("Content-Length: ");
        return length > end || request.size() >= end + 4 + std::strtoul(request.c_str() + length + 16, nullptr, 10);
    }

    const Talk talk_;
    int listening_ = -1;
    int port_ = 0;
    std::list<Call> calls_;
    std::thread thread_;
};

inline WebServer::Talk Says(const std::string& bytes) {
    return [bytes](WebServer::Caller& caller) { caller.Send(bytes); };
}

// A whole answer, with its head.
inline std::string AnswerWith(const std::string& body, const std::string& status = "200 OK") {
    return "HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\n\r\n" + body;
}

// Lets the caller wait until it goes by itself.
inline WebServer::Talk SaysNothing() {
    return [](WebServer::Caller& caller) { caller.WaitUntilGone(); };
}

inline WebServer::Talk Gives(const std::string& body, const std::string& status = "200 OK") {
    return Says(AnswerWith(body, status));
}
