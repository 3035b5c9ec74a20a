#pragma once

#include "standins/windows/window_class.h"
#include <memory>

namespace Zalmo {

class CStr;
struct WindowClassRegistration;

// The name under which windows of a kind are registered: the process's own, or else the framework's.
const char* windowClassName(int32_t kind);

// A window class of the system, registered as long as the object lives. Processes may give several kinds of
// windows one name; classes that are equal in all they say share one registration.
class CWinClass
{
public:
    CWinClass(const CStr& name, UINT style, WNDPROC procedure);
    virtual ~CWinClass();

    const char16_t* getName() const;
    ATOM getAtom() const;

private:
    std::shared_ptr<const WindowClassRegistration> m_registration;
};

// The classes that windows choose from are services (CServiceT), so each is registered by its first window.

// Top-level windows.
class CWindowClass : public CWinClass
{
public:
    CWindowClass();
    CWindowClass(const CStr& name, UINT style);
};

class CChildWindowClass : public CWindowClass
{
public:
    CChildWindowClass();
};

class CLayeredWindowClass : public CWindowClass
{
public:
    CLayeredWindowClass();
};

// Documents inside an MDI client.
class CMDIDocClass : public CWinClass
{
public:
    CMDIDocClass();
    CMDIDocClass(const CStr& name, UINT style);
};

}
