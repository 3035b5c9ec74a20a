#pragma once

#include "standins/host/suites.h"

namespace Zalmo {

// Makes the wrapper of the system's calls with the scale of the host's interface, once there is a host to
// ask. To be called at the start of every job: it must come before the first window.
void setUpHostDPI(HostPropertySuite::Get getProperty);

}
