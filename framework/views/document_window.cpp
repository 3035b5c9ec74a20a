/*
 * Makes document windows and turns closing into a request to quit. The supervisor decides the
 * kind, which has to be known before CWindow is constructed.
 */
#include "framework/views/document_window.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/document.h"
#include "framework/views/mdi_frame.h"

namespace Zalmo {

namespace {

const CWindowBuilder<CDocumentWindow> builder("CDocumentWindow");

}

// The comma sets the kind before the parameters are handed to the base, and overwrites whatever
// kind the caller gave.
CDocumentWindow::CDocumentWindow(CExecutable* supervisor, WindowParameters parameters)
    : CWindow(supervisor, (parameters.kind = kindFor(supervisor), parameters))
{
}

CDocumentWindow::CDocumentWindow(CExecutable* supervisor, const CBuildContext& context)
    : CWindow(supervisor, kindFor(supervisor), context)
{
}

CDocumentWindow::~CDocumentWindow()
{
    CWindow::dispose();
}

int32_t CDocumentWindow::kindFor(CExecutable* supervisor)
{
    return getMDIFrame(supervisor) ? kWin_MDIDocument : kWin_Document;
}

bool CDocumentWindow::handleCommand(const CCommandMessage& message)
{
    if (message.id() != frameworkIDs().windowCloseBox && message.id() != frameworkIDs().closeCommand)
        return CWindow::handleCommand(message);
    auto* document = dynamic_cast<CDocument*>(getParentExecutable());
    // Without a document as parent, the window itself is asked to quit. The request is only noted
    // on the executable; nothing is destroyed here, so a document can still refuse.
    CExecutable& closing = document ? static_cast<CExecutable&>(*document) : *this;
    closing.setQuitRequested(true);
    return true;
}

bool CDocumentWindow::handleMenu(const CMenuMessage& message)
{
    if (message.id() != frameworkIDs().closeCommand)
        return CWindow::handleMenu(message);
    message.enableItem(true);
    return true;
}

}
