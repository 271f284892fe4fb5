#pragma once

#include "core/Singleton.h"

namespace game {

// Keeps a best score that belongs to no song.
class SavingHandler : public Singleton<SavingHandler> {
public:
    int bestScore = 0;

    void LoadData();
    void SaveData();

protected:
    void OnCreate() override;
};

}  // namespace game
