#pragma once

#include <optional>

#include "engine/interface/Text.h"
#include "engine/services/Adverts.h"

namespace engine {

// Fills the screen in place of a real advert, until something on it says how that ends. Makers choose it on
// assets/ui/TestAdvert.xml. Players watch assets/ui/Intermission.xml, whose animation earns the reward at its end.
class AdvertPage : public Component {
public:
    Ref<Text> about;       // the kind and id of the advert, for makers
    Ref<Object> earnPart;  // shown when there is a reward to choose
    std::optional<AdvertEnding> ending;

    void Earn() { ending = AdvertEnding::Earn; }
    void Close() { ending = AdvertEnding::Close; }
};

}  // namespace engine
