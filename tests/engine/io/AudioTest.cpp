// Sounds against a device that writes down what it is told.
#include "core/data/NativeUserData.h"
#include "core/resources/SoundController.h"
#include "engine/Host.h"
#include "engine/io/Audio.h"
#include "engine/io/Files.h"
#include "engine/io/Sound.h"
#include "tests/LoopbackServer.h"

#include <gmock/gmock.h>
#include <filesystem>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
struct Device : AudioDevice {
    struct Channel {
        std::vector<int16_t> samples;
        bool loop, paused = false, over = false;
    };
    std::vector<Channel> channels;
    std::vector<std::string> calls;

    int play(std::span<const int16_t> samples, bool loop) override
    {
        channels.push_back({{samples.begin(), samples.end()}, loop});
        return note("play", int(channels.size() - 1));
    }
    void stop(int c) override { channels[size_t(note("stop", c))].over = true; }
    void pause(int c) override { note("pause", c); }
    void resume(int c) override { note("resume", c); }
    bool isPlaying(int c) const override { return !channels[size_t(c)].over; }

    int note(const std::string& what, int channel)
    {
        calls.push_back(what + " " + std::to_string(channel));
        return channel;
    }
    std::vector<std::string> takeCalls() { return std::exchange(calls, {}); }
};

// Mono: silence, then a step in the middle.
std::string wave(uint32_t rate = 22050, size_t samples = 22050)
{
    std::string data(samples * 2, '\0');
    for (size_t i = data.size() / 2; i < data.size(); i += 2) data[i + 1] = 0x20;
    auto number = [](uint32_t value, int bytes) { return std::string(reinterpret_cast<char*>(&value), size_t(bytes)); };
    return "RIFF" + number(36 + uint32_t(data.size()), 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(rate, 4) + number(rate * 2, 4) + number(2, 2) + number(16, 2) + "data" + number(uint32_t(data.size()), 4) +
           data;
}

struct AudioTest : testing::Test, Host {
    std::string folder = testing::TempDir() + "audio" + std::to_string(getpid()) + "/";
    Device device;
    AudioDevice* audio() override { return &device; }
    void present() override {}
    void showMessage(const std::string&, const std::string&) override {}

    void SetUp() override
    {
        files().setPlaces("", folder);
        files().setSearchPaths({folder});
        for (const char* name : {"a", "b"}) writeFile(folder + "Sound/" + name + ".m4a", wave());  // what it is, its bytes say
        writeFile(folder + "Sound/bad.m4a", "no sound");
        setHost(this);
    }
    void TearDown() override
    {
        engine::audio().end();
        setHost(nullptr);
        std::filesystem::remove_all(folder);
    }
    bool waitForMusic(size_t channels)
    {
        return turnUntil([&] { return device.channels.size() == channels; });
    }
};
}  // namespace

TEST_F(AudioTest, DecodesToStereoAndPlaysFasterAtAHigherRate)
{
    ASSERT_EQ(engine::audio().playEffect("Sound/a.m4a"), 1);
    ASSERT_EQ(engine::audio().playEffect("Sound/a.m4a", false, 2), 2);
    for (size_t i : {0, 1}) {
        const auto& samples = device.channels[i].samples;
        size_t frames = i ? 22050 : 44100;
        EXPECT_NEAR(double(samples.size() / 2), double(frames), 50);
        EXPECT_EQ(samples[frames / 4 * 2], 0);
        EXPECT_NEAR(samples[frames * 3 / 4 * 2], 0x2000, 40);
        EXPECT_EQ(samples[frames * 3 / 4 * 2], samples[frames * 3 / 4 * 2 + 1]);
    }
    EXPECT_EQ(engine::audio().playEffect("Sound/bad.m4a"), 0);
    EXPECT_EQ(engine::audio().playEffect("Sound/none.m4a"), 0);
}

TEST_F(AudioTest, ASmallFileFillsNoMemory)
{
    writeFile(folder + "hours.wav", wave(1000, 400'000));
    EXPECT_EQ(decodeSound("hours.wav").size(), 300u * 44100 * 2);
    for (uint32_t rate : {1u, 700'000'000u}) {
        writeFile(folder + "odd.wav", wave(rate));
        EXPECT_THAT(decodeSound("odd.wav"), IsEmpty()) << rate;
    }
}

TEST_F(AudioTest, AListOfAddressesIsNoSound)
{
    std::atomic<int> asked = 0;
    const LoopbackServer anybody([&](const std::string&) { return ++asked, LoopbackServer::ok("", "", "404 Not Found"); });
    writeFile(folder + "list.m4a", "#EXTM3U\n#EXT-X-STREAM-INF:BANDWIDTH=1\n" + anybody.url("a.m3u8") + "\n");
    EXPECT_THAT(decodeSound("list.m4a"), IsEmpty());
    EXPECT_EQ(asked, 0);
}

TEST_F(AudioTest, OfJoinedFilesEachIsReadInItsOwnFormat)
{
    std::string stereo("\xff\xfb\x90\x00", 4), mono("\xff\xfb\x90\xc0", 4);  // silence
    stereo.resize(417), mono.resize(417);
    std::string joined;
    for (int i = 0; i < 40; ++i) joined += i < 20 ? stereo : mono;
    writeFile(folder + "joined.mp3", joined);
    EXPECT_NEAR(double(decodeSound("joined.mp3").size()), 40 * 1152 * 2, 5000);
}

TEST_F(AudioTest, AHandleStopsItsOwnSoundOnly)
{
    int first = engine::audio().playEffect("Sound/a.m4a");
    device.channels[0].over = true;
    engine::audio().playEffect("Sound/b.m4a");
    device.takeCalls();
    engine::audio().stopEffect(first);
    EXPECT_THAT(device.takeCalls(), IsEmpty());
    engine::audio().unload("Sound/b.m4a");
    EXPECT_THAT(device.takeCalls(), ElementsAre("stop 1"));
}

TEST_F(AudioTest, MusicGoesOnUntilAnotherStarts)
{
    engine::audio().playMusic("Sound/a.m4a");
    engine::audio().playMusic("Sound/b.m4a");  // before the first was read
    ASSERT_TRUE(turnUntil([] { return !Errand::isAnyUnderWay(); }));
    runScheduled(0);  // both have been read and handed over
    ASSERT_EQ(device.channels.size(), 1u);
    EXPECT_TRUE(device.channels[0].loop);
    EXPECT_EQ(engine::audio().music(), "Sound/b.m4a");
    engine::audio().pauseMusic();
    EXPECT_FALSE(engine::audio().isMusicPlaying());
    engine::audio().playMusic("Sound/b.m4a");
    EXPECT_TRUE(engine::audio().isMusicPlaying());
    engine::audio().playMusic("Sound/none.m4a");
    EXPECT_FALSE(engine::audio().isMusicPlaying());
    EXPECT_THAT(device.takeCalls(), ElementsAre("play 0", "pause 0", "resume 0", "stop 0"));

    engine::audio().playMusic("Sound/bad.m4a");
    ASSERT_TRUE(turnUntil([] { return engine::audio().music().empty(); }));
}

TEST_F(AudioTest, MusicOutlivesTheEffectThatHadItsChannel)
{
    const int effect = engine::audio().playEffect("Sound/a.m4a");
    device.channels.clear();  // it is over
    engine::audio().playMusic("Sound/b.m4a");
    ASSERT_TRUE(waitForMusic(1));
    engine::audio().stopEffect(effect);
    EXPECT_THAT(device.takeCalls(), ElementsAre("play 0", "play 0"));
}

TEST_F(AudioTest, WithoutADeviceTheGameKnowsWhatWouldPlay)
{
    setHost(nullptr);
    engine::audio().playMusic("Sound/a.m4a");
    EXPECT_TRUE(engine::audio().isMusicPlaying());
    EXPECT_EQ(engine::audio().playEffect("Sound/a.m4a"), 0);
    engine::audio().end();
    EXPECT_EQ(engine::audio().music(), "");
}

TEST_F(AudioTest, ThePlayersSettingsHold)
{
    using zav::NativeUserData, zav::UserDefaultType;
    auto& sound = *zav::SoundController::getInstance();
    NativeUserData::setNativeUserDefault(UserDefaultType::music, 2);
    NativeUserData::setNativeUserDefault(UserDefaultType::effects, 0);
    sound.playBackgroudSound("a");
    sound.playBackgroudSound("", true);
    sound.playEffectSound("a", 1);
    EXPECT_EQ(engine::audio().music(), "");
    EXPECT_THAT(device.takeCalls(), IsEmpty());

    sound.playBackgroudSound("a", true);
    EXPECT_EQ(engine::audio().music(), "Sound/a.m4a");
    ASSERT_TRUE(waitForMusic(1));
    NativeUserData::setNativeUserDefault(UserDefaultType::effects, 1);
    sound.playEffectSound("a", 1);
    sound.playEffectSound("b", 1);
    EXPECT_THAT(device.takeCalls(), ElementsAre("play 0", "play 1", "stop 1", "play 2"));
    NativeUserData::setNativeUserDefault(UserDefaultType::music, 0);
    EXPECT_EQ(engine::audio().music(), "");
}
