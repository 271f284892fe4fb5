#include "engine/services/SoundServer.h"

#include <pulse/pulseaudio.h>

#include <chrono>
#include <memory>

namespace engine {
namespace {

struct Answer {
    std::string bus;
    bool isComplete = false;
};

void Read(pa_context*, const pa_sink_info* output, int, void* data) {
    Answer& answer = *static_cast<Answer*>(data);
    if (!output) {
        answer.isComplete = true;
    } else if (const char* bus = pa_proplist_gets(output->proplist, PA_PROP_DEVICE_BUS)) {
        answer.bus = bus;
    }
}

}  // namespace

std::string SoundServer::OutputBus() {
    Answer answer;
    const std::unique_ptr<pa_mainloop, decltype(&pa_mainloop_free)> loop(pa_mainloop_new(), pa_mainloop_free);
    const std::unique_ptr<pa_context, decltype(&pa_context_unref)> server(
        pa_context_new(pa_mainloop_get_api(loop.get()), "game"), pa_context_unref);
    if (pa_context_connect(server.get(), nullptr, PA_CONTEXT_NOAUTOSPAWN, nullptr) < 0) return "";

    const auto latest = std::chrono::steady_clock::now() + std::chrono::milliseconds(200);
    bool isAsked = false;
    while (!answer.isComplete && PA_CONTEXT_IS_GOOD(pa_context_get_state(server.get())) &&
           std::chrono::steady_clock::now() < latest) {
        constexpr int microseconds = 10'000;
        if (pa_mainloop_prepare(loop.get(), microseconds) < 0 || pa_mainloop_poll(loop.get()) < 0) break;
        pa_mainloop_dispatch(loop.get());
        if (isAsked || pa_context_get_state(server.get()) != PA_CONTEXT_READY) continue;
        isAsked = true;
        pa_operation_unref(pa_context_get_sink_info_by_name(server.get(), "@DEFAULT_SINK@", Read, &answer));
    }
    pa_context_disconnect(server.get());
    return answer.bus;
}

}  // namespace engine
