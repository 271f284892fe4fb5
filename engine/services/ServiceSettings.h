#pragma once

#include <string>
#include <string_view>

namespace engine {

struct ValueType;
template <class T>
const ValueType& ValueTypeOf();

// The settings of this installation: addresses, ids and keys of the services that the game uses, and how the local
// stand-ins for a phone's services behave. They are lines of two files: the services.txt beside assets/, which all
// players of a release have, and the one in the data folder. A line of the latter replaces only that of the same name:
// who chooses another language there still comes to the release's servers. The engine reads those below, with the
// values that count without such a line; the game can read others.
//
//     # name                       value       remarks
//     application.id               duelody     # replaces the one in EngineOptions
//     application.version          1.0         # replaces the one in EngineOptions
//     application.development      false       # keys and shortcuts for the makers of the game
//     advert.Interstitial          None        # or a test advert: Ask, Earn, Close …, see Adverts.h
//     advert.Rewarded              Watch       # a page of the game's own, which takes some seconds
//     advert.RewardedInterstitial  Watch
//     advert.AppOpen               None
//     advert.Banner                false       # true for a test banner
//     advert.loadTime              0           # seconds that an advert takes to load
//     pack.loadTime                0           # seconds that a pack takes to come
//     pack.mobileData                          # Ask, Accepted or Denied: packs wait for this answer
//     device.id                                # replaces the one made at the first start
//     device.language                          # two letters, such as fr: replaces the system's
//     device.dayPattern                        # such as d/M/yyyy: replaces the system's
//     device.network                           # true or false: replaces what the system says
//     device.bluetooth                         # true or false: whether sound goes to Bluetooth headphones
//     haptics                      true
class ServiceSettings {
public:
    static std::string Text(std::string_view name);  // empty when there is no such line

    // As a number, a bool or a member of an enumeration. A value that is not of this type is logged, and `otherwise`
    // counts. The calling .cpp has to include Describe.h.
    template <class T>
    static T Get(std::string_view name, T otherwise) {
        Read(name, ValueTypeOf<T>(), &otherwise);
        return otherwise;
    }

    // Replaces the file's value until the engine closes. The file stays as it is.
    static void Set(std::string_view name, std::string_view value);

private:
    friend class Engine;
    static void Read(std::string_view name, const ValueType& type, void* value);
    static void Reset();
};

}  // namespace engine
