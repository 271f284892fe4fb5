#include "ui/DownloadButtonUI.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(DownloadButtonUI, BASE(Component) FIELDS(iconLoading))

}  // namespace game
