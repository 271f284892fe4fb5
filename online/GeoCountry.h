#pragma once

#include <functional>
#include <string>

#include "core/Game.h"
#include "engine/time/Routine.h"

namespace game {

// Where the player is, as a public service guesses from the network: the line "geolocation.address" of services.txt,
// such as http://example.org.
class GeoCountry {
public:
    // Start it on a component of your own. It calls back once: whether the service knows, and a country code such as
    // "VN", which may be empty all the same. It ends without a call while ApplicationClient::SendsMessages is false.
    static Routine GetCurrentGeoCountry(std::function<void(bool isKnown, const std::string& countryCode)> callback);
};

}  // namespace game
