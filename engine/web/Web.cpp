/*
 * Runs transfers on one background thread, which the first request starts. Send queues a transfer
 * and wakes the thread; the thread drives it through a libcurl multi handle, then posts HandOver
 * to the main thread, which fills in the answer. The waiting list is shared under a lock, whereas
 * running_ belongs to the thread alone.
 */
#include "engine/web/Web.h"

#include <map>
#include <mutex>
#include <thread>

#include "engine/time/MainThread.h"
#include "engine/web/WebTransfer.h"

namespace engine {
namespace {

// The thread on which all transfers run.
class Worker {
public:
    Worker() : multi_(curl_multi_init()), thread_([this] { Run(); }) {}
    ~Worker() {
        // Set before the wake-up, so the loop sees it. The thread must have ended before multi_ is
        // freed, as it uses it to the last.
        closing_ = true;
        Wake();
        thread_.join();
        curl_multi_cleanup(multi_);
    }

    void Start(Shared<WebTransfer> transfer) {
        {
            const std::lock_guard guard(lock_);
            waiting_.push_back(std::move(transfer));
        }
        Wake();
    }
    // May be called from any thread. A wake-up between two polls isn't lost: it makes the next one
    // return at once.
    void Wake() { curl_multi_wakeup(multi_); }

private:
    void Run() {
        while (!closing_) {
            BeginWaiting();
            CancelDropped();
            int count = 0;
            curl_multi_perform(multi_, &count);
            while (const CURLMsg* message = curl_multi_info_read(multi_, &count)) {
                End(message->easy_handle, message->data.result);
            }
            curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
        }
        while (!running_.empty()) End(running_.begin()->first, CURLE_ABORTED_BY_CALLBACK);
    }

    void BeginWaiting() {
        // The lock is held just while the list is swapped out, so Send doesn't wait for transfers
        // being set up.
        for (auto& transfer : TakeWaiting()) {
            CURL* curl = transfer->Begin();
            curl_multi_add_handle(multi_, curl);
            running_[curl] = std::move(transfer);
        }
    }
    std::vector<Shared<WebTransfer>> TakeWaiting() {
        const std::lock_guard guard(lock_);
        return std::exchange(waiting_, {});
    }

    void CancelDropped() {
        for (auto each = running_.begin(); each != running_.end();) {
            // Steps on before End removes the entry from the map, which would invalidate the
            // iterator.
            const auto [curl, transfer] = *each++;
            if (transfer->dropped) End(curl, CURLE_ABORTED_BY_CALLBACK);
        }
    }

    void End(CURL* curl, CURLcode code) {
        // The handle has to leave multi_ before the transfer's End frees it.
        curl_multi_remove_handle(multi_, curl);
        const auto transfer = running_.extract(curl).mapped();
        transfer->End(code);
        MainThread::Post([transfer] { transfer->HandOver(); });
    }

    CURLM* multi_;
    std::mutex lock_;
    std::vector<Shared<WebTransfer>> waiting_;  // under the lock
    std::map<CURL*, Shared<WebTransfer>> running_;
    std::atomic<bool> closing_ = false;
    std::thread thread_;  // the last field, since it uses the others
};

std::unique_ptr<Worker> worker;  // from the first request on

}  // namespace

WebAnswer::~WebAnswer() {
    transfer_->dropped = true;
    if (!done_ && worker) worker->Wake();
}

float WebAnswer::Received() const { return transfer_->received; }

Shared<WebAnswer> Web::Send(WebRequest request) {
    const auto transfer = std::make_shared<WebTransfer>(std::move(request));
    const auto answer = std::make_shared<WebAnswer>(transfer);
    // A weak reference: the answer owns the transfer, and a strong one back would keep both alive,
    // so dropping the answer would cancel nothing.
    transfer->answer = answer;
    if (!worker) worker = std::make_unique<Worker>();
    worker->Start(transfer);
    return answer;
}

void Web::Close() { worker = nullptr; }

}  // namespace engine
