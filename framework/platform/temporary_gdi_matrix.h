#pragma once

#include "standins/windows/device_context.h"

// Gives a device context another scale for a scope. What it has of shear and offset stays.
class stSetTemporaryGDIMatrix
{
public:
    stSetTemporaryGDIMatrix(HDC context, double scale);
    ~stSetTemporaryGDIMatrix();
    stSetTemporaryGDIMatrix(const stSetTemporaryGDIMatrix&) = delete;
    stSetTemporaryGDIMatrix& operator=(const stSetTemporaryGDIMatrix&) = delete;

private:
    HDC m_context;
    INT m_savedMode;
    XFORM m_saved {};
    bool m_isChanged = false;
};
