#include "map/MapMode.h"

#include "Net/messages/CopyMessages.h"

namespace zav {

void MapMode::leave() { PQuitMapCopy::send(); }

}  // namespace zav
