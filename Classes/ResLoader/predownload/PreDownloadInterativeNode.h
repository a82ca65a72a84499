#pragma once
// The small picture on the main screen that opens PreLoadView, as long as art of later levels is missing.
#include "engine/scene/Node.h"

namespace zav {

class PreDownloadInterativeNode : public engine::Node {  // its place is the middle of the picture
public:
    PreDownloadInterativeNode();
};

}  // namespace zav
