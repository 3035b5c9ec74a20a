#pragma once

namespace Zalmo {

// Base of objects that stand in the one list that their class has.
template <class T> class CLink
{
public:
    static T* first() { return s_first; }
    T* next() const { return m_next; }

protected:
    CLink() = default;
    CLink(const CLink&) = delete;
    CLink& operator=(const CLink&) = delete;

    // The object is in the list at most once; null is the end.
    void linkBefore(T* position)
    {
        m_next = position;
        m_previous = position ? position->CLink<T>::m_previous : s_last;
        (m_previous ? m_previous->CLink<T>::m_next : s_first) = static_cast<T*>(this);
        (m_next ? m_next->CLink<T>::m_previous : s_last) = static_cast<T*>(this);
    }
    // Nothing for an object that is not in the list.
    void unlink()
    {
        if (!m_previous && s_first != this)
            return;
        (m_previous ? m_previous->CLink<T>::m_next : s_first) = m_next;
        (m_next ? m_next->CLink<T>::m_previous : s_last) = m_previous;
        m_previous = m_next = nullptr;
    }

private:
    inline static T* s_first = nullptr;
    inline static T* s_last = nullptr;

    T* m_previous = nullptr;
    T* m_next = nullptr;
};

}
