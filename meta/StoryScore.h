#pragma once

namespace game {

// Sends the player's best score to the leaderboard of the story, for the screens that end a play of it. Only plays that
// may get on the list are worth a request.
void PostStoryScore();

}  // namespace game
