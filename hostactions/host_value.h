#pragma once

#include "hostactions/errors.h"
#include "hostactions/host_suites.h"
#include <type_traits>
#include <utility>

// Owns one descriptor, list or reference of the editor. An empty holder has none; the first thing put into it
// makes one.
template <class Handle> class HostValue
{
public:
    HostValue() = default;
    HostValue(HostValue&& other) noexcept
        : m_handle(other.disown())
    {
    }
    HostValue& operator=(HostValue&& other) noexcept
    {
        std::swap(m_handle, other.m_handle);
        return *this;
    }
    ~HostValue()
    {
        if (m_handle)
            suite().free(m_handle);
    }

    bool isEmpty() const { return !m_handle; }

    // Null while the holder is empty.
    Handle getHandle() const { return m_handle; }

    // Also for a constant holder, since an empty value may be put into another one.
    Handle ensureMade() const
    {
        if (!m_handle)
            checkHostResult(suite().make(&m_handle));
        return m_handle;
    }

    // Takes the handle over and frees the one that it had.
    void adopt(Handle handle)
    {
        if (const Handle former = std::exchange(m_handle, handle))
            checkHostResult(suite().free(former));
    }
    [[nodiscard]] Handle disown() { return std::exchange(m_handle, nullptr); }

    // The holder is empty afterwards, even when the editor refuses to free the value and that is thrown.
    void release() { adopt(nullptr); }

protected:
    static const auto& suite()
    {
        if constexpr (std::is_same_v<Handle, CLxHostDescriptorHandle>)
            return *hostSuites().descriptor;
        else if constexpr (std::is_same_v<Handle, CLxHostListHandle>)
            return *hostSuites().list;
        else
            return *hostSuites().reference;
    }

    template <class... Arguments>
    void put(HostResult (*putter)(Handle, Arguments...), std::type_identity_t<Arguments>... arguments)
    {
        checkHostResult(putter(ensureMade(), arguments...));
    }

    // What a getter of the suite answers.
    template <class Result> Result get(HostResult (*getter)(Handle, Result*)) const
    {
        Result result {};
        checkHostResult(getter(m_handle, &result));
        return result;
    }
    template <class Result> Result get(HostResult (*getter)(Handle, uint32_t, Result*), uint32_t place) const
    {
        Result result {};
        checkHostResult(getter(m_handle, place, &result));
        return result;
    }

private:
    mutable Handle m_handle = nullptr;
};
