#pragma once

#include <optional>
#include <string_view>

#include "engine/services/Adverts.h"

namespace engine {

enum class ProgressionStatus { Start, Complete, Fail };
enum class ResourceFlow { Source, Sink };

// Records what players do, for the makers of the game. Nothing is sent: each event becomes a line of analytics.txt in
// the data folder, which begins with the time. A file of 1 MB is renamed to analytics.old.txt, and a new one begins.
class Analytics {
public:
    static void Design(std::string_view id, std::optional<float> value = {});  // "FreePlay:PlaySong:overture"
    static void Progression(ProgressionStatus status, std::string_view part, std::optional<int> score = {});
    static void Resource(ResourceFlow flow, std::string_view currency, float amount, std::string_view itemType,
                         std::string_view itemId);
    static void AdvertShown(AdvertKind kind, std::string_view network, std::string_view unitId);
};

}  // namespace engine
