/*
 * Carries one request through libcurl. Begin configures the handle, static callbacks then collect
 * the body, report progress and judge redirects, and End turns the outcome into a result. This is
 * kept in the transfer's own fields until HandOver moves it to the answer on the main thread, so
 * the transfer thread never writes to the answer.
 */
#include "engine/web/WebTransfer.h"

#include <strings.h>

#include "engine/base/Format.h"

namespace engine {

CURL* WebTransfer::Begin() {
    CURL* curl = curl_easy_init();
    curl_.reset(curl);
    curl_easy_setopt(curl, CURLOPT_URL, request_.url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    // An encrypted request is never redirected to an address without encryption, which would give its headers away.
    const bool isEncrypted = strncasecmp(request_.url.c_str(), "https:", 6) == 0;
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, isEncrypted ? "https" : "http,https");
    curl_easy_setopt(curl, CURLOPT_PREREQFUNCTION, MayTell);
    curl_easy_setopt(curl, CURLOPT_PREREQDATA, this);

    // Connecting gets the same patience as a slow transfer. With maxSilence 0 the check for
    // slowness is off, and connecting falls back to libcurl's default limit.
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, static_cast<long>(request_.maxSilence));
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, static_cast<long>(request_.maxSilence));
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1000L);
    curl_easy_setopt(curl, CURLOPT_TIMEOUT, static_cast<long>(request_.maxTime));
    // Keeps libcurl from using signals for timeouts, which doesn't go well with several threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // doesn't wait for a silent name server when cancelled

    if (request_.method == WebMethod::Post || !request_.body.empty()) {
        // With the size given, zero bytes in the body don't end it. libcurl doesn't copy the data,
        // so request_ must stay unchanged until the end.
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.body.size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request_.body.data());
        // Setting a body turns the request into a POST; this restores the method's name while
        // keeping the body.
        if (request_.method == WebMethod::Get) curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, "GET");
    }
    SetHeaders();

    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");  // any compression that libcurl knows
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
    // Watch is called only when progress isn't switched off, as it is by default.
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, Watch);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
    return curl;
}

void WebTransfer::SetHeaders() {
    const WebFields& headers = request_.headers;
    curl_slist* lines = nullptr;
    for (auto header = headers.begin(); header != headers.end(); ++header) {
        const auto& [name, value] = *header;
        const auto replaces = [&](const auto& later) { return strcasecmp(later.first.c_str(), name.c_str()) == 0; };
        // Names are compared without regard to case: of "Accept: a" and a later "accept: b" only
        // the second is sent.
        if (std::any_of(header + 1, headers.end(), replaces)) continue;
        // "Name;" is how libcurl is told to send a header without a value. "Name:" would instead
        // remove the header.
        lines = curl_slist_append(lines, (value.empty() ? name + ";" : name + ": " + value).c_str());
    }
    // libcurl doesn't copy the list, so it is kept here for the length of the transfer.
    headers_.reset(lines);
    curl_easy_setopt(curl_.get(), CURLOPT_HTTPHEADER, lines);
}

// Asked whenever a server is about to be told something, also after a redirect.
int WebTransfer::MayTell(void* self, char*, char*, int, int) {
    auto& transfer = *static_cast<WebTransfer*>(self);
    const WebRequest& request = transfer.request_;
    long redirects = 0;
    curl_easy_getinfo(transfer.curl_.get(), CURLINFO_REDIRECT_COUNT, &redirects);
    // The first server is the one the caller chose, and without headers or a body there is nothing
    // to withhold from another.
    if (redirects == 0 || (request.headers.empty() && request.body.empty())) return CURL_PREREQFUNC_OK;
    const char* address = nullptr;
    curl_easy_getinfo(transfer.curl_.get(), CURLINFO_EFFECTIVE_URL, &address);
    const auto asked = Uri::Parse(request.url), now = Uri::Parse(address);
    // Schemes aren't compared and usual ports are left out, so going from http to https on one
    // host passes, while "host" to "host:8080" doesn't. An address that can't be parsed is
    // refused.
    if (asked && now && asked->host == now->host) return CURL_PREREQFUNC_OK;
    transfer.error_ = "The server leads to another one";
    return CURL_PREREQFUNC_ABORT;
}

std::size_t WebTransfer::Receive(char* data, std::size_t, std::size_t size, void* self) {
    auto& transfer = *static_cast<WebTransfer*>(self);
    // Counts bytes after unpacking. With a limit of 100 and 90 held, 10 more fit and 11 don't.
    // Returning less than size makes libcurl abort the transfer.
    if (transfer.body_.size() + size > transfer.request_.maxSize) {
        transfer.error_ = Format("The answer has more than {0} bytes", transfer.request_.maxSize);
        return 0;
    }
    transfer.body_.append(data, size);
    return size;
}

// Any result but 0 would abort the transfer.
int WebTransfer::Watch(void* self, curl_off_t toReceive, curl_off_t received, curl_off_t, curl_off_t) {
    static_cast<WebTransfer*>(self)->received =
        toReceive > 0 ? static_cast<float>(received) / static_cast<float>(toReceive) : 0;
    return 0;
}

void WebTransfer::End(CURLcode code) {
    // Has to be read before the handle is freed in the next step.
    curl_easy_getinfo(curl_.get(), CURLINFO_RESPONSE_CODE, &status_);
    curl_.reset();
    if (code != CURLE_OK) {
        // A failed transfer outranks the status: a 404 whose body breaks off is a ConnectionError,
        // still with status 404.
        result_ = code == CURLE_BAD_CONTENT_ENCODING ? WebResult::DataError : WebResult::ConnectionError;
        // A callback may have left a more precise reason, which is kept.
        if (error_.empty()) error_ = curl_easy_strerror(code);
        body_.clear();
    } else if (status_ >= 400) {
        // The body is kept here, so the caller can read what the server says about the error.
        result_ = WebResult::ProtocolError;
        error_ = Format("The server answered with status {0}", status_);
    } else {
        result_ = WebResult::Success;
        // Also when the size was unknown and Watch had left it at 0.
        received = 1;
    }
}

void WebTransfer::HandOver() {
    const auto waiting = answer.lock();
    // The answer was dropped before this ran on the main thread, so nobody needs the result.
    if (!waiting) return;
    waiting->result = result_;
    waiting->status = static_cast<int>(status_);
    waiting->body = std::move(body_);
    waiting->error = std::move(error_);
    waiting->done_ = true;
}

}  // namespace engine
