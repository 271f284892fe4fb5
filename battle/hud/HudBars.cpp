#include "battle/hud/HudBars.h"

#include <algorithm>

#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "battle/hud/MusicTimeBar.h"
#include "ui/ShowAnimation.h"

namespace game {
namespace {

// Where the HUD keeps the object with this bar, to show it when the song begins.
template <class Bar>
Ref<Object>* FindInHud(GameUI& hud) {
    const auto found =
        std::ranges::find_if(hud.listStartGame, [](const Ref<Object>& part) { return part && part->Get<Bar>(); });
    return found == hud.listStartGame.end() ? nullptr : &*found;
}

// Where it stands when it is shown.
Vector3 PlaceInHud(const Object& part) {
    const auto entrance = part.Get<ShowAnimation>();
    return entrance ? Vector3(entrance->defaultPosition, 0) : part.position;
}
void SetPlaceInHud(Object& part, Vector3 place) {
    part.position = place;
    if (auto entrance = part.Get<ShowAnimation>()) entrance->defaultPosition = place;
}

// Puts a part of the stage (itself, or a copy of a template) where one of the HUD is. It stays hidden until the song
// begins.
template <class Bar>
Object& TakePlaceInHud(GameUI& hud, Object& old, Object& part) {
    old.SetActive(false);
    Object& bar = part.Parent() ? part : Instantiate(part, &old);
    bar.SetParent(&old, false);  // it comes to life when it has its place
    bar.SetActive(true);
    if (bar.layout && old.layout) {
        bar.layout->anchorMin = old.layout->anchorMin;
        bar.layout->anchorMax = old.layout->anchorMax;
    }
    SetPlaceInHud(bar, PlaceInHud(old));
    const auto oldEntrance = old.Get<ShowAnimation>();
    auto entrance = bar.Get<ShowAnimation>();
    if (!oldEntrance) bar.scale = old.scale;  // with one, it may be that of the hidden bar
    if (oldEntrance && entrance) entrance->showAnimType = oldEntrance->showAnimType;
    bar.SetParent(old.Parent(), false);
    bar.SetSiblingIndex(old.SiblingIndex());
    bar.SetActive(false);
    if (auto* listed = FindInHud<Bar>(hud)) *listed = bar;
    return bar;
}

}  // namespace

void ReplaceHealthBar(GameController& play, Object& part) {
    const Ref<HealthBar> old = play.healthBar;
    play.healthBar = TakePlaceInHud<HealthBar>(*play.gameUI, old->object(), part).Get<HealthBar>();
    play.healthBar->Copy(*old);
    old->object().DestroyNow();
}

void ReplaceTimeBar(GameController& play) {
    if (play.mapData->timeBarCustom && play.timeBar) {
        TakePlaceInHud<MusicTimeBar>(*play.gameUI, *play.timeBar, *play.mapData->timeBarCustom);
        play.timeBar->DestroyNow();
    }
    const Ref<Object>* bar = FindInHud<MusicTimeBar>(*play.gameUI);
    if (!bar || !play.healthBar->timeBarTransformPosition) return;
    (*bar)->SetActive(false);
    SetPlaceInHud(**bar, PlaceInHud(play.healthBar->object()) + play.healthBar->timeBarPosition);
}

}  // namespace game
