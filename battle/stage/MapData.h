#pragma once

#include <string_view>
#include <vector>

#include "battle/characters/Character.h"
#include "battle/charts/BoxBaseData.h"
#include "battle/charts/NoteMappingData.h"
#include "battle/stage/Food.h"
#include "battle/stage/GameValueChangeEvents.h"
#include "battle/stage/IntroData.h"
#include "battle/stage/MapDataConfig.h"
#include "content/UpperRooms.h"
#include "engine/video/VideoPlayer.h"

namespace game {

class AllModLoader;
class TextScoreBonusEffect;

// A stage: on the root of its template, such as assets/maps/tutorial.xml.
class MapData : public Component, public IStageMusic {
public:
    // --- Characters. Those of the lists sing notes with their tags.
    Ref<Character> myPlayer, opPlayer, girlFriendPlayer;
    std::vector<Ref<Character>> myPlayers, opPlayers, girlFriendPlayers;
    Ref<Character> currentMyPlayer, currentOpPlayer, currentGirlFriendPlayer;  // who has sung last
    bool isAllowChangeCharacter = true;                                        // by those that the player has chosen
    bool isUseGfSection = false;
    bool isShowOpNote = true;

    // --- Music and charts
    Shared<AudioClip> musicInst, musicVoice;
    Shared<AudioClip> backgroundMusicStart, backgroundMusicEnd;  // with the animations before and after the song
    std::vector<Shared<TextAsset>> noteDatas;                    // charts, by difficulty
    Shared<TextAsset> voiceData;                                 // a chart of what is sung
    float voiceBpmDeltaBefore = -1, voiceBpmDeltaAfter = -1;     // beats; at 0 or below, as many as usual
    float voiceBpmMaxTime = 2;                                   // beats
    Shared<NoteMappingData> noteMappingData;

    // --- What it shows in place of the usual things. An object of the stage ("Lanes") is used itself, the root of a
    // template ("/stage/lanes") is copied.
    Ref<Object> tapArea, perfectArea, healthBarCustom, timeBarCustom;
    Shared<Template> shortNote, longNote, tapEffect;
    Ref<Animator> animCustomGameOver;
    Ref<TextScoreBonusEffect> textScoreBonusEffect;
    Ref<AllModLoader> allModLoader;
    Shared<Food> food;
    float cameraWidth = -1;  // how much of the world is seen; at 0 or below, as much as usual

    // --- What moves on it
    std::vector<Ref<Object>> listStartAnimation, listEndAnimation, listLoseAnimation;
    Ref<IntroData> introAsset;
    std::vector<Ref<Object>> listTick;
    Ref<VideoPlayer> videoPlayer;
    bool isYoutubeVideoOnly = false;
    Vector3 defaultVideoPlayerPosition;  // on the stage, which the camera moves
    std::vector<Ref<GameAccuracyHandler>> listGameAccuracyChangeHandlers;
    std::vector<Ref<GameHealthChangeEventHandler>> listGameHealthChangeHandlers;

    // --- Health
    float enemyDamage = 0;  // of every note that the opponent sings
    int minHPRemainWhenEnemyDamage = 0;
    int hpReduceWhenPressWrong = 1;  // -1: as much as usual
    int maxHealth = 0;               // 0: as much as usual
    MapDataConfig mapDataConfig;
    MapDataConfigV2 mapDataConfigV2;

    // --- Who sings. Without a match, the main character of the side, which may be absent. Each list is valid until the
    // next call.
    const std::vector<Ref<Character>>& GetMyPlayer(std::string_view tag) const;
    const std::vector<Ref<Character>>& GetOpPlayer(std::string_view tag) const;
    const std::vector<Ref<Character>>& GetGirlFriendPlayer(std::string_view tag) const;
    const std::vector<Ref<Character>>& GetPlayers(const BoxBaseData& note);  // remembers the first as the current one
    std::vector<Ref<Character>> GetPlayer(std::string_view tag) const;       // of all sides
    Ref<Character> CurrentMyPlayer() const;
    Ref<Character> CurrentOpPlayer() const;
    Ref<Character> CurrentGirlFriendPlayer() const;

    bool HasVoicePlayer() const;
    bool HasBothVoicePlayer() const;
    float VoiceBpmBefore() const;
    float VoiceBpmAfter() const;
    bool HasHellDifficulty() const { return noteDatas.size() > 3; }
    float DataOffsetTime() const;  // milliseconds
    float CameraWidth() const;
    Shared<AudioClip> MusicInst() const override { return musicInst; }

    void DisableAllInGameTextAnimation();
    void ResetVideoPlayerPositionToDefault();
    void ShowInsideMasks();  // for scenes that leave only a part of the screen to the stage

    // --- Other characters
    void SwapCharacter();  // the player sings the opponent's part
    // Gives a character of the stage the looks and the voice of another, which can be destroyed then. Both have to be
    // of the valid format: the first picture of a character stands directly below it.
    void ChangeCharacterInfo(Character& mapCharacter, Character& newCharacter, CharacterType side);
    static bool IsValidCharacterFormat(const Character& character);
    // Lets another character of the stage take over a role in the running play.
    void ChangeMyPlayerInMap(Object* object);
    void ChangeOpPlayerInMap(Object* object);
    void ChangeGirlfriendInMap(Object* object);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    const std::vector<Ref<Character>>& FindSingers(const std::vector<Ref<Character>>& others,
                                                   const Ref<Character>& main, std::string_view tag) const;

    mutable std::vector<Ref<Character>> singers_;  // that were found last
};

}  // namespace game
