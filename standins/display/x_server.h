#pragma once

#include <functional>
#include <string>

struct SDL_SysWMmsg;
struct SDL_Window;

// What SDL does not find out about an X server.
namespace XServer {

// The text that was copied last, however long it is. This program may be the one that is asked for it:
// `answer` has it look after such requests.
std::string readClipboard(const std::function<void()>& answer);
// Left alone, the process would be taken apart in the midst of a script when the server has gone. `isGone`
// becomes true then.
void outliveServer(SDL_Window* window, bool& isGone);
// SDL fails on the events that a server has left behind: this is to be asked before it takes them.
bool hasHungUp(SDL_Window* window);
// Another program may have destroyed it.
bool tellsOfDestroyedWindow(const SDL_SysWMmsg& message);
// What is down on the keyboard, also when the window manager keeps it to itself. Empty when nothing is.
std::string heldKeys();
// As all programs there take it; 96 is the usual size.
int dotsPerInch();

}
