// Makes a video of what moves in a template, with ffmpeg: 640 x 360 pixels, which are 6.4 x 3.6 units of the world.
//
//     tools/build film && build/film maps/late-show/film/Film 38.4 assets/maps/late-show/film.webm

#include <unistd.h>

#include <cmath>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <iostream>

#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/objects/Object.h"
#include "engine/storage/Resources.h"

using namespace engine;

namespace {

constexpr int width = 640, height = 360, picturesPerSecond = 25;

// With few bits, which are enough for plain areas.
constexpr const char* encoder =
    "ffmpeg -y -loglevel error -f rawvideo -pixel_format rgba -video_size {0}x{1} -framerate {2} -i - "
    "-c:v libvpx-vp9 -b:v 0 -crf 40 -g 75 -cpu-used 2 -row-mt 1 -pix_fmt yuv420p '{3}'";

void WritePictures(Engine& engine, std::FILE* video, double seconds) {
    const long pictures = std::lround(seconds * picturesPerSecond);
    for (long i = 0; i < pictures; ++i) {
        engine.Step(i == 0 ? 0 : 1.0f / picturesPerSecond);
        const Pixels picture = Picture::Capture();
        if (std::fwrite(picture.rgba.data(), picture.rgba.size(), 1, video) != 1) return;  // ffmpeg has said why
    }
}

bool Film(const std::string& path, double seconds, const std::string& file, const std::string& data) {
    Engine engine({.width = width, .height = height, .headless = true, .dataFolder = data});
    const auto scene = Resources::Load<Template>(path);
    if (!scene) return false;
    Object::Create("Camera").Add<Camera>().orthographicSize = height / 200.0f;
    Instantiate(scene->Root()).SetActive(true);
    std::FILE* video = popen(Format(encoder, width, height, picturesPerSecond, file).c_str(), "w");
    WritePictures(engine, video, seconds);
    return pclose(video) == 0;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::cerr << "build/film TEMPLATE SECONDS FILE\n";
        return 2;
    }
    std::signal(SIGPIPE, SIG_IGN);  // else that would be the end, where ffmpeg is missing or has given up
    const auto data = std::filesystem::temp_directory_path() / Format("film-{0}", getpid());
    const bool isMade = Film(arguments[1], std::stod(arguments[2]), arguments[3], data);
    std::filesystem::remove_all(data);
    if (!isMade) std::cerr << "There is no template " << arguments[1] << ", or ffmpeg can't write the video\n";
    return isMade ? 0 : 1;
}
