#pragma once
// Pictures made by hand.
#include <gtest/gtest.h>

#include <string>

inline std::string hex(std::string_view bytes)
{
    std::string text;
    for (unsigned char byte : bytes) text += "0123456789abcdef"[byte >> 4], text += "0123456789abcdef"[byte & 15];
    return text;
}

inline std::string u32(uint32_t value) { return std::string(reinterpret_cast<const char*>(&value), 4); }

// A texture file of version 2: `flags` ends with the pixel format.
inline std::string pvr2(uint32_t flags, int width, int height, const std::string& pixels)
{
    return u32(52) + u32(uint32_t(height)) + u32(uint32_t(width)) + u32(0) + u32(flags) + std::string(24, '\0') + "PVR!" +
           u32(1) + pixels;
}

inline std::string pvr3(const std::string& channels, const std::string& bits, uint32_t flags, int width, int height,
                        const std::string& pixels)
{
    return "PVR\3" + u32(flags) + channels + bits + std::string(8, '\0') + u32(uint32_t(height)) + u32(uint32_t(width)) +
           std::string(16, '\0') + u32(0) + pixels;
}
