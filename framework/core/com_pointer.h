#pragma once

#include <utility>

namespace Zalmo {

// Holds a reference to an object of COM.
template <class T> class ComPointer
{
public:
    ComPointer() = default;
    explicit ComPointer(T* object)
        : m_object(object)
    {
        if (m_object)
            m_object->AddRef();
    }
    ComPointer(const ComPointer& other)
        : ComPointer(other.m_object)
    {
    }
    ComPointer(ComPointer&& other) noexcept
        : m_object(std::exchange(other.m_object, nullptr))
    {
    }
    ComPointer& operator=(ComPointer other) noexcept
    {
        std::swap(m_object, other.m_object);
        return *this;
    }
    ~ComPointer()
    {
        if (m_object)
            m_object->Release();
    }

    // Takes over the reference that a call has handed out, or that a new object has.
    static ComPointer adopt(T* object)
    {
        ComPointer pointer;
        pointer.m_object = object;
        return pointer;
    }
    T* release() { return std::exchange(m_object, nullptr); }

    T* get() const { return m_object; }
    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    explicit operator bool() const { return m_object; }

private:
    T* m_object = nullptr;
};

}
