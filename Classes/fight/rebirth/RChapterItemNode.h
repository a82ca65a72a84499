#pragma once
// The card of a chapter: its number, its stars and its figure. A tap asks for its groups. Its place is its middle.
#include "Components/windows/Form.h"
#include "fight/rebirth/RebirthDataProxy.h"

namespace zav {

class RChapterItemNode : public Form {
public:
    explicit RChapterItemNode(const ProtocolRebirthInfo& chapter);  // empty when the table lacks it
};

}  // namespace zav
