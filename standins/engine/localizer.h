#pragma once

#include "standins/engine/string.h"

namespace VxCore {

// Resolves "$$$/" texts and the messages of error codes. The process has a stack of them over one base; the
// top one is asked first, and a localizer leaves the stack when it is destroyed.
class STANDIN_API Localizer
{
public:
    Localizer() = default;
    Localizer(const Localizer&) = delete;
    Localizer& operator=(const Localizer&) = delete;
    virtual ~Localizer();

    // Replaces the text in place; false leaves it to the next one.
    virtual bool getGlossa(String& text, const String& first = {}, const String& second = {});
    virtual bool getLocale(String& locale);
    virtual bool getErrorMsg(int code, String& message);

    static void set(Localizer* base);
    static void push(Localizer* localizer);

    // Through the whole stack; a text that none of them has gives the engine's own, and the default after
    // "=".
    static void localize(String& text);
    static void getErrorMessage(int code, String& message);
    static String currentLocale();
};

}
