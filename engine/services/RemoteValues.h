#pragma once

#include <string>
#include <string_view>

#include "engine/services/Later.h"
#include "engine/web/Uri.h"

namespace engine {

enum class ValueOrigin { Default, Cached, Remote };

// What the makers of the game can change without a new release. Here the values stand in remote.json in the data
// folder, {"MAXHEL": 30, "banner": {"list": []}}; a change of the file holds at once.
class RemoteValues {
public:
    static bool IsReady();  // as long as there is such a file

    // A text as it is, and anything else as JSON; `otherwise` when there is no value of that name.
    static std::string Get(std::string_view name, std::string_view otherwise = {});

    // Asks for the values of one environment, chosen by the attributes, and tells where those that hold now come from.
    // The file has the same for all.
    static Shared<Later<ValueOrigin>> Fetch(const std::string& environment, const WebFields& attributes);

private:
    friend class Engine;
    static void Reset();
};

}  // namespace engine
