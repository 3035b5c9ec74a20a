#pragma once

#include "framework/views/window.h"

namespace Zalmo {

// A window with something of its own in it. Inside an MDI frame it is an MDI document.
class CDocumentWindow : public CWindow
{
public:
    CDocumentWindow(CExecutable* supervisor, WindowParameters parameters);
    CDocumentWindow(CExecutable* supervisor, const CBuildContext& context);
    ~CDocumentWindow() override;

    static int32_t kindFor(CExecutable* supervisor);

    // Closing is up to the document that the window belongs to, when there is one.
    bool handleCommand(const CCommandMessage& message) override;
    bool handleMenu(const CMenuMessage& message) override;
};

}
