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

// Decodes the pictures of a video file, one after another.
class VideoFile {
public:
    explicit VideoFile(const std::string& path);  // throws "path: …" when it can't be played
    ~VideoFile();

    double Length() const;             // seconds
    std::optional<VideoFrame> Read();  // nothing at the end
    void Seek(double seconds);         // the next one read is the one that shows at this time

    // All of its sound, unless stopped before; nothing when it has none.
    static std::optional<VideoSound> ReadSound(const std::string& path, std::stop_token stop);

private:
    class Stream;
    std::unique_ptr<Stream> pictures_;
    double seekedTo_ = 0;
};

}  // namespace engine
