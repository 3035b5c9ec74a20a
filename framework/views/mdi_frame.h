#pragma once

#include "framework/views/window.h"

namespace Zalmo {

class CMDIPane;

// A window with documents inside: those whose supervisor it is stand in its MDI pane, as long as there is
// one.
class CMDIFrame : public CWindow
{
public:
    // The pane is one of the window's views, which has the id.
    CMDIFrame(CExecutable* supervisor, WindowParameters parameters, CObjID paneID);
    CMDIFrame(CExecutable* supervisor, const CBuildContext& context);
    ~CMDIFrame() override;

    virtual CMDIPane* getMDIPane() const;
    // The window that the documents are in.
    HWND getMDIClient() const;

    // Closing it ends the program.
    bool handleCommand(const CCommandMessage& message) override;
    LRESULT defaultProc(const CNativeMessage& message) override;

private:
    CObjID m_paneID;
};

// The frame that an executable belongs to, or null.
CMDIFrame* getMDIFrame(CExecutable* supervisor);

}
