#pragma once

#include "framework/core/errors/exception.h"

namespace Zalmo {

// The host refused something; the explanation is chosen by its result.
class CLumivorexError : public CException
{
public:
    explicit CLumivorexError(int16_t result = 0)
        : m_result(result)
    {
    }

    int16_t result() const { return m_result; }
    CStr explanationKey() const override;

private:
    int16_t m_result;
};

}
