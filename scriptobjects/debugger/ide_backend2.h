#pragma once

#include "scriptobjects/debugger/ide_backend.h"

namespace VxObjects {

// Adds what the application itself has to say.
class IDEBackend2 : public IDEBackend
{
public:
    using IDEBackend::IDEBackend;

    // "poll" with @disable suspends polling, once more for each time, or takes that back; "use-xml" makes all
    // notices XML. Any other element goes to the IDE when it runs.
    void sendXML(const VxCore::XML& element);
    void sendXMLText(const VxCore::String& text, VxCore::Error* error = nullptr);
};

}
