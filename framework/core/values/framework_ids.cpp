#include "framework/core/values/framework_ids.h"

namespace Zalmo {

const FrameworkIDs& frameworkIDs()
{
    static const FrameworkIDs ids;
    return ids;
}

namespace {

[[maybe_unused]] const FrameworkIDs& internedAtLoad = frameworkIDs();

}

}
