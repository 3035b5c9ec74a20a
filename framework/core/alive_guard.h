#pragma once

namespace Zalmo {

class AliveGuardBase;

// Base of every object that a message, an event or a callback may destroy while its sender still goes on. It
// is a virtual base only of the two that a menu joins: thousands of tables to fill at each start are the
// price.
class Guarded
{
protected:
    Guarded() = default;
    Guarded(const Guarded&) { }
    Guarded& operator=(const Guarded&) { return *this; }
    ~Guarded();
    // For an object that is destroyed while its memory stays: its guards learn of it now.
    void loseGuards();

private:
    friend AliveGuardBase;
    mutable AliveGuardBase* m_guards = nullptr;
};

// The part of an object that ends with it. A class that is only ever a part of a guarded object, without
// being one itself, has an overload that leads to that object.
template <class T> const Guarded* lifeOf(const T* object)
{
    return object;
}

class AliveGuardBase
{
protected:
    explicit AliveGuardBase(const Guarded* object) { watch(object); }
    ~AliveGuardBase() { unwatch(); }

    void watch(const Guarded* object);
    void unwatch();
    const Guarded* watched() const { return m_object; }

private:
    friend Guarded;
    const Guarded* m_object = nullptr;
    AliveGuardBase* m_previous = nullptr;
    AliveGuardBase* m_next = nullptr;
};

// Tells whether an object still lives. Whatever goes on after it has called out holds one and stops when the
// object is gone:
//
//     const AliveGuard self(*this);
//     sendClick();
//     if (!self)
//         return;
//
// It is also the pointer to keep to an object that other code may delete. Main thread only.
template <class T> class AliveGuard : private AliveGuardBase
{
public:
    AliveGuard()
        : AliveGuard(nullptr)
    {
    }
    explicit AliveGuard(T& object)
        : AliveGuard(&object)
    {
    }
    explicit AliveGuard(T* object)
        : AliveGuardBase(lifeOf(object))
        , m_pointer(object)
    {
    }
    AliveGuard(const AliveGuard& other)
        : AliveGuard(other.get())
    {
    }
    AliveGuard& operator=(const AliveGuard& other) { return *this = other.get(); }
    AliveGuard& operator=(T* object)
    {
        unwatch();
        watch(lifeOf(object));
        m_pointer = object;
        return *this;
    }

    // Null when the object is gone.
    T* get() const { return watched() ? m_pointer : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return watched(); }

private:
    T* m_pointer;
};

}
