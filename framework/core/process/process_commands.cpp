#include "framework/core/messages/menu_message.h"
#include "framework/core/process/key_handler.h"
#include "framework/core/process/process.h"
#include "framework/core/process/undo_handler.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/framework_ids.h"
#include <algorithm>

namespace Zalmo {

namespace {

struct UndoCommand
{
    CObjID FrameworkIDs::*id;
    bool (CUndoHandler::*canRun)();
    void (CUndoHandler::*run)();
    // Null for the commands whose menu item keeps its text.
    CStr (CUndoHandler::*getText)();
};

constexpr UndoCommand kUndoCommands[] = {
    { &FrameworkIDs::undoCommand, &CUndoHandler::canUndo, &CUndoHandler::undo, &CUndoHandler::getUndoText },
    { &FrameworkIDs::redoCommand, &CUndoHandler::canRedo, &CUndoHandler::redo, &CUndoHandler::getRedoText },
    { &FrameworkIDs::stepBackwardCommand, &CUndoHandler::canUndo, &CUndoHandler::undo, nullptr },
    { &FrameworkIDs::stepForwardCommand, &CUndoHandler::canRedo, &CUndoHandler::redo, nullptr },
};

const UndoCommand* findUndoCommand(CObjID id)
{
    const auto command = std::ranges::find(
        kUndoCommands, id, [](const UndoCommand& command) { return frameworkIDs().*command.id; });
    return command == std::end(kUndoCommands) ? nullptr : command;
}

bool offer(const CMenuMessage& message, const CStr& text)
{
    if (text.isEmpty())
        return false;
    message.enableItem(true);
    message.setItemText(text);
    return true;
}

}

bool CProcess::handleCommand(const CCommandMessage& message)
{
    if (message.id() == frameworkIDs().quitCommand) {
        if (CExecutable* running = getCurrentExecutable())
            running->requestQuit(true);
        else
            setQuitRequested(true);
        return true;
    }

    CUndoHandler* handler = getUndoHandler();
    if (!handler)
        return false;
    if (message.id() == frameworkIDs().undoRedoCommand) {
        if (!handler->canUndo() && !handler->canRedo())
            return false;
        handler->undoOrRedo();
        return true;
    }
    const UndoCommand* command = findUndoCommand(message.id());
    if (!command)
        return false;
    if ((handler->*command->canRun)())
        (handler->*command->run)();
    return true;
}

bool CProcess::handleMenu(const CMenuMessage& message)
{
    CUndoHandler* handler = isAppActive() && !ViewHooks::current().isModal() ? getUndoHandler() : nullptr;
    if (!handler)
        return false;
    if (message.id() == frameworkIDs().undoRedoCommand)
        return offer(message, handler->isUndoNext() ? handler->getUndoText() : handler->getRedoText());
    const UndoCommand* command = findUndoCommand(message.id());
    if (!command)
        return false;
    if (command->getText)
        return offer(message, (handler->*command->getText)());
    if (!(handler->*command->canRun)())
        return false;
    message.enableItem(true);
    return true;
}

bool CProcess::handleKey(const CKeyboardMessage& message)
{
    return ViewHooks::current().handleKey(message);
}

bool CProcess::translateKey(const MSG& message)
{
    const bool isKeyDown = message.message == WM_KEYDOWN || message.message == WM_SYSKEYDOWN;
    if (!isKeyDown || !getKeyHandler())
        return false;
    notifyKeyHandler(true, false);
    return getKeyHandler()->handleKey(message);
}

CKeyHandler* CProcess::getKeyHandler()
{
    if (!m_keyHandler)
        m_keyHandler = makeKeyHandler();
    return m_keyHandler.get();
}

CUndoHandler* CProcess::getUndoHandler()
{
    if (!m_undoHandler)
        m_undoHandler = makeUndoHandler();
    return m_undoHandler.get();
}

std::unique_ptr<CKeyHandler> CProcess::makeKeyHandler()
{
    return nullptr;
}

std::unique_ptr<CUndoHandler> CProcess::makeUndoHandler()
{
    return nullptr;
}

void CProcess::notifyKeyHandler(bool isKey, bool isStateChange)
{
    if (CKeyHandler* handler = getKeyHandler())
        handler->notify(isKey, isStateChange);
}

}
