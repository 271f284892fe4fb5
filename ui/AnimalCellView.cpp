#include "ui/AnimalCellView.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(AnimalCellView, BASE(CellView) FIELDS(animalNameText))

}  // namespace game
