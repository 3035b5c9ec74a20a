/*
 * Hands files and folders to the Windows shell, writes file URLs and finds the path behind a shell
 * item. Programs are started only after a check of what is on disk, and the result of the start is
 * dropped. Shell objects met on the way to a shortcut's target are held by unique pointers, so
 * each early return frees them.
 */
#include "framework/platform/files/shell_actions.h"

#include "framework/platform/files/path.h"
#include "framework/platform/files/vol_entry.h"
#include "standins/windows/files.h"
#include "standins/windows/shell.h"
#include "standins/windows/shell_items.h"
#include "standins/windows/window.h"
#include <memory>

namespace Zalmo {

namespace {

// The type of the pointer picks the way to free it: interfaces count references, item lists are
// plain shell memory.
struct Release
{
    void operator()(IUnknown* object) const { object->Release(); }
    void operator()(ITEMIDLIST* item) const { CoTaskMemFree(item); }
};
template <class Object> using Held = std::unique_ptr<Object, Release>;

// Keeps a path with spaces together as one argument.
std::u16string quoted(const std::u16string& path)
{
    return u'"' + path + u'"';
}

// Null when the item is no shortcut.
Held<ITEMIDLIST> targetOf(const ITEMIDLIST* item)
{
    void* found = nullptr;
    const ITEMIDLIST* child = nullptr;
    // The child points into the item's own list, so it is not freed; only the folder is owned.
    if (!SUCCEEDED(SHBindToParent(item, IID_IShellFolder, &found, &child)))
        return nullptr;
    const Held<IShellFolder> folder(static_cast<IShellFolder*>(found));
    if (!SUCCEEDED(folder->GetUIObjectOf(nullptr, 1, &child, IID_IShellLinkW, nullptr, &found)))
        return nullptr;
    const Held<IShellLinkW> link(static_cast<IShellLinkW*>(found));
    ITEMIDLIST* target = nullptr;
    // If this fails the target stays null, and the caller falls back to the item itself.
    link->GetIDList(&target);
    return Held<ITEMIDLIST>(target);
}

}

void openWithApplication(const CVolEntry& document, const CVolEntry& application)
{
    if (document.exists() && application.exists())
        ShellExecuteW(nullptr, u"open", application.widePath().c_str(), quoted(document.widePath()).c_str(),
            nullptr, SW_SHOW);
}

void openFolderInExplorer(const CStr& path)
{
    // The program would run a file, and take a part behind a comma for a command.
    const std::u16string folder = pathFromText(path);
    if (entryKindAt(folder) == EntryKind::Directory)
        ShellExecuteW(nullptr, u"open", u"Explorer", quoted(folder).c_str(), nullptr, SW_SHOW);
}

CStr fileUrl(const CVolEntry& entry)
{
    return entry.exists() ? "file:///" + entry.getPath().withAllReplaced(" ", "%20") : CStr();
}

bool isShortcut(const CVolEntry& entry)
{
    CStr extension = entry.getExtension();
    extension.toLower();
    return extension == "lnk";
}

std::u16string getShellItemPath(const ITEMIDLIST* item)
{
    const Held<ITEMIDLIST> target = targetOf(item);
    // Zeroed first, so that an item without a path gives an empty text.
    char16_t path[MAX_PATH] = {};
    SHGetPathFromIDListW(target ? target.get() : item, path);
    return path;
}

}
