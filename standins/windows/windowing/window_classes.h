#pragma once

#include "standins/windows/cursor.h"
#include "standins/windows/window_class.h"
#include <memory>
#include <string>
#include <vector>

struct WindowClass
{
    std::u16string name;
    HINSTANCE instance = nullptr;
    UINT style = 0;
    WNDPROC procedure = nullptr;
    INT extraBytes = 0;
    HCURSOR cursor = LoadCursorW(nullptr, IDC_ARROW);
    HBRUSH background = nullptr;
    ATOM atom = 0;
};

// The classes there are. Windows keep theirs, whatever happens to it here.
class WindowClasses
{
public:
    // Never destroyed: windows are still made and deleted while the process ends.
    static WindowClasses& instance();

    // An atom of 0 says that the name is taken.
    ATOM add(WindowClass description);
    // A name or an atom in place of the pointer. The system's own classes serve every instance.
    std::shared_ptr<const WindowClass> find(const WCHAR* name, HINSTANCE instance) const;
    void remove(const WindowClass& removed);

private:
    WindowClasses();

    std::vector<std::shared_ptr<const WindowClass>> m_classes;
    ATOM m_lastAtom = 0xC000;
};
