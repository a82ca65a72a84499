#pragma once
// "Config/helper.dat": the tiles of the helper hub.
#include "core/config/Table.h"

namespace zav {

struct stHelperInfo {
    uint8_t id = 0;         // its place in the grid, from 1
    int32_t type = 0;       // of the server's entry that it stands for
    uint8_t parameter = 0;  // of a world boss: its id
    std::string name = {}, icon = {}, iconname = {}, desc = {};
    std::string tips = {};  // shown while the server has no entry for it
    static stHelperInfo read(const XmlRow& row);
};

struct HelperConfig {
    using Tiles = Table<stHelperInfo, uint8_t>;
    bool LoadConfig(const std::string& file);

    Tiles world, guild, promotion;
};

extern HelperConfig g_HelperConfig;

}  // namespace zav
