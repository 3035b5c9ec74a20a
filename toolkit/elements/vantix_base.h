#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

// Kinds of log lines.
enum LogKind {
    kLogWarnings = 2,
    kLogErrors = 4,
    kLogLifecycle = 8,
    kLogProperties = 16,
    kLogScriptEvents = 32,
    kLogFrameworkEvents = 64,
};

// The toolkit object, the scripts' "Vantix".
class VantixBase : public LiveObject
{
public:
    VantixBase();
    ~VantixBase() override;

    // Null before the toolkit's start.
    static VantixBase* getInstance();

    virtual bool isLoggingEnabled(int kind) const { return false; }
    virtual int log(int kind, const String& text) { return VxCore::kDone; }
};

}
