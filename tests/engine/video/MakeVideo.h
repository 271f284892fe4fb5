#pragma once

#include <string>

#include "engine/draw/Texture.h"

// Writes a video file of 70 x 38 pixels and 25 pictures a second, each of them plain and a bit lighter than the last.
void MakeVideo(const std::string& path, int pictures, bool withSound, int width = 70, int soundBegins = 0);

// Which of them this is.
int PictureNumber(const engine::Pixels& pixels);
