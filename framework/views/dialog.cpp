/*
 * Defines the two modal kinds of window and makes both known to the builders. Each can be made
 * from parameters or from a description, and both ways fix the kind before CWindow is constructed.
 */
#include "framework/views/dialog.h"

#include "framework/core/messages/menu_message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CWindowBuilder<CDialog> dialogBuilder("CDialog");
const CWindowBuilder<CAlert> alertBuilder("CAlert");

WindowParameters ofKind(WindowParameters parameters, int32_t kind)
{
    // Works on a copy, so the caller's parameters keep their own kind and autoOpen.
    parameters.kind = kind;
    parameters.autoOpen = false;
    return parameters;
}

}

CDialog::CDialog(CExecutable* supervisor, const WindowParameters& parameters)
    : CWindow(supervisor, ofKind(parameters, kWin_Dialog))
{
}

CDialog::CDialog(CExecutable* supervisor, const CBuildContext& context)
    : CWindow(supervisor, kWin_Dialog, context)
{
}

CDialog::~CDialog()
{
    CWindow::dispose();
}

bool CDialog::handleMenu(const CMenuMessage& message)
{
    // This one menu is enabled here without asking CWindow; the others take the usual way.
    if (message.id() != frameworkIDs().appleMenu)
        return CWindow::handleMenu(message);
    message.enableItem(true);
    return true;
}

CAlert::CAlert(CExecutable* supervisor, const WindowParameters& parameters)
    : CWindow(supervisor, ofKind(parameters, kWin_Alert))
{
}

CAlert::CAlert(CExecutable* supervisor, const CBuildContext& context)
    : CWindow(supervisor, kWin_Alert, context)
{
}

CAlert::~CAlert()
{
    CWindow::dispose();
}

}
