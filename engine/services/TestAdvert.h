#pragma once

#include "engine/interface/Text.h"
#include "engine/services/Adverts.h"

namespace engine {

// Stands on the screen where a phone has an advert: assets/ui/TestAdvert.xml.
class TestAdvert : public Component {
public:
    Ref<Text> about;       // says what it stands for
    Ref<Object> earnPart;  // seen where there is a reward
    AdvertEnding ending = AdvertEnding::Ask;

    void Earn() { ending = AdvertEnding::Earn; }
    void Close() { ending = AdvertEnding::Close; }
};

}  // namespace engine
