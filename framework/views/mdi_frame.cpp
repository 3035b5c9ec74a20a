#include "framework/views/mdi_frame.h"

#include "framework/core/messages/message.h"
#include "framework/core/process/process.h"
#include "framework/core/values/framework_ids.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/mdi_pane.h"
#include "framework/views/window_menu.h"
#include "standins/windows/mdi.h"

namespace Zalmo {

namespace {

const CWindowBuilder<CMDIFrame> builder("CMDIFrame");

WindowMenu* sharedMenuBar()
{
    CProcess* process = CProcess::getCurrent();
    return process ? process->getSharedMenuBar() : nullptr;
}

}

CMDIFrame::CMDIFrame(CExecutable* supervisor, WindowParameters parameters, CObjID paneID)
    : CWindow(supervisor, (parameters.kind = kWin_MDIFrame, parameters))
    , m_paneID(paneID)
{
    setMenuBar(sharedMenuBar());
}

CMDIFrame::CMDIFrame(CExecutable* supervisor, const CBuildContext& context)
    : CWindow(supervisor, kWin_MDIFrame, context)
    , m_paneID(readMDIId(context))
{
    setMenuBar(sharedMenuBar());
}

CMDIFrame::~CMDIFrame()
{
    CWindow::dispose();
}

CMDIPane* CMDIFrame::getMDIPane() const
{
    return m_paneID ? dynamic_cast<CMDIPane*>(findChildById(m_paneID, Search::AllLevels)) : nullptr;
}

HWND CMDIFrame::getMDIClient() const
{
    const CMDIPane* pane = getMDIPane();
    return pane ? pane->getNativeWindow() : nullptr;
}

bool CMDIFrame::handleCommand(const CCommandMessage& message)
{
    CProcess* process = CProcess::getCurrent();
    if (message.id() != frameworkIDs().windowCloseBox || !process)
        return CWindow::handleCommand(message);
    process->setQuitRequested(true);
    return true;
}

LRESULT CMDIFrame::defaultProc(const CNativeMessage& message)
{
    const HWND client = getMDIClient();
    return client ? DefFrameProcW(getHandle(), client, message.message, message.wParam, message.lParam)
                  : CWindow::defaultProc(message);
}

CMDIFrame* getMDIFrame(CExecutable* supervisor)
{
    return supervisor
        ? dynamic_cast<CMDIFrame*>(CWindow::fromHandle(supervisor->messenger().getWindowHandle()))
        : nullptr;
}

}
