#pragma once
// The expansion file of channels whose package comes without the resources: where it is, and its download, which the loading
// overlay shows. Whoever starts a download holds the object until kExpansionEnded.
#include "engine/base/Object.h"

#include <memory>
#include <string>
#include <vector>

namespace zav {

inline constexpr std::string_view kExpansionChecked = "obb_check_complete";
inline constexpr std::string_view kExpansionEnded = "obb_download_complete";

class CURLHelper;

class OBBHelper : public engine::Object {
public:
    OBBHelper();
    ~OBBHelper() override;

    static std::string getObbDirectory();
    static std::string getObbFullPath();
    static std::string getObbFileName();
    static bool isObbExist();
    // True when the file exists; kExpansionChecked then carries [directory, path] as a std::vector<std::string>.
    static bool checkObbExist();

    // Ends with kExpansionChecked as above and kExpansionEnded with this object, also when no file came.
    void downloadFile(const std::string& baseUrl);
    int64_t getOBBFileSize() const;  // 0 when nothing is being downloaded

private:
    void progressBack();
    std::unique_ptr<CURLHelper> download_;
    double percentBefore_ = 0;  // one second ago
};

}  // namespace zav
