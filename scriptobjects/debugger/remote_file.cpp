#include "scriptobjects/debugger/remote_file.h"

#include "scriptobjects/debugger/ide_link.h"
#include "standins/engine/file.h"
#include <limits>

namespace VxObjects {

bool runFileRemotely(const VxCore::String& target, const VxCore::FileSpec& file, const VxCore::String* source,
    Linkora* endpoint)
{
    endpoint = endpoint ? endpoint : Linkora::mainEndpoint();
    VxCore::String text = source ? *source : VxCore::String();
    const bool isRead =
        source || VxCore::File(file).getContent(text, std::numeric_limits<int32_t>::max()) == VxCore::kDone;
    if (!endpoint || !isRead)
        return false;

    const VoString whole = target.toUtf8();
    const std::size_t comma = std::min(whole.find(','), whole.size());
    const VoString engine = whole.substr(std::min(comma + 1, whole.size()));
    Linkora::Message message;
    message.type = "Debug";
    message.target = whole.substr(0, comma);
    if (message.target.find("#cvst") == VoString::npos)
        message.target += "#cvst";
    message.addHeader("ProtocolVersion", kProtocolVersion);
    message.addHeader("Command", "RunFile");
    message.addHeader("File", file.getAbsoluteURI(true).toUtf8());
    if (!engine.empty())
        message.addHeader("Engine", engine);
    message.body = text.toUtf8();
    return endpoint->send(message, Linkora::Launch::No);
}

}
