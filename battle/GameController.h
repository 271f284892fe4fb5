#pragma once

#include <span>
#include <string>
#include <vector>

#include "battle/BattleCamera.h"
#include "battle/Health.h"
#include "battle/Touches.h"
#include "battle/effects/HitEffects.h"
#include "battle/hud/HealthBar.h"
#include "battle/music/MusicController.h"
#include "battle/notes/NoteStream.h"
#include "battle/stage/MapData.h"
#include "battle/stage/StageFreeze.h"
#include "battle/stage/StageShow.h"
#include "common/SceneController.h"
#include "content/UpperRooms.h"
#include "content/cosmetics/NoteThemes.h"
#include "meta/DataTransaction.h"
#include "meta/SongPlayRecord.h"

namespace game {

class GameUI;
class TapAreaController;
class TextScoreBonusEffect;

enum class GameState {
    PREPARING = 0,  // the stage comes up, or the count-in runs
    PLAYING = 1,    // notes move, with the music or shortly before it
    PAUSE = 2,
    GAME_OVER = 3,      // lost, perhaps to be revived
    PRE_GAME_OVER = 4,  // over: the song has ended, or the player leaves it
    PAUSE_TUTORIAL = 5  // stands still, but notes can be touched
};

// Runs the play of a song, from the loading of its stage to its result. Each way to play has a controller derived from
// this one, which replaces some of the virtual steps; a scene that begins like assets/scenes/Game.xml; and a row in
// content/ModeTraits.cpp, which tells where it leads and what it pays.
//
// A play begins when its intro is over and its music is loaded, whichever comes last (startGame). From then on
// everything follows the music: notes stand below one container, which moves them all, and each of them crosses the
// line at its time in the chart, or later by GetNoteTimeOffset. What the rules decide stands beside this class, without
// any scene: NoteTiming, SpawnRules and PlayScoring.
//
// What is alike in all modes has classes of its own: StageLoading, StageShow and StageFreeze, NoteStream, Touches,
// Health and HitEffects. The bodies of the steps are in GameController*.cpp: Flow, Loading, Notes, Touch, Score,
// TapArea and Ending. Bindings has what scene files can name.
class GameController : public SceneController, public IRunningGame {
public:
    static inline Ref<GameController> THIS;  // there while a song is played

    static constexpr float DEFAULT_BOX_SIZE_OF_NOTE_SINGLE = 2.8f;  // a note of this length is a long one
    static inline int SCORE_TOUCHED_PERFECT = 3, SCORE_TOUCHED_GOOD = 2, SCORE_TOUCHED_COOL = 1;

    // --- Set by the scene
    Ref<Object> background;                      // the stage comes below it; it moves in place of the camera
    Ref<Object> boxsContainer;                   // of all notes
    std::vector<Ref<Object>> defaulBoxPos;       // where notes appear, by lane
    Ref<Object> topTransform, bottom1Transform;  // the edges of the screen
    Ref<BattleCamera> mainCamera;
    Shared<Template> boxSquarePrefab, boxSquareLongPrefab;  // notes; those of the stage or the player replace them
    Shared<Template> touchEffectPrefab;
    Ref<Object> gDefaultTapArea;  // a template, for stages without their own
    Ref<TextScoreBonusEffect> defaultTextScoreBonusEffect;
    Vector3 scoreTextOffset;  // of the words that judge a hit, from where the stage has them
    Ref<MusicController> musicController;
    Ref<GameUI> gameUI;
    Ref<HealthBar> healthBar;
    Ref<Object> timeBar;
    bool isNoteDownToUp = false;          // notes travel upwards
    bool isTwoBopsterMode = false;        // two people play
    bool isOpNoteSameWithPlayer = false;  // the opponent's notes have the player's colours
    // That the HUD needs, measured from the middle of a row of targets.
    float roomAboveTargets = 1.85f, roomBelowTargets = 1.75f;

    // --- The play
    GameState gameState = GameState::PREPARING;
    Ref<MapData> mapData;
    std::string songID;
    bool isDataSwap = false;      // the chart has the sides exchanged
    bool IsChartSwapped() const;  // the player has the notes of its other side: by that, or by choice
    bool isUseCustomMap = false;  // on a stage that the player has chosen
    bool isNewOpponent = false;   // not that of the stage: the player has chosen
    bool isPlaying() const override { return gameState == GameState::PLAYING; }
    bool isPreparing() const { return gameState == GameState::PREPARING; }
    bool HasEnded() const { return gameState == GameState::GAME_OVER || gameState == GameState::PRE_GAME_OVER; }
    bool IsLesson() const;  // the song that waits for a new player, and can't be lost
    const Shared<SongPlayRecord>& MatchRecorder() const { return matchRecorder; }
    void SetMatchRecorder(Shared<SongPlayRecord> record) { matchRecorder = std::move(record); }
    Event<Ref<BoxBase>> onTouchBox;           // each hit, the opponent's, too
    Event<Ref<BoxBase>> onMissOrWrongTapBox;  // with none

    virtual void initGame(Shared<Song> song);
    // Counts in, if intro and music are ready. 0 goes on with the notes that are there, 1 lets new ones come, and 2
    // does so before the music is loaded.
    void startGame(int mode);
    virtual void PauseGame();   // what moves on the stage stands still, too, until the music goes on
    virtual void ResumeGame();  // counts in again
    void PauseTutorial();
    void ResumeTutorial();
    void SkipAnimation() { stageShow.Skip(); }  // of the intro or the ending, all that may be skipped
    void SkipAnimationOld() { stageShow.SkipAll(); }

    // --- Score and health
    int score = 0, combo = 0;
    int perfectCount = 0, goodCount = 0, coolCount = 0, badCount = 0, missCount = 0;
    int countedPassedBoxCount = 0;  // notes of the player that have left the screen
    Health health{*this};
    HitEffects hitEffects{*this};

    virtual float GetAccuracy() const;  // percent, with two decimals; 100 before the first note
    float GetPerfectPercent() const;    // of the notes that have passed
    int GetTopPercent() const;          // 1 is the best, 99 the worst
    virtual BonusTextState GetTouchAccuracy(const BoxBase& note) const;
    void PlayBoxTouchedEffectTextByState(BonusTextState state);  // counts a hit and shows it
    int GetScoreTouchedBonus(BonusTextState state) const;
    void AddScore(int points);
    virtual void updateScore(int value);
    void OnUpdateAccuracy();         // tells the stage
    void OnUpdateHealthBar();        // tells the stage
    virtual bool IsUnDying() const;  // for a moment after a revival

    // --- Notes and their way. All lengths are in units of the world, all times in seconds.
    NoteStream notes{*this};
    float baseSpeed = 0, boxSpeed = 0;  // units a second: the usual one, and that of now
    float distanceMoving = 0;           // from where they appear to the line
    float timeMoving = 1;               // that they need for it
    float scrollTime = 0;               // of the music, where notes appear now; the container has moved for as long
    float preRollRemaining = 0;         // until the music starts
    float noteTimeDelay = 0;            // milliseconds, for the player's ears
    float gameSpeed = 1;

    void resetSpeed();
    void ChangeSpeed(float speed);
    void AddScrollSpeed(float delta, float seconds);
    void ChangeScrollSpeed(float factor, float seconds);  // of the start speed
    virtual float GetStartSpeed() const;
    float GetSpeedRate() const { return boxSpeed / baseSpeed; }
    float GetJudgeUnit() const;  // judging grows with the speed, up to a limit
    void LoadNoteTimeDelayConfig();
    virtual float GetNoteTimeOffset() const;
    virtual void SkipTime(float seconds);
    void SeekToTime(float time);
    void SetSlowMotionInTime(int seconds);
    void StartSlowMotion();
    void FinishSlowMotion();
    void ResetTimeScale();

    // --- What notes ask of the play
    virtual Object* GetPerfectArea(bool isNoteDownToUp) const;  // the line, which all is measured from
    virtual Object* GetBoxsContainer(bool isNoteDownToUp) const;
    virtual const std::vector<Ref<Object>>& GetDefaultBoxPos(bool isNoteDownToUp, int side) const;  // 0 the player's
    virtual bool IsOpNoteSameWithPlayer() const { return isOpNoteSameWithPlayer; }
    virtual bool HealsByLongNotes() const { return true; }
    bool isTriggerPerfect(BoxBase& note);  // on or behind the line; the first time, all follows from that
    virtual void OnBoxTriggerPrefectLine(BoxBase& note);
    virtual const Object& GetBottom(bool isNoteDownToUp) const;  // the edge at which notes leave the screen
    bool HasRest(float seconds) const;  // no note of the player is on the screen for so long: a stage may cover it
    void countBoxPass(bool isCounted) { countedPassedBoxCount += isCounted; }
    // Each hit runs these, in this order, the opponent's, too: isOpponent tells whose it is. Only those of a single
    // player are judged.
    virtual void TruePressButton(bool isOpponent);                   // the song is heard with its voices
    virtual void HandleTouchSuccessNote(BoxBase& note);              // the health changes
    virtual BonusTextState PlayBoxTouchedEffectText(BoxBase& note);  // judges it, counts it and shows it
    virtual void OnTouchedBox(BoxBase& note);                        // a short note has brought its points by now,
    virtual void HandleHoldEnd(BoxBase& note) {}                     // and a long one by then

    virtual void MissNote(int lane, int damage, const std::string& tag);
    virtual void MissPressButton(int lane, bool isSecondRow);  // a tap where no note is due
    virtual void HandleMissNote(BoxBase& note) {}              // in place of MissNote, where two people play

    // --- Fingers, every frame (Touch). A tap hits the first of the notes that FindTouchCandidates gives for it, in
    // TouchNoteOnLine; from there on, BoxBase::touchedBox tells what follows. Then comes HandleEmptyTap, for one beside
    // the notes. Of a point, only x counts: a finger plays its lane at any height.
    Touches touches{*this};
    virtual void HandleTouch();
    // The notes below a finger, the one to be hit first. Valid until the next call.
    virtual std::span<BoxBase* const> FindTouchCandidates(int finger, Vector2 point, bool longOnly,
                                                          bool includeTouched);
    virtual bool IsPointOnBox(Vector2 point, const BoxBase& note, bool includeTouched) const;
    virtual bool IsPointNearBox(Vector2 point, const BoxBase& note, bool includeTouched) const;
    virtual bool IsPressLine(float x, float y) const { return y <= 0; }
    virtual int GetLanePress(float x, int side = 0) const;  // -1 for none
    virtual void TouchNoteOnLine(BoxBase& note, int finger, Vector2 point);
    virtual void HandleEmptyTap(Vector2 point, std::span<const Ref<BoxBase>> touched);  // by all fingers in this frame

    // --- Tap areas: rows of four targets. Those of a second row are for notes that travel upwards.
    Ref<Object> tTapArea, tTapArea2;
    Ref<TapAreaController> tapAreaController, tapAreaController2;
    std::vector<Ref<ImageAnimate>> listTouchEffect, listNoteTargetEffect;  // lanes of rows without a controller
    float tapAreaPositionY = 0, tapArea2PositionY = 0;
    float screenScale = 1;  // how much more of the world's height is seen than the scene is made for
    // Where a row of that height stands on this screen: never behind the HUD, which keeps clear of cameras and banners.
    float HeightOnScreen(float y) const;
    virtual float GetTapHeight() const { return tTapArea->WorldPosition().y; }  // where the player's fingers are
    virtual void UpdateTapAreaPosition(float seconds);
    virtual float CalculateTapAreaPositionY() const;
    virtual void LoadTapAreaPositionConfig();
    bool IsHasNoteDownToUp() const { return isNoteDownToUp || isTwoBopsterMode; }
    virtual bool HasSecondTapArea() const { return isNoteDownToUp || isTwoBopsterMode; }
    virtual void ChangeTapArea(Object* tapArea);  // in the middle of a play, to a copy of this one
    virtual void SetTapAreaTransparent();
    virtual const std::vector<Ref<ImageAnimate>>& GetListTouchEffect() const { return listTouchEffect; }
    // Whether a row of targets shows the touches that are meant for the first or the second one.
    virtual bool ShowsTouches(bool isSecondRow, bool isForSecondRow) const { return !isSecondRow || isForSecondRow; }
    virtual void PlayTouchAnim(int lane, bool isSecondRow);
    virtual void PlayTouchAnimMiss(int lane, bool isSecondRow);
    virtual void StartLoopTouchAnim(int lane, bool isSecondRow);
    virtual void StopLoopTouchAnime(int lane, bool isSecondRow);
    virtual bool GetTouchEffectDirection(const BoxBase& note) const { return false; }  // true: its splash is turned

    // --- The stage. What events of a chart do with it stands in battle/events: DataEventHandler knows when they are
    // due, EventHandler finds what the stage has for them, and ObeyChart does it.

    // The song goes on at `next`: who sings there, and how its hits look, comes into mapData. The player's choices
    // stay.
    void TakeOver(MapData& next);

    // --- The end, and the ways out
    void EndSong();
    virtual void PreGameOver();  // the health has run out
    void CheckAndShowRevivalPopup();
    virtual void Revival(bool half);  // with half of the health
    virtual float GetRevivalHealth(bool half) const;
    virtual void gameOver();  // for good
    virtual void GoToResultScreen(PlayResult result);
    virtual int GetCoinBonus(PlayResult result) const;

    virtual void NextLevel();
    void PreviousLevel();
    void ReplayLevel();
    void replay();
    void GoToHome();
    void ReloadScene() override;
    void OnBtnNextClick();
    void OnBtnClearWeekClick();
    void DebugNextGame(int songIndex);  // in the list of the mode; home without such a song

    // --- Without a caller yet: gameSpeed is always 1, and no score has these bonuses
    bool changeGameSpeed(float speed);  // of everything, the music included
    int GetScoreBonusByGameSpeed() const;
    int GetScoreBonusBySpeed() const;  // of the notes
    static void DebugSkipTimeStatic(float seconds);
    void ToggleTestGroupNoteStatus() {}

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroy() override;

    // --- Start, in this order (Flow, Loading, TapArea)
    void BeginSong(const Song& song);
    virtual Shared<SongPlayRecord> CreateMatchRecord(const Song& song, DifficultMode difficulty) const;
    void LoadConfig();
    virtual Routine LoadMapRoutine(Shared<Song> song);
    virtual void OnMapReady(MapData& stage) {}  // of the song; the player may yet have chosen another one to be shown
    virtual void StartIntroAnimations();
    void ClearMapAnimations();  // the stage shows nothing before and after the song
    void OnStartAnimationsDone();
    virtual Routine LoadPlayerCharacterRoutine(Ref<MapData> songStage);  // none unless the player has chosen another
    virtual Routine ApplyCustomOpponent(Ref<MapData> songStage);
    virtual void ApplyCharacterSwap(const Song& song);
    virtual void SetUpTapAreas(const NoteThemeData* theme);  // without one, those of the stage
    virtual void OnTapAreaChanged() {}                       // also after ChangeTapArea
    virtual Routine LoadCustomHealthBarRoutine(Ref<MapData> stage);
    virtual Routine ApplyCustomComboText(Ref<MapData> stage);
    virtual void ApplyCustomTimeBar();
    void FitScreen();  // also when a phone is unfolded, or a window changes its shape
    virtual void OnScreenSizeChanged(float oldSize, float newSize);  // of the camera
    virtual void ResetPools(bool isHard);
    virtual void FillNotePools();
    virtual void ApplyDifficultyConfig(DifficultMode difficulty);
    virtual void FitStage(MapData& stage) {}  // into its part of the screen; also one that comes in the song
    virtual void OnLevelLoaded() {}
    Routine CountdownToMusic(float seconds, bool isPause);  // isPause: the play goes on after one
    virtual void OnMusicStarted();

    // --- Notes, every frame (Notes). Where they are follows from the music and boxSpeed alone. After a change of
    // those, of timeMoving or of preRollRemaining, RepositionNotes puts all notes in their places.
    virtual void MoveNotes();  // lets new ones come, and all go on
    virtual void ScrollNotes();
    virtual void RepositionNotes();
    void FollowMusic();
    void MeasureDistanceMoving();

    // --- The end (Ending)
    virtual void FinishSongAfterAnimations();
    virtual void GoToWinResult();
    virtual void ShowGameOver();
    virtual void StoreResult(PlayResult result);
    virtual void KeepWin();  // what a win brings is the player's at once
    void FillMatchRecord();
    virtual void RecordFinishedGame();  // for those who judge plays
    virtual void PushFinishedActivity();
    virtual void PushLostActivity();
    Shared<WayOut> EndPlay();  // takes it, if it is there, and all stands still
    void OnSongGivenUp(Shared<WayOut> way) override;

    Shared<SongPlayRecord> matchRecorder;
    bool isLevelLoaded = false;   // the last gate: everything is in place
    bool isReadyToStart = false;  // the first: the intro is over; the second is MusicController::CanStartGame
    bool isGameStarted = false;
    bool isCountedIn = false;        // notes move since the last start: after a pause, they go on from there
    StageShow stageShow{*this};      // the intro, and later the ending
    StageFreeze stageFreeze{*this};  // in a pause, until the music goes on
    std::vector<BoxBase*> touchCandidates;
    Routine revivalRoutine;           // until the play goes on
    bool isTutorialFinished = false;  // it leads home, not to the result

private:
    // --- Start (Loading)
    void OnMapNotFound(const Song& song);
    void ShowStage();
    void DestroyStartAnimations();
    void PrepareMusic(const Shared<Song>& played);
    void PrepareChartSorting(LevelData& chart);
    bool IsNewOpponentChosen() const;
    Routine LoadGirlfriendRoutine(Ref<MapData> songStage);
    Routine LoadSinger(Ref<Character> place, Ref<Character> ofSong, CharacterType role,
                       Shared<SelectedCharacter> chosen);
    void ChangeSinger(Ref<Character>& place, const Ref<Character>& next, CharacterType side);
    Routine ApplyNoteSkin();
    Routine LoadCustomTouchEffectRoutine();
    void FinishLevel();
    void PlaceLostAnimation();

    // --- Start, and the screen (Flow)
    void StartCountdown(bool isPause);
    Routine BeginCountdown(bool isPause);
    void SetUpCameraAndLayout();
    void OnBannerSizeChanged();
    void ResetPlayState();

    // --- Notes and touches (Notes, Touch)
    void ReturnNotes();
    void ReplayStage(float time) const;
    Routine OnceLoaded(Action change);
    void ChangeSpeedOver(float speed, float seconds);
    bool HasPlayerNoteOnScreen() const;
    bool HasMissedNoteBelowLine() const;

    // --- Score and tap areas (Score, TapArea)
    void ApplyMiss(int lane, int damage, const std::string& tag);
    void ShowHit(BonusTextState state, const std::string& text);
    void PlaceTapAreasOfStage();
    void PlaceTapAreasOfTheme(const NoteThemeData& theme);
    void UseTapArea(Object& area, std::vector<Ref<ImageAnimate>>& lanes, Ref<TapAreaController>& row);
    void FitNotesToLine();

    // --- The end, and the ways out (Ending)
    void FinishSong();
    void ShowEnding(const std::vector<Ref<Object>>& list, const char* tutorialDialog, void (GameController::*next)());
    void AppendAnimation(const char* path);  // a template, to what the stage shows at the end
    Routine ReplayDeath();
    void StartLoseSequence();
    void FinishLoseSequence();
    void ResumeAfterRevival();
    void GrantCoinBonus(PlayResult result);
    void ReportPlayStart() const;
    void ReportProgressionFail() const;
    void ReportProgressionComplete() const;
    void PlayOrLeave(const Shared<Song>& song, Shared<WayOut> way);  // in this scene, opened anew; home without a song
    void Leave(Shared<WayOut> way);

    std::vector<Ref<Object>> startAnimations;  // the intro: that of the stage, or of its download
    Routine countdownRoutine;                  // done once the music plays
    Ref<BoxBase> lastHitBox;
    bool isRevivable = true;  // after a loss, unless it came with the end of the song
};

}  // namespace game
