#include "framework/core/process/view_hooks.h"

#include "standins/windows/window.h"
#include <utility>

namespace Zalmo {

namespace {

class NoViews : public ViewHooks
{
};

ViewHooks* installed = nullptr;

}

ViewHooks& ViewHooks::current()
{
    static NoViews noViews;
    return installed ? *installed : noViews;
}

HWND ViewHooks::getWindowOfUser(HWND window)
{
    return GetAncestor(window, GA_ROOT);
}

ViewHooks* ViewHooks::install(ViewHooks* hooks)
{
    return std::exchange(installed, hooks);
}

}
