/*
 * Sets a device context's scale on construction and, if that changed the transform, puts the saved
 * transform and graphics mode back on destruction.
 */
#include "framework/platform/temporary_gdi_matrix.h"
#include <cmath>

namespace {

bool isNearly(double value, double wanted)
{
    return std::abs(value - wanted) <= 5e-5;
}

}

stSetTemporaryGDIMatrix::stSetTemporaryGDIMatrix(HDC context, double scale)
    : m_context(context)
    , m_savedMode(GetGraphicsMode(context))
{
    SetGraphicsMode(context, GM_ADVANCED);
    GetWorldTransform(context, &m_saved);
    if (isNearly(m_saved.eM11, scale) && isNearly(m_saved.eM22, scale))
        return;
    XFORM transform = m_saved;
    transform.eM11 = transform.eM22 = static_cast<float>(scale);
    m_isChanged = SetWorldTransform(context, &transform);
}

stSetTemporaryGDIMatrix::~stSetTemporaryGDIMatrix()
{
    if (!m_isChanged)
        return;
    // The transform goes first, because SetWorldTransform works only in the advanced mode that the
    // next line may leave.
    SetWorldTransform(m_context, &m_saved);
    SetGraphicsMode(m_context, m_savedMode);
}
