#pragma once

#include "framework/core/lasting.h"
#include <memory>

namespace Zalmo {

// A holder of an object that exists once in the process. The live ones form a list, newest first, and go
// together when the host unloads the plug-in. Main thread only.
class CService
{
public:
    virtual ~CService() { leaveList(); }
    // Deletes the object. The holder stays, and the next use makes a new one.
    virtual void destroy() = 0;

    static void destroyAll();

protected:
    void becomeNewest();

private:
    void leaveList();

    CService* m_next = nullptr;
};

// The one T of the process, made by its first use.
template <class T> class CServiceT : public CService
{
public:
    // Null while there is none and none is to be made.
    static T* get(bool create) { return holder().getInstance(create); }
    static CServiceT& holder() { return lasting<&CServiceT::make>(); }

    void destroy() override { m_instance.reset(); }
    virtual void create() { m_instance = std::make_unique<T>(); }
    virtual void recreate()
    {
        if (!m_instance)
            return;
        destroy();
        create();
    }

    T* getInstance(bool create)
    {
        if (!m_instance && create) {
            this->create();
            becomeNewest();
        }
        return m_instance.get();
    }
    void clear() { destroy(); }

protected:
    std::unique_ptr<T> m_instance;

private:
    static CServiceT make() { return {}; }
};

}
