#include "core/text/FormatUtil.h"

#include <algorithm>

#include "core/text/StringUtil.h"
#include "engine/animation/Animator.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace game {
namespace {

struct Duration {
    int days, hours, minutes, seconds;

    explicit Duration(int total) {  // a countdown may have passed its end
        total = std::max(total, 0);
        days = total / 86400;
        hours = total / 3600 % 24;
        minutes = total / 60 % 60;
        seconds = total % 60;
    }
};

}  // namespace

std::string FormatUtil::FormatClock(int total) {
    const Duration time(total);
    std::string text;
    if (time.days > 0) text += std::to_string(time.days) + ":";
    if (time.hours > 0) text += std::to_string(time.hours) + ":";
    if (time.minutes > 0) text += Format("{0:00}:", time.minutes);
    return text + Format("{0:00}", time.seconds);
}

std::string FormatUtil::FormatDuration(int total) {
    const Duration time(total);
    std::string text;
    if (time.days > 0) text += std::to_string(time.days) + "d ";
    if (time.hours > 0) text += std::to_string(time.hours) + "h ";
    if (time.minutes > 0) text += std::to_string(time.minutes) + "m ";
    return text + std::to_string(time.seconds) + "sec";
}

std::string FormatUtil::FormatThousands(double number) { return StringUtil::FormatGroupedNumber(number); }

bool FormatUtil::HasAnimatorParameter(std::string_view name, const Animator* animator) {
    return animator && animator->controller && animator->controller->FindParameter(name) >= 0;
}

bool FormatUtil::ContainsIgnoreCase(std::span<const std::string> texts, std::string_view text) {
    return std::ranges::any_of(texts, [lower = LowerCase(text)](const auto& each) { return LowerCase(each) == lower; });
}

}  // namespace game
