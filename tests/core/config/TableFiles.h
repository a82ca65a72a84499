#pragma once
// Tables written by a test: a package and a writable folder of its own, empty at first, gone with the object.
#include "Net/BlowFish.h"
#include "engine/io/Files.h"

#include <unistd.h>

#include <filesystem>
#include <string>

namespace zav {

class TableFiles {
public:
    TableFiles()
    {
        std::filesystem::create_directories(package());
        std::filesystem::create_directories(writable());
        engine::files().setPlaces(package(), writable());
        engine::files().setSearchPaths({writable()});
    }
    ~TableFiles()
    {
        std::filesystem::remove_all(folder_);
        engine::files().forget();
    }

    std::string package() const { return folder_ + "/package/"; }
    std::string writable() const { return folder_ + "/writable/"; }

    // "Config/map.dat" with this text, enciphered, in the writable folder.
    void write(const std::string& name, const std::string& xml) const
    {
        writeRaw(writable() + name, g_pXmlBlowFish().encipher(xml));
    }
    void writeRaw(const std::string& path, const std::string& bytes) const
    {
        engine::writeFile(path, bytes);
        engine::files().forget();
    }
    void remove(const std::string& name) const
    {
        std::filesystem::remove(writable() + name);
        engine::files().forget();
    }

private:
    std::string folder_ = (std::filesystem::temp_directory_path() / ("tables" + std::to_string(getpid()))).string();
};

}  // namespace zav
