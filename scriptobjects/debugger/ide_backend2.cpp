/*
 * Sorts the application's own elements into settings of the back end and notices for the IDE.
 */
#include "scriptobjects/debugger/ide_backend2.h"

#include "scriptobjects/debugger/ide_backend_data.h"

namespace VxObjects {

void IDEBackend2::sendXML(const VxCore::XML& element)
{
    IDEBackendData& data = getData();
    // Two disables need two releases before polling resumes, and a surplus release stays at 0.
    // PollingPause counts in the same number.
    if (element.getName() == u"poll")
        data.suspended = std::max(data.suspended + (element.isTrue(u"@disable") ? 1 : -1), 0);
    else if (element.getName() == u"use-xml")
        data.link.usesXML = true;
    else if (data.link.isRunning())
        data.link.notify(nullptr, element);
}

void IDEBackend2::sendXMLText(const VxCore::String& text, VxCore::Error* error)
{
    if (const auto element = VxCore::XML::parse(text, error))
        sendXML(*element);
}

}
