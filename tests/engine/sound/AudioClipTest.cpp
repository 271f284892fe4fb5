#include "engine/sound/AudioClip.h"

#include <sndfile.h>

#include <chrono>
#include <fstream>
#include <future>
#include <latch>
#include <numbers>
#include <thread>

#include "engine/storage/Resources.h"
#include "engine/time/Workers.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr int rate = 44100;

constexpr struct {
    const char* ending;
    int format;
} kinds[] = {{"mp3", SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III},
             {"ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS},
             {"wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16}};

// Half a second of silence, then half a second of a tone that is a little too loud.
void WriteSound(const std::string& path, int format, int channels = 2) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    SF_INFO info{.samplerate = rate, .channels = channels, .format = format};
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    for (int i = 0; i < rate; ++i) {
        const float wave = 1.2f * std::sin(2 * std::numbers::pi_v<float> * 441 * static_cast<float>(i) / rate);
        const std::vector<float> frame(static_cast<std::size_t>(channels), i < rate / 2 ? 0 : wave);
        sf_writef_float(file, frame.data(), 1);
    }
    sf_close(file);
}

std::vector<std::byte> Bytes(const std::string& path) {
    std::vector<std::byte> bytes(std::filesystem::file_size(path));
    std::ifstream(path, std::ios::binary).read(reinterpret_cast<char*>(bytes.data()), std::ssize(bytes));
    return bytes;
}

TEST(AudioClip, IsReadFromEveryKindOfFile) {
    World world;
    for (const auto& [ending, format] : kinds) {
        const std::string path = Format("{0}/Audio/{1}.{1}", Resources::Folder(), ending);
        WriteSound(path, format);
        const auto clip = Resources::Load<AudioClip>(std::string("Audio/") + ending);
        ASSERT_TRUE(clip) << ending;
        EXPECT_EQ(clip->name, ending);
        EXPECT_DOUBLE_EQ(clip->Length(), 1) << ending << " has neither more nor less than was written";
        const auto samples = clip->Samples();
        const auto first = std::find_if(samples.begin(), samples.end(), [](int s) { return std::abs(s) > 3000; });
        EXPECT_NEAR(static_cast<double>(first - samples.begin()) / 2, rate / 2, 50) << ending << " starts in time";
        const auto [lowest, highest] = std::minmax_element(samples.begin(), samples.end());
        EXPECT_TRUE(*lowest < -32000 && *highest > 32000) << "what is too loud is cut off, not turned round";

        const auto fromBytes = AudioClip::Decode(Bytes(path), path);
        ASSERT_TRUE(fromBytes) << ending;
        EXPECT_TRUE(std::ranges::equal(fromBytes->Samples(), samples));
    }
    EXPECT_THAT(world.problems, IsEmpty());
}

// Whoever opens a screen with music would wait for it.
TEST(AudioClip, TellsItsLengthBeforeItIsDecoded) {
    World world;
    std::promise<void> end;
    const auto ended = end.get_future().share();
    const unsigned workers = std::max(2u, std::thread::hardware_concurrency()) - 1;
    std::latch busy(workers);  // on a machine that is busy itself, they may begin later than the decoding would
    std::vector<std::future<void>> work;
    for (unsigned i = 0; i < workers; ++i) {
        work.push_back(Workers::Start([&busy, ended] {
            busy.count_down();
            ended.wait_for(std::chrono::seconds(5));
        }));
    }
    busy.wait();
    for (const auto& [ending, format] : kinds) {
        const std::string path = Format("{0}/Audio/{1}.{1}", Resources::Folder(), ending);
        WriteSound(path, format);
        const auto clip = Resources::Load<AudioClip>(std::string("Audio/") + ending);
        EXPECT_NEAR(clip->Length(), 1, 0.001) << ending;
        EXPECT_FALSE(clip->IsDecoded());
    }
    end.set_value();
}

// It would take minutes and all memory.
TEST(AudioClip, IsNoLongerThanAnHour) {
    const World world;
    for (const int minutes : {59, 61}) {
        const std::string path = Resources::Folder() + "/long.wav";
        SF_INFO info{.samplerate = 100, .channels = 1, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_U8};
        SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
        const std::vector<float> silence(static_cast<std::size_t>(minutes * 60 * info.samplerate));
        sf_write_float(file, silence.data(), std::ssize(silence));
        sf_close(file);
        EXPECT_EQ(AudioClip::Decode(Bytes(path), path) != nullptr, minutes == 59) << minutes;
    }
}

TEST(AudioClip, KeepsWhatIsWholeOfABrokenFile) {
    const World world;
    const std::string path = Resources::Folder() + "/broken.wav";
    SF_INFO info{.samplerate = rate, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT};
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    const float samples[] = {std::nanf(""), 1, -1, -std::nanf("")};
    sf_write_float(file, samples, 4);
    sf_close(file);
    auto bytes = Bytes(path);
    const auto clip = AudioClip::Decode(bytes, path);
    ASSERT_TRUE(clip);
    EXPECT_THAT(clip->Samples(), ElementsAre(0, 32767, -32767, 0)) << "what is no number is silent";
    bytes.resize(bytes.size() - sizeof(float));
    const auto cutOff = AudioClip::Decode(bytes, path);
    ASSERT_TRUE(cutOff);
    EXPECT_THAT(cutOff->Samples(), ElementsAre(0, 32767)) << "there are two channels";
}

TEST(AudioClip, OneLineTellsOfABrokenFile) {
    World world({{"Audio/text.mp3", "la la la"}, {"Audio/empty.ogg", ""}});
    WriteSound(Resources::Folder() + "/Audio/surround.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, 6);
    for (const std::string name : {"text", "empty", "surround"}) {
        world.problems.clear();
        EXPECT_FALSE(Resources::Load<AudioClip>("Audio/" + name));
        EXPECT_THAT(world.problems, ElementsAre(HasSubstr("Audio/" + name)));
    }
    world.problems.clear();
    EXPECT_FALSE(AudioClip::Decode({}, "http://songs/1.mp3"));
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("http://songs/1.mp3")));
}

}  // namespace
