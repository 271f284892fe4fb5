#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <deque>
#include <functional>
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

    explicit WebServer(std::map<std::string, Talk> talks) : talks_(std::move(talks)) {
        ::setenv("no_proxy", "127.0.0.1", 1);
        listening_ = ::socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (::bind(listening_, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(listening_, 128) != 0) {
            throw std::runtime_error("No loopback address to listen on");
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
            call.thread.join();
            ::close(call.caller.socket_);
        }
        ::close(listening_);
    }

    std::string Url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port_) + path; }

private:
    struct Call {
        Caller caller;
        std::thread thread;
    };

    void Listen() {
        for (int socket; (socket = ::accept(listening_, nullptr, nullptr)) >= 0;) {
            Call& call = calls_.emplace_back();
            call.caller.socket_ = socket;
            call.thread = std::thread([this, &call] { Answer(call.caller); });
        }
    }

    void Answer(Caller& caller) {
        while (!IsWhole(caller.request)) {
            char bytes[4096];
            const auto count = ::recv(caller.socket_, bytes, sizeof bytes, 0);
            if (count <= 0) return;
            caller.request.append(bytes, static_cast<std::size_t>(count));
        }
        const auto start = caller.request.find(' ') + 1;
        const std::string path = caller.request.substr(start, caller.request.find_first_of(" ?", start) - start);
        if (const auto talk = talks_.find(path); talk != talks_.end()) talk->second(caller);
        ::shutdown(caller.socket_, SHUT_RDWR);
    }

    static bool IsWhole(const std::string& request) {
        const auto end = request.find("\r\n\r\n");
        if (end == std::string::npos) return false;
        const auto length = request.find("Content-Length: ");
        return length > end || request.size() >= end + 4 + std::stoul(request.substr(length + 16));
    }

    const std::map<std::string, Talk> talks_;
    int listening_ = -1;
    int port_ = 0;
    std::deque<Call> calls_;
    std::thread thread_;
};

inline WebServer::Talk Says(const std::string& bytes) {
    return [bytes](WebServer::Caller& caller) { caller.Send(bytes); };
}

// A whole answer, with its head.
inline std::string AnswerWith(const std::string& body, const std::string& status = "200 OK") {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

inline WebServer::Talk Gives(const std::string& body, const std::string& status = "200 OK") {
    return Says(AnswerWith(body, status));
}
