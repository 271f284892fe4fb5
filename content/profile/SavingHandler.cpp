#include "content/profile/SavingHandler.h"

#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"

namespace game {

void SavingHandler::OnCreate() { LoadData(); }

void SavingHandler::LoadData() { bestScore = Preferences::GetInt("bestScore"); }
void SavingHandler::SaveData() { Preferences::SetInt("bestScore", bestScore); }

DESCRIBE(SavingHandler, BASE(Component) FIELDS(bestScore) HANDLERS(LoadData, SaveData))

}  // namespace game
