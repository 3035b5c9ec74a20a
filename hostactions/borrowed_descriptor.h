/*
 * Lends an editor's handle to a CLxHostDescriptor for reading only, without taking over its
 * ownership.
 */
#pragma once

#include "hostactions/host_descriptor.h"
#include <tuple>

// Reads a descriptor that stays the editor's.
class BorrowedDescriptor
{
public:
    explicit BorrowedDescriptor(CLxHostDescriptorHandle handle) { m_holder.adopt(handle); }
    BorrowedDescriptor(const BorrowedDescriptor&) = delete;
    BorrowedDescriptor& operator=(const BorrowedDescriptor&) = delete;
    // The body runs before m_holder is destroyed, so the holder has let go of the handle by then.
    ~BorrowedDescriptor() { std::ignore = m_holder.disown(); }

    const CLxHostDescriptor& operator*() const { return m_holder; }

private:
    CLxHostDescriptor m_holder;
};
