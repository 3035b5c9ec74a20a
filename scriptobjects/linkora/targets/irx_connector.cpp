/*
 * Supplies the connector with the programs and groups of a shared XML file, and makes such a
 * connector the registry of the process. The time at which the file was written decides whether it
 * has to be read again. A file that cannot be read or parsed gives no targets but a message with
 * its path.
 */
#include "scriptobjects/linkora/targets/irx_connector.h"

#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/targets/target_configuration.h"
#include "standins/engine/error.h"
#include "standins/engine/file.h"
#include "standins/engine/xml.h"
#include "standins/windows/files.h"
#include <limits>

namespace VxObjects {

namespace {

VxCore::FileSpec configurationFile()
{
    return sharedFile(u"Linkora/Targets.xml");
}

// Joins the two halves of the file time into one number. 0 stands for a file whose attributes
// cannot be had, such as a missing one.
uint64_t timeOf(const VxCore::FileSpec& file)
{
    WIN32_FILE_ATTRIBUTE_DATA data = {};
    if (!GetFileAttributesExW(file.getPath().data(), GetFileExInfoStandard, &data))
        return 0;
    return uint64_t { data.ftLastWriteTime.dwHighDateTime } << 32 | data.ftLastWriteTime.dwLowDateTime;
}

}

bool IRXConnector::hasChanged() const
{
    // Any difference counts, not just a later time: an older file may have been put back, or the
    // file may have appeared or gone.
    return timeOf(configurationFile()) != m_time;
}

LinkoraConnector::Targets IRXConnector::load()
{
    const VxCore::FileSpec file = configurationFile();
    // Taken before the content is read. If the file is written in between, the times differ at the
    // next look and it is read again; taken afterwards, that change would go unnoticed.
    m_time = timeOf(file);
    if (m_time == 0)
        return {};
    VxCore::String text;
    VxCore::Error error;
    if (const int code = VxCore::File(file).getContent(text, std::numeric_limits<int32_t>::max()))
        error.push(code);
    // Parsing is tried only after successful reading, and either failure ends in the message
    // below.
    const auto configuration = error.isEmpty() ? VxCore::XML::parse(text, &error) : std::nullopt;
    if (!configuration)
        return { {}, {}, (file.getPath() + u": " + error.getFullText()).toUtf8() };
    return { readPrograms(*configuration), readGroups(*configuration), {} };
}

bool selectRegistry(std::string_view name)
{
    const auto current = getTargetRegistry();
    if (name == "refresh" || name == "removeAll") {
        if (current)
            current->refresh();
        return current != nullptr;
    }
    if (!name.empty() && name != "default" && name != "IRX")
        return false;
    // A connector of this kind that is there already stays, with the paths and processes it has
    // noted. The cast gives null without any registry as well, and then one is made.
    if (!dynamic_cast<IRXConnector*>(current.get())) {
        setTargetRegistry(std::make_shared<IRXConnector>());
        adoptDigestSettings(Linkora::Specifier(Linkora::mainEndpointName()));
    }
    return true;
}

}
