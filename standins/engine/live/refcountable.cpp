/*
 * Deletes an object when its last reference goes; the negative count meanwhile keeps a release
 * during destruction from deleting it twice.
 */
#include "standins/engine/refcountable.h"
#include <limits>

namespace VxCore {

namespace {

constexpr int kBeingDestroyed = std::numeric_limits<int>::min() / 2;

}

Refcountable::~Refcountable() = default;

void Refcountable::release()
{
    if (m_references.fetch_sub(1, std::memory_order_acq_rel) != 1)
        return;
    m_references.store(kBeingDestroyed, std::memory_order_relaxed);
    delete this;
}

}
