#include "battle/stage/IntroData.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(IntroData,
         BASE(Component) FIELDS(readySprite, setSprite, goSprite, intro3Clip, intro2Clip, intro1Clip, introGoClip))

}  // namespace game
