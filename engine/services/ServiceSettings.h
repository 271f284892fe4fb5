#pragma once

#include <string>
#include <string_view>

namespace engine {

struct ValueType;
template <class T>
const ValueType& ValueTypeOf();

// How this installation is set up: the addresses, ids and keys of the services that the game speaks to, and what the
// local stand-ins for a phone's services do. It is a table in the file services.txt of the data folder. Without the
// file, or a line in it, the engine goes by what stands here; what it does not know is for the game.
//
//     # name                       value       remarks
//     application.id               duelody     # another one than the program was built with
//     application.version          1.0         # the same
//     application.development      false       # keys and shortcuts for those who make the game
//     advert.Interstitial          None        # or a test advert: Ask, Earn, Close or Fail, see Adverts.h
//     advert.Rewarded              None
//     advert.RewardedInterstitial  None
//     advert.AppOpen               None
//     advert.Banner                false       # true for a test banner
//     pack.mobileData                          # Accepted or Denied: asset packs wait for this answer
//     device.id                                # another one than was made at the first start
//     device.language                          # fr: another one than the system's
//     device.network                           # true or false, whatever the system says
//     device.bluetooth             false       # whether the sound goes over Bluetooth
//     haptics                      true
class ServiceSettings {
public:
    static std::string Text(std::string_view name);  // empty when there is no such line

    // The same as a number, true or false, or a member of an enumeration; what is none of that is logged. For .cpp
    // files that include Describe.h.
    template <class T>
    static T Get(std::string_view name, T otherwise) {
        Read(name, ValueTypeOf<T>(), &otherwise);
        return otherwise;
    }

    // As if it stood in the file, until the engine closes.
    static void Set(std::string_view name, std::string_view value);

private:
    friend class Engine;
    static void Read(std::string_view name, const ValueType& type, void* value);
    static void Reset();
};

}  // namespace engine
