#pragma once

#include "core/Game.h"
#include "engine/interface/ScrollList.h"
#include "engine/interface/Text.h"
#include "engine/objects/Asset.h"

namespace game {

// A row that shows nothing but a name.
class AnimalCellView : public CellView {
public:
    Ref<Text> animalNameText;

    void SetData(const Asset& data) { animalNameText->text = data.name; }
};

}  // namespace game
