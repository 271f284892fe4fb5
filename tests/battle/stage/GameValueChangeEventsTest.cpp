#include "battle/stage/GameValueChangeEvents.h"

#include <limits>

#include "engine/objects/Object.h"
#include "tests/Game.h"

using namespace game;

namespace {

template <class Handler>
std::string Fired(const std::vector<std::pair<float, float>>& ranges, const std::vector<float>& values) {
    auto& handler = Object::Create("Handler").Add<Handler>();
    std::string fired;
    handler.listEvents.resize(ranges.size());  // before listeners are added: they would not move with an event
    for (std::size_t i = 0; i < ranges.size(); ++i) {
        std::tie(handler.listEvents[i].min, handler.listEvents[i].max) = ranges[i];
        handler.listEvents[i].trigger.Add(handler, [&fired, i] { fired += std::to_string(i + 1); });
    }
    for (const float value : values) {
        fired += '|';
        handler.OnGameValueChange(value);
    }
    return fired;
}

TEST(GameValueChangeEvents, FireWhenTheValueComesIntoAnotherRange) {
    Game world;
    const float nan = std::numeric_limits<float>::quiet_NaN();
    const struct {
        std::vector<std::pair<float, float>> ranges;
        std::vector<float> values;
        std::string fired;
    } cases[] = {
        {{{0, 0.5f}, {0.5f, 1}}, {0.4f, 0.6f, 0.7f, 0.4f, 1}, "||2||1|"},
        {{{0, 0.3f}, {0.5f, 1}}, {0.6f, 0.4f, 0.6f}, "|2||2"},
        {{{0.1f, 0.5f}, {0.3f, 1}}, {0.4f, 0.5f}, "|1|2"},
        {{{0.5f, 1}, {0.5f, 1}}, {0.6f, nan, 0.6f}, "|1||1"},
    };
    for (const auto& [ranges, values, fired] : cases) {
        EXPECT_EQ(Fired<GameAccuracyHandler>(ranges, values), fired);
    }
    EXPECT_EQ(Fired<GameValueChangeEventHandler>({{0, 0.5f}}, {0.1f, 0.1f, 0.5f}), "|1|1|");
}

}  // namespace
