#pragma once

#include "standins/windows/types.h"

namespace Plexa {

// How COM clients see an error code.
HRESULT errorToHRESULT(int code);

}
