#pragma once

#include "standins/export.h"
#include <cstdint>
#include <functional>

namespace VxCore {

// Version 4.5 in bits 8 to 26.
STANDIN_API uint32_t getVersion();

// Texts, errors and localizers work without init; exit is harmless without it.
struct STANDIN_API InitTerm
{
    static void init();
    static void exit();
    // Runs at exit, the newest first.
    static void atExit(std::function<void()> action);
};

}

namespace VxScript {

struct STANDIN_API InitTerm
{
    static void init();
    // Deletes the engines that are left.
    static void exit();
};

}
