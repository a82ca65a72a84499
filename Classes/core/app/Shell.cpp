#include "core/app/Shell.h"

namespace zav {

static Shell* current = nullptr;

void setShell(Shell* shell) { current = shell; }

Shell& shell()
{
    static Shell defaults;
    return current ? *current : defaults;
}

}  // namespace zav
