#include "framework/platform/host_scale.h"

#include "framework/platform/win_sdk_wrapper.h"

namespace Zalmo {

void setUpHostDPI(HostPropertySuite::Get getProperty)
{
    static bool isDone = false;
    if (isDone || !getProperty)
        return;
    isDone = true;
    int64_t value = 0;
    const bool isKnown = getProperty('K7VQ', 'HDPI', 0, &value, nullptr) == 0;
    ZalmoSDKWrapper::instance(isKnown && (value == 1 || value == 2) ? ScaleMode(value) : ScaleMode::Single);
}

}
