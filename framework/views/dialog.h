#pragma once

#include "framework/views/window.h"

namespace Zalmo {

// The kinds of windows that have a class of their own. The kind in the parameters is the class's.

// Modal: its owner is disabled while it is shown.
class CDialog : public CWindow
{
public:
    CDialog(CExecutable* supervisor, const WindowParameters& parameters);
    CDialog(CExecutable* supervisor, const CBuildContext& context);
    ~CDialog() override;

    bool handleMenu(const CMenuMessage& message) override;
};

// Modal, without anything around it but a frame.
class CAlert : public CWindow
{
public:
    CAlert(CExecutable* supervisor, const WindowParameters& parameters);
    CAlert(CExecutable* supervisor, const CBuildContext& context);
    ~CAlert() override;
};

}
