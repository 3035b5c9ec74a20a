#pragma once

#include "framework/views/window.h"

namespace Zalmo {

// Windows that float over their owner and are hidden while the application is in the background.

class CFloater : public CWindow
{
public:
    CFloater(CExecutable* supervisor, const WindowParameters& parameters);
    CFloater(CExecutable* supervisor, const CBuildContext& context);
    ~CFloater() override;
};

// Has no caption. Enter gives the keyboard back to the view that had it.
class CToolbar : public CWindow
{
public:
    CToolbar(CExecutable* supervisor, const WindowParameters& parameters);
    CToolbar(CExecutable* supervisor, const CBuildContext& context);
    ~CToolbar() override;

    bool handleKey(const CKeyboardMessage& message) override;
};

}
