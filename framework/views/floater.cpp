#include "framework/views/floater.h"

#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CWindowBuilder<CFloater> floaterBuilder("CFloater");
const CWindowBuilder<CToolbar> toolbarBuilder("CToolbar");

WindowParameters ofKind(WindowParameters parameters, int32_t kind)
{
    parameters.kind = kind;
    return parameters;
}

}

CFloater::CFloater(CExecutable* supervisor, const WindowParameters& parameters)
    : CWindow(supervisor, ofKind(parameters, kWin_Palette))
{
}

CFloater::CFloater(CExecutable* supervisor, const CBuildContext& context)
    : CWindow(supervisor, kWin_Palette, context)
{
}

CFloater::~CFloater()
{
    CWindow::dispose();
}

CToolbar::CToolbar(CExecutable* supervisor, const WindowParameters& parameters)
    : CWindow(supervisor, ofKind(parameters, kWin_Toolbar))
{
}

CToolbar::CToolbar(CExecutable* supervisor, const CBuildContext& context)
    : CWindow(supervisor, kWin_Toolbar, context)
{
}

CToolbar::~CToolbar()
{
    CWindow::dispose();
}

bool CToolbar::handleKey(const CKeyboardMessage& message)
{
    if (!isVisible() || !isActive() || !isEnabled() || !message.isEnterChar() || !isInTargetChain())
        return CWindow::handleKey(message);
    // Only until it gives the keyboard back.
    const bool isAnswer = takesAnswers();
    const AliveGuard self(*this);
    passTargetUp(Resign::Ask);
    if (self && isAnswer)
        answerKey(message);
    return true;
}

}
