#pragma once

#include "standins/export.h"
#include <atomic>
#include <utility>

namespace VxCore {

// Starts with one reference, which belongs to the maker of the object. While it is being destroyed the count
// reads 0, and references taken and given back meanwhile change nothing.
class STANDIN_API Refcountable
{
public:
    Refcountable(const Refcountable&) = delete;
    Refcountable& operator=(const Refcountable&) = delete;
    virtual ~Refcountable();
    virtual void release();

    void addRef() const { m_references.fetch_add(1, std::memory_order_relaxed); }
    int referenceCount() const
    {
        int references = m_references.load(std::memory_order_relaxed);
        return references > 0 ? references : 0;
    }

protected:
    Refcountable() = default;

private:
    mutable std::atomic<int> m_references { 1 };
};

// An owning reference. Assignment takes the new object before it lets the old one go, so that an object
// may be assigned to the reference that already holds it.
template <class T> class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) { }
    Ref(T* object)
        : m_object(object)
    {
        if (m_object)
            m_object->addRef();
    }
    Ref(const Ref& other)
        : Ref(other.m_object)
    {
    }
    template <class U>
    Ref(const Ref<U>& other)
        : Ref(static_cast<T*>(other.get()))
    {
    }
    Ref(Ref&& other) noexcept
        : m_object(std::exchange(other.m_object, nullptr))
    {
    }
    ~Ref() { reset(); }

    // Takes over the reference with which the object was made.
    static Ref adopt(T* object)
    {
        Ref result;
        result.m_object = object;
        return result;
    }

    Ref& operator=(Ref other) noexcept
    {
        std::swap(m_object, other.m_object);
        return *this;
    }

    void reset() noexcept
    {
        T* object = std::exchange(m_object, nullptr);
        if (!object)
            return;
        try {
            object->release();
        } catch (...) {
            // Letting go of an object never fails.
        }
    }

    T* get() const { return m_object; }
    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    explicit operator bool() const { return m_object != nullptr; }
    friend bool operator==(const Ref& left, const Ref& right) { return left.m_object == right.m_object; }
    template <class U> friend bool operator==(const Ref& left, const U* right)
    {
        return left.m_object == right;
    }

private:
    T* m_object = nullptr;
};

}
