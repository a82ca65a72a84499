#pragma once
// Turns the packed pictures and textures of the package into their usual forms in the writable folder: once after an install,
// one file a frame, while the account scene shows the progress. Cut short, it begins again at the next start.
#include "engine/base/Object.h"

#include <string>
#include <vector>

namespace zav {

class ResTransfer : public engine::Owner {
public:
    static inline int currentIndex = 0;                            // files converted so far
    static constexpr const char* kPending = "conversion-pending";  // saved from an install until the last file is converted

    void checkFileFormat(int& count);  // starts the conversion; the number of files, 0 when none is due
    void dispose();                    // stops it

private:
    void convertNext();
    std::vector<std::string> packed_;  // names in the package
};

}  // namespace zav
