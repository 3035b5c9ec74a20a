#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

// The call of a function that a movie publishes. Calls and what they give travel as texts:
//
//     <invoke name="zoom" returntype="xml"><arguments><number>2</number></arguments></invoke>
//     <object><property id="width"><string>4 cm</string></property></object>
struct MoviraPlayerCall
{
    String functionName;
    Array arguments;
    String returnType = "xml";

    // Error 25 says what the text lacks.
    static MoviraPlayerCall parse(const String& text);
    // Error 19 for a value that has no form as a text, and for an object inside itself.
    String serialize() const;

    // For the log, as a script would write it.
    String getDisplayText() const;
};

// The same for what the function gives. The empty text stands for undefined.
Variant parsePlayerValue(const String& text);
String serializePlayerValue(const Variant& value);
String getDisplayText(const Variant& value);

}
