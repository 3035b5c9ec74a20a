#include "scriptobjects/linkora/diagnostics.h"

#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/transport/identity.h"
#include "scriptobjects/linkora/transport/linkora_thread.h"
#include <algorithm>

namespace VxObjects {

namespace {

// Messages may hold what would end a field or the line.
VoString without(std::string_view separators, std::string_view field)
{
    VoString text(field);
    std::ranges::replace_if(
        text, [&](char byte) { return separators.find(byte) != separators.npos; }, ' ');
    return text;
}

void addEntry(
    VoString& out, std::string_view path, char hasChildren, std::string_view label, std::string_view value)
{
    out.append(without(";\n", path)).append(1, ';').append(1, hasChildren).append(1, ';');
    out.append(without(";\n", label)).append(1, ';').append(without("\n", value)).append(";\n");
}

VoString orUndefined(std::string_view text)
{
    return VoString(text.empty() ? "undefined" : text);
}

}

void addSection(VoString& out, std::string_view path, std::string_view label, std::string_view value)
{
    addEntry(out, path, '1', label, value);
}

void addLeaf(VoString& out, std::string_view path, std::string_view label, std::string_view value)
{
    addEntry(out, path, '0', label, value);
}

std::optional<DiagnosticsEntry> parseEntry(std::string_view& text)
{
    const std::size_t end = std::min(text.find('\n'), text.size());
    std::string_view line = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));

    std::string_view fields[3];
    for (std::string_view& field : fields) {
        const std::size_t semicolon = line.find(';');
        if (semicolon == line.npos)
            return {};
        field = line.substr(0, semicolon);
        line.remove_prefix(semicolon + 1);
    }
    const auto& [path, hasChildren, label] = fields;
    if (path.empty() || label.empty() || (hasChildren != "0" && hasChildren != "1"))
        return {};
    return DiagnosticsEntry { VoString(path), hasChildren == "1", VoString(label),
        VoString(line.substr(0, line.find(';'))) };
}

void describeMessage(VoString& out, std::string_view path, const Linkora::Message& message)
{
    using Message = Linkora::Message;

    const auto time = [](int64_t seconds) { return seconds ? timeText(seconds) : "undefined"; };
    const auto serialOrNone = [](uint32_t serial) {
        return serial == Message::kNone ? "undefined" : std::to_string(serial);
    };

    const VoString number = std::to_string(message.serial);
    const VoString entry = VoString(path) + "/msg" + number;
    addSection(out, entry, "msg[" + timeText(message.timestamp) + "]",
        VoString(8 - std::min<std::size_t>(number.size(), 8), '0') + number);
    addLeaf(out, entry + "/version", "@LK>Version", message.version);
    addLeaf(out, entry + "/target", "Target", message.target);
    addLeaf(out, entry + "/sender", "Sender", message.sender);
    addLeaf(out, entry + "/senderid", "Sender-ID", senderId());
    addLeaf(out, entry + "/timeout", "Timeout",
        time(message.timeout ? message.timestamp + static_cast<int64_t>(message.timeout) : 0));
    addLeaf(out, entry + "/type", "Type", orUndefined(message.type));
    addLeaf(out, entry + "/request", "Response-Request", orUndefined(message.responseRequest));
    addLeaf(out, entry + "/timestamp", "Timestamp", time(message.timestamp));
    addLeaf(out, entry + "/serialnumber", "Serial-Number", number);
    addLeaf(out, entry + "/received", "Received", serialOrNone(message.received));
    addLeaf(out, entry + "/result", "Result", serialOrNone(message.result));
    addLeaf(out, entry + "/error", "Error", serialOrNone(message.error));

    if (message.headers.empty())
        addLeaf(out, entry + "/headers", "Headers", "(no headers)");
    else
        addSection(out, entry + "/headers", "Headers", "");
    for (const auto& [name, value] : message.headers)
        addLeaf(out, entry + "/headers/" + name, name, value);

    if (message.body.empty()) {
        addLeaf(out, entry + "/body", "Body", "(empty)");
        return;
    }
    addSection(out, entry + "/body", "Body", std::to_string(message.body.size()) + " bytes");
    addLeaf(out, entry + "/body/text", "Text", message.body.substr(0, message.body.find('\n')));
}

VoString describeMessaging(LinkoraContext& context)
{
    const VoString root = "/" + context.getMainEndpointName();
    VoString out;
    context.writeInfo(out, root);
    context.getThread().writeInfo(out, root);
    {
        // No endpoint goes meanwhile.
        ObjectLock pass(context.getThread().getPass());
        const auto endpoints = context.getEndpoints();
        addSection(out, root + "/instances", "Instances", std::to_string(endpoints.size()));
        for (const Linkora* endpoint : endpoints)
            endpoint->describe(out, root + "/instances");
    }
    if (const auto registry = getTargetRegistry())
        registry->writeDiagnostics(out, root);
    return out;
}

// Indented, sections with an empty line before them.
VoString layOut(std::string_view entries)
{
    constexpr const char* kRule = "----------------------\n";

    VoString text = "Linkora Diagnostics\n";
    text += kRule;
    while (const auto entry = parseEntry(entries)) {
        if (entry->hasChildren)
            text += '\n';
        text.append(std::ranges::count(entry->path.substr(1), '/'), '\t').append(entry->label);
        if (entry->hasChildren || !entry->value.empty())
            text.append(entry->hasChildren ? ": " : " = ").append(entry->value);
        text += '\n';
    }
    return text + kRule;
}

}
