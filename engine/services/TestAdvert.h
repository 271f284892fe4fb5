#pragma once

#include "engine/interface/Text.h"
#include "engine/services/Adverts.h"

namespace engine {

// Takes the place of a real advert: assets/ui/TestAdvert.xml.
class TestAdvert : public Component {
public:
    Ref<Text> about;       // the kind and id of the advert
    Ref<Object> earnPart;  // shown when there is a reward to earn
    AdvertEnding ending = AdvertEnding::Ask;

    void Earn() { ending = AdvertEnding::Earn; }
    void Close() { ending = AdvertEnding::Close; }
};

}  // namespace engine
