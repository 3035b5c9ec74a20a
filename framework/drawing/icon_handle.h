/*
 * Holds one icon as its sole owner, destroys it along with the object and remembers its size once
 * measured.
 */
#pragma once

#include "framework/core/values/point.h"
#include "framework/core/values/rect.h"
#include "standins/windows/types.h"
#include <cstdint>
#include <memory>
#include <optional>
#include <type_traits>

namespace Zalmo {

// Owns an icon of the system.
class CIconHandle
{
public:
    CIconHandle() = default;
    // Takes the icon over, so nobody else may destroy it.
    explicit CIconHandle(HICON icon)
        : m_icon(icon)
    {
    }
    // From the plug-in's resources, in the given size.
    CIconHandle(uint16_t resourceId, int32_t width, int32_t height);

    HICON get() const { return m_icon.get(); }
    explicit operator bool() const { return bool(m_icon); }
    CPoint getSize() const;
    CRect getBounds() const { return { 0, 0, getSize().x, getSize().y }; }

private:
    struct Deleter
    {
        void operator()(HICON icon) const;
    };

    std::unique_ptr<std::remove_pointer_t<HICON>, Deleter> m_icon;
    // Mutable because the const getSize fills it in; a move takes it along with the icon.
    mutable std::optional<CPoint> m_size;
};

}
