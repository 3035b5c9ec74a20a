#include "plugin/host_version.h"

#include "hostactions/events.h"
#include "hostactions/host_reference.h"
#include "hostactions/identifiers.h"
#include <tuple>

namespace {

void readApplicationProperty(HostID key, CLxHostDescriptor& result)
{
    CLxHostReference reference;
    reference.putPropertyKey(key);
    reference.putEnumerated('capp', 'Ordn', 'Trgt');
    getHostObject(reference, result);
}

}

int32_t checkHostVersion()
{
    try {
        HostID limitedKey = hostStringIDToTypeID("limited");
        CLxHostDescriptor limited;
        readApplicationProperty(limitedKey, limited);
        int32_t required = limited.getBoolean(limitedKey) ? 3 : 7;

        CLxHostDescriptor answer;
        CLxHostDescriptor version;
        readApplicationProperty('HstV', answer);
        if (answer.getObject('HstV', version) != 'Vrsn')
            return 'fbar';
        std::tuple found { version.getInteger('VrsM'), version.getInteger('VrsN'),
            version.getInteger('VrsF') };
        return found >= std::tuple(required, 0, 0) ? 0 : 'PiH0';
    } catch (...) {
        return 'fbar';
    }
}
