#pragma once

#include "framework/core/text/string.h"
#include <string>

struct ITEMIDLIST;

// What the shell does with files for the user. The shell does not report whether it worked.

namespace Zalmo {

class CVolEntry;

void openWithApplication(const CVolEntry& document, const CVolEntry& application);
void openFolderInExplorer(const CStr& path);

// Empty when the entry does not exist.
CStr fileUrl(const CVolEntry& entry);
bool isShortcut(const CVolEntry& entry);
// There are none on this system.
constexpr bool isAlias(const CVolEntry&)
{
    return false;
}
// The path of an item of the shell, or of what it leads to when it is a shortcut; empty without one.
std::u16string getShellItemPath(const ITEMIDLIST* item);

}
