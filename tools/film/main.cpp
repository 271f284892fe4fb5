// Makes a video of a moving picture, 25 pictures a second and 640 x 360 pixels large. Needs the program ffmpeg.
//
//     build/film maps/late-show/film/Film 38.4 assets/maps/late-show/film.webm

#include <cstdio>
#include <iostream>
#include <string>

#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/objects/Object.h"
#include "engine/storage/Resources.h"

using namespace engine;

namespace {

constexpr int width = 640, height = 360;
constexpr float picturesPerSecond = 25;

// Few bits: what is drawn has plain areas.
constexpr const char* encode =
    "ffmpeg -y -loglevel error -f rawvideo -pixel_format rgba -video_size 640x360 -framerate 25 -i - "
    "-c:v libvpx-vp9 -b:v 0 -crf 40 -g 75 -deadline good -cpu-used 2 -row-mt 1 -pix_fmt yuv420p ";

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::cerr << "build/film TEMPLATE SECONDS FILE\n";
        return 2;
    }
    Engine engine({.width = width, .height = height, .headless = true});
    const auto film = Resources::Load<Template>(arguments[1]);
    if (!film) return 1;
    Object::Create("Camera").Add<Camera>().orthographicSize = height / 200.0f;
    Instantiate(film->Root()).SetActive(true);
    std::FILE* video = popen((std::string(encode) + arguments[3]).c_str(), "w");
    const int pictures = static_cast<int>(std::stof(arguments[2]) * picturesPerSecond + 0.5f);
    for (int i = 0; i < pictures; ++i) {
        engine.Step(i == 0 ? 0 : 1 / picturesPerSecond);
        const Pixels picture = Picture::Capture();
        std::fwrite(picture.rgba.data(), 1, picture.rgba.size(), video);
    }
    return pclose(video) == 0 ? 0 : 1;
}
