#pragma once
// The one cipher of the game: Blowfish, block by block, each half of a block little-endian. A last partial block is filled
// with zero bytes, and deciphering leaves them there: the data itself says how long it is. Keyed once, then any thread.
#include <memory>
#include <string>
#include <string_view>

struct bf_key_st;

namespace zav::utils {

class BlowFish {
public:
    explicit BlowFish(std::string_view key);  // its first 72 bytes count; a shorter one repeats

    // Bytes written to `to`: 0, and nothing written, when there is no source or no room.
    size_t encipher(std::string_view source, void* to, size_t capacity) const;
    size_t decipher(std::string_view source, void* to,
                    size_t capacity) const;  // also 0 for a broken last block; `to` may be the source

    std::string encipher(std::string_view source) const;
    std::string decipher(std::string_view source) const;

private:
    std::shared_ptr<const bf_key_st> schedule_;
};

}  // namespace zav::utils

namespace zav {

// Both take their keys from the deployment settings when they are first used.
const utils::BlowFish& g_BlowFish();      // packets
const utils::BlowFish& g_pXmlBlowFish();  // tables and scripts

}  // namespace zav
