/*
 * Either replays a list of colours in step with a video or, in development and with an empty list,
 * records one from it. Recording adds a colour from the picture callback while a routine waits for
 * the end of the video and then logs the lists. Replay follows the position of the video, not a
 * clock of its own, so it keeps up with pauses and jumps.
 */
#include "battle/effects/ColorFromVideo.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"

namespace game {
namespace {

Color AverageColor(const Pixels& picture) {
    std::array<double, 3> sums{};
    for (std::size_t i = 0; i + 3 < picture.rgba.size(); i += 4) {
        for (std::size_t channel = 0; channel < 3; ++channel) sums[channel] += picture.rgba[i + channel];
    }
    // At least 1, so that an empty picture gives black instead of a division by zero.
    const double count = std::max(static_cast<double>(picture.rgba.size()) / 4, 1.0);
    // Rounded down to a whole step: a sum of 301 over 2 pixels gives 150 of 255.
    const auto average = [&](double sum) { return static_cast<float>(std::floor(sum / count)) / 255; };
    return {average(sums[0]), average(sums[1]), average(sums[2]), 1};
}

}  // namespace

void ColorFromVideo::OnStart() {
    if (!Colors.empty()) {
        StartRoutine(Replay());
    } else if (Application::IsInDevelopment()) {
        videoPlayer->onNewPicture.Add(*this, &ColorFromVideo::RecordPicture);
        StartRoutine(Record());
    }
}

// --- For makers

Routine ColorFromVideo::Record() {
    co_yield Until([this] { return videoPlayer->IsPlaying(); });
    // Remembers the position between checks: 9.9 followed by 0.1 means that the video has begun
    // again.
    co_yield Until([this, last = 0.0]() mutable {
        const double earlier = std::exchange(last, videoPlayer->Position());
        return last < earlier || !videoPlayer->IsPlaying();  // a loop begins again
    });
    // Stops recording first, so the lists stay as they are while they are written out.
    videoPlayer->onNewPicture.RemoveAllOf(*this);
    std::string colors, times;
    for (std::size_t i = 0; i < Colors.size(); ++i) {
        const char* comma = i == 0 ? "" : ", ";
        colors += Format("{0}#{1}", comma, Colors[i].Hex());
        times += Format("{0}{1}", comma, std::round(ColorTimes[i] * 100) / 100);
    }
    Log::Info("Colors=\"{0}\" ColorTimes=\"{1}\"", colors, times);
}

void ColorFromVideo::RecordPicture(const Pixels& picture) {
    const Color color = AverageColor(picture);
    const auto isNear = [this](float one, float other) {
        return std::lround(std::abs(one - other) * 255) <= deltaColorChange;
    };
    // Compares with the last recorded colour, not the last picture, so a slow fade is recorded
    // once it adds up. With a limit of 5, a difference of 5 is still near and 6 is not.
    if (isNear(color.r, lastColor.r) && isNear(color.g, lastColor.g) && isNear(color.b, lastColor.b)) return;
    lastColor = color;
    Colors.push_back(color);
    ColorTimes.push_back(videoPlayer->Position());
    if (targetSpriteRenderer) targetSpriteRenderer->color = color;
}

// --- In the game

// One colour a frame at most. A loop begins anew, and a video that has gone back goes on from there.
Routine ColorFromVideo::Replay() {
    const auto count = std::min(Colors.size(), ColorTimes.size());
    if (count == 0) co_return;
    // These iterators last as long as the routine, so ColorTimes must not change meanwhile. Its
    // times must ascend for the search below.
    const auto begin = ColorTimes.begin(), end = begin + static_cast<std::ptrdiff_t>(count);
    for (auto next = begin; videoPlayer->loop || videoPlayer->Position() < end[-1]; co_yield NextFrame()) {
        const double time = videoPlayer->Position();
        // With times 1, 2, 3 and the colour of 2 shown, going back to 1.5 finds the entry of 1 and
        // shows it again. Before the first time, it starts at the beginning.
        if (next != begin && time < next[-1]) next = std::max(begin, std::upper_bound(begin, end, time) - 1);
        // Not due yet. Continuing still waits for the next frame, as that is the step of the loop.
        if (next == end || time <= *next) continue;
        if (targetSpriteRenderer) targetSpriteRenderer->color = Colors[static_cast<std::size_t>(next - begin)];
        ++next;
    }
}

DESCRIBE(ColorFromVideo,
         BASE(Component) FIELDS(videoPlayer, targetSpriteRenderer, Colors, ColorTimes, deltaColorChange))

}  // namespace game
