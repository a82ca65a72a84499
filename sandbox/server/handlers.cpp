// Answers that need thought, one list for each feature.
#include "sandbox/server/PracticeServer.h"

namespace zav::sandbox {

void addMapHandlers(Handlers& to);

Handlers allHandlers()
{
    Handlers all;
    addMapHandlers(all);
    return all;
}

}  // namespace zav::sandbox
