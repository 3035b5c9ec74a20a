#pragma once

#include "scriptobjects/linkora/linkora.h"
#include "standins/engine/file_spec.h"
#include <optional>

namespace VxObjects {

// What messaging needs of the system around it.

// The user's language and country, such as "de_de"; the language alone when there is no country.
VoString localeCode();
// For waits: of a clock that is never set, and that stands still while the machine sleeps.
double nowMilliseconds();
// Since 1970.
int64_t nowSeconds();
// The time of day; now without a time.
VoString timeText(int64_t seconds);

bool isProcessAlive(uint32_t processId);
// The parameters of this process, with a blank between.
VoString ownCommandLine();

// A program, or a web address, which is told who sends it. Answers the process's id, 0 for an address, and
// nothing when it did not work.
std::optional<uint32_t> launchApplication(
    std::string_view path, std::string_view arguments, Linkora::Activate activate);
// What a link leads to; any other path as it is.
VoString resolveShortcut(std::string_view path);

// A file or folder that all programs share, by its path in "Oxbel". Empty on a system that has no place for
// it.
VxCore::FileSpec sharedFile(const VxCore::String& path);

// The main window of the class, or the first window of the same program that a user can work with.
enum class FrontWindow : uint8_t { Main, AnyUsable };
void bringToFront(std::string_view windowClass, FrontWindow wanted);

}
