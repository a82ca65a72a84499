#define OPENSSL_SUPPRESS_DEPRECATED  // still there, and the peers speak it
#include "Net/BlowFish.h"

#include "core/resources/DeploymentSettings.h"

#include <openssl/blowfish.h>

#include <bit>
#include <cstring>

namespace zav::utils {

namespace {
constexpr size_t kBlock = 8;
constexpr size_t padded(size_t length) { return (length + kBlock - 1) / kBlock * kBlock; }

template <void (*turn)(BF_LONG*, const BF_KEY*)>
void turnBlock(const void* from, void* to, const BF_KEY& schedule)
{
    static_assert(std::endian::native == std::endian::little);
    BF_LONG halves[2];
    std::memcpy(halves, from, kBlock);
    turn(halves, &schedule);
    std::memcpy(to, halves, kBlock);
}

// Four blocks side by side, three times as fast as one after the other: while one waits for its table words, the others go on.
// Without this, half of the time for reading the tables went into the cipher.
constexpr size_t kTogether = 4;
void decipherTogether(const char* from, char* to, const BF_KEY& key)
{
    auto mix = [s = key.S](BF_LONG half) {
        return ((s[half >> 24] + s[256 + (half >> 16 & 255)]) ^ s[512 + (half >> 8 & 255)]) + s[768 + (half & 255)];
    };
    BF_LONG left[kTogether], right[kTogether];  // kept in registers, once the loops over them are unrolled
#pragma GCC unroll 4
    for (size_t i = 0; i < kTogether; ++i) {
        std::memcpy(&left[i], from + i * kBlock, 4);
        std::memcpy(&right[i], from + i * kBlock + 4, 4);
        left[i] ^= key.P[BF_ROUNDS + 1];
    }
    for (int round = BF_ROUNDS; round > 0; round -= 2) {
#pragma GCC unroll 4
        for (size_t i = 0; i < kTogether; ++i) right[i] ^= key.P[round] ^ mix(left[i]);
#pragma GCC unroll 4
        for (size_t i = 0; i < kTogether; ++i) left[i] ^= key.P[round - 1] ^ mix(right[i]);
    }
#pragma GCC unroll 4
    for (size_t i = 0; i < kTogether; ++i) {
        right[i] ^= key.P[0];
        std::memcpy(to + i * kBlock, &right[i], 4);
        std::memcpy(to + i * kBlock + 4, &left[i], 4);
    }
}
}  // namespace

BlowFish::BlowFish(std::string_view key)
{
    auto schedule = std::make_shared<BF_KEY>();
    if (key.empty()) key = std::string_view("", 1);  // a missing setting was reported at start
    BF_set_key(schedule.get(), int(key.size()), reinterpret_cast<const unsigned char*>(key.data()));
    schedule_ = std::move(schedule);
}

size_t BlowFish::encipher(std::string_view source, void* to, size_t capacity) const
{
    const size_t length = padded(source.size());
    if (length > capacity) return 0;
    auto* out = static_cast<char*>(to);
    size_t at = 0;
    for (; at + kBlock <= source.size(); at += kBlock) turnBlock<BF_encrypt>(source.data() + at, out + at, *schedule_);
    if (at < length) {
        char last[kBlock] = {};
        std::memcpy(last, source.data() + at, source.size() - at);
        turnBlock<BF_encrypt>(last, out + at, *schedule_);
    }
    return length;
}

size_t BlowFish::decipher(std::string_view source, void* to, size_t capacity) const
{
    if (source.size() % kBlock != 0 || source.size() > capacity) return 0;
    auto* out = static_cast<char*>(to);
    size_t at = 0;
    for (; at + kTogether * kBlock <= source.size(); at += kTogether * kBlock)
        decipherTogether(source.data() + at, out + at, *schedule_);
    for (; at < source.size(); at += kBlock) turnBlock<BF_decrypt>(source.data() + at, out + at, *schedule_);
    return source.size();
}

std::string BlowFish::encipher(std::string_view source) const
{
    std::string to(padded(source.size()), '\0');
    encipher(source, to.data(), to.size());
    return to;
}

std::string BlowFish::decipher(std::string_view source) const
{
    std::string to(source.size(), '\0');
    to.resize(decipher(source, to.data(), to.size()));
    return to;
}

}  // namespace zav::utils

namespace zav {

const utils::BlowFish& g_BlowFish()
{
    static const auto* cipher = new utils::BlowFish(deploymentSetting("packet_key"));  // outlives the network thread
    return *cipher;
}

const utils::BlowFish& g_pXmlBlowFish()
{
    static const utils::BlowFish cipher(deploymentSetting("config_key"));
    return cipher;
}

}  // namespace zav
