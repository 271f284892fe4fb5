#pragma once

#include <vector>

#include "battle/GameController.h"
#include "engine/interface/Text.h"
#include "modes/food/Disk.h"

namespace game {

// A meal of songs. The player opens one of the dishes on the table, and sings against what sits on it. What is left of
// the opponent then can be eaten, which is all that gives health; and so on, until the player has none, or enough.
class FoodGameController : public GameController {
public:
    // --- Set by the scene
    std::vector<Ref<Disk>> disks;
    Ref<Object> servingPlace;       // where a dish is sung
    Ref<Character> defaultPlayer;   // sits at the table
    Ref<Animator> cook;             // is shocked by a miss, and glad about who eats
    Ref<SpriteRenderer> eatenFood;  // in videoPlayerEat
    std::vector<Shared<Food>> listFoodDefault;
    Ref<Object> videoPlayerEnter, videoPlayerEat, videoPlayerEndGame;
    Ref<Object> enoughButton;
    Ref<Text> pausedSong;  // on the pause screen
    Ref<Object> hand;      // shows a new player what to tap
    Shared<Template> boxSquarePrefabDefault, boxSquareLongPrefabDefault;

    Ref<Disk> currentDisk;  // that is open, until its song is over

    void EndMeal();  // the player has had enough

    void initGame(Shared<Song> song) override;
    void PauseGame() override;
    void ResumeGame() override;
    void Revival(bool half) override;
    float GetRevivalHealth(bool half) const override;
    bool IsUnDying() const override { return false; }
    bool HealsByLongNotes() const override { return false; }
    void HandleTouchSuccessNote(BoxBase& note) override {}
    void GoToResultScreen(PlayResult result) override;

protected:
    void OnFrame() override;

    Routine LoadMapRoutine(Shared<Song> song) override;
    void OnMapReady(MapData& stage) override;
    Routine LoadPlayerCharacterRoutine(Ref<MapData> songStage) override;
    Routine ApplyCustomOpponent(Ref<MapData> songStage) override;
    void ApplyDifficultyConfig(DifficultMode difficulty) override;
    void OnLevelLoaded() override;
    void GoToWinResult() override;  // of one song
    void ShowGameOver() override;
    void PushFinishedActivity() override {}
    void PushLostActivity() override {}

private:
    void LetChoose();
    void ShowWhatToTap() const;
    void AssignDish(Disk& dish);
    Shared<Song> PickSong();
    void OnDiskClicked(Disk& dish);
    void OpenDish(Disk& dish);
    void ClearTableFor(Disk& dish);
    void ClearAway();
    Shared<Food> GetFood(const MapData& stage) const;
    Routine EatFood(Ref<Disk> dish);

    bool canChoose_ = false;
    std::vector<Shared<Song>> songPool;  // that no dish has had yet
    int dishCounter = 0;
    float health_ = 0;  // while a song is loaded
};

}  // namespace game
