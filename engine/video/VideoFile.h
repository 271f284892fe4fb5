#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <stop_token>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine {

struct VideoFrame {
    double time = 0;  // seconds from the start at which it comes up
    Pixels pixels;
};

struct VideoSound {
    std::vector<std::int16_t> samples;  // left and right in turn
    int sampleRate = 0;
};

// Reads the pictures of a video, a local file or a web address, one after another. Once `stop` is requested it behaves
// as if the file had ended.
class VideoFile {
public:
    explicit VideoFile(const std::string& path, std::stop_token stop = {});  // throws "path: …" when it can't be played
    ~VideoFile();

    double Length() const;                               // seconds
    std::optional<VideoFrame> Read(Pixels memory = {});  // reuses the memory of an earlier one; nothing at the end
    void Seek(double seconds);                           // Read then goes on with the picture for this time

    static std::optional<VideoSound> ReadSound(const std::string& path,
                                               std::stop_token stop = {});  // all of it, if any

private:
    class Stream;
    std::unique_ptr<Stream> pictures_;
    double seekedTo_ = 0;
};

}  // namespace engine
