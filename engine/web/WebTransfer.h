#pragma once

#include <curl/curl.h>

#include <atomic>
#include <memory>

#include "engine/web/Web.h"

namespace engine {

// One running request. All of them run on one thread; the game only sees the answer.
class WebTransfer {
public:
    explicit WebTransfer(WebRequest request) : request_(std::move(request)) {}

    // For both threads.
    std::atomic<float> received = 0;
    std::atomic<bool> dropped = false;  // the answer is gone, so the request can be cancelled

    // On the thread of the transfers.
    CURL* Begin();
    void End(CURLcode code);

    // On the main thread.
    std::weak_ptr<WebAnswer> answer;
    void HandOver();  // fills the answer in, after the end

private:
    static int MayTell(void* self, char*, char*, int, int);
    static std::size_t Receive(char* data, std::size_t, std::size_t size, void* self);
    static int Watch(void* self, curl_off_t toReceive, curl_off_t received, curl_off_t, curl_off_t);
    void SetHeaders();

    WebRequest request_;
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl_{nullptr, curl_easy_cleanup};
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers_{nullptr, curl_slist_free_all};
    WebResult result_ = WebResult::ConnectionError;
    long status_ = 0;
    std::string body_, error_;
};

}  // namespace engine
