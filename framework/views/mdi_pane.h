#pragma once

#include "framework/views/native_pane.h"

namespace Zalmo {

// The place in an MDI frame where its documents are: the pane stands for the system's own window for that,
// the MDI client. It is made together with the pane, so the frame must be open.
class CMDIPane : public CNativePane
{
public:
    CMDIPane(CView& parent, const ViewParameters& parameters);
    CMDIPane(CView& parent, const CBuildContext& context);
    ~CMDIPane() override;
    // The documents close first.
    void dispose() override;

    static bool isMDIClient(HWND window);
    // Null when it is none.
    static CMDIPane* paneOfMDIClient(HWND window);
    // The client has told the frame something (WM_COMMAND). False leaves it to the system.
    virtual bool handleNotification(WORD notification) { return false; }

    // Nothing lies over the documents.
    void updateNativeWindows() override;
    void adjustCursor(const CPointerEvent& event) override;
    // The documents are active or not by themselves.
    void onActivate() override { CPane::onActivate(); }
    void onDeactivate() override { CPane::onDeactivate(); }

protected:
    bool isUsable() const override { return isEnabled(); }
    LRESULT handleNativeMessage(const CNativeMessage& message) override;
    LRESULT onSetFocus(const CNativeMessage& message) override;

private:
    static LRESULT clientProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    void createClient();
    void closeDocuments();
};

}
