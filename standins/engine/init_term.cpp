#include "standins/engine/init_term.h"
#include <utility>
#include <vector>

namespace VxCore {

namespace {

std::vector<std::function<void()>>& exitActions()
{
    static auto& actions = *new std::vector<std::function<void()>>;
    return actions;
}

}

uint32_t getVersion()
{
    return 0x40506;
}

void InitTerm::init() { }

void InitTerm::exit()
{
    while (!exitActions().empty()) {
        std::function<void()> action = std::move(exitActions().back());
        exitActions().pop_back();
        action();
    }
}

void InitTerm::atExit(std::function<void()> action)
{
    exitActions().push_back(std::move(action));
}

}
