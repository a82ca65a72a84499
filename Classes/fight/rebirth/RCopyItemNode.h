#pragma once
// The card of a group of rebirth copies. A tap opens its fight page. Its place is its middle.
#include "Components/windows/Form.h"
#include "fight/rebirth/RebirthDataProxy.h"

namespace zav {

class RCopyItemNode : public Form {
public:
    RCopyItemNode();                                           // locked: the hero has not got so far
    explicit RCopyItemNode(const ProtocolRebirthInfo& group);  // of the selected chapter; blank when the table lacks it
};

}  // namespace zav
