#include "resources/vocabulary/class_sources.h"
#include <algorithm>
#include <stdexcept>

namespace {

// What authors of scripts need to know of members whose rows tell others something else: COM programs have
// texts that stay as they are, and the script IDE signatures.
constexpr struct
{
    const char* entry;
    const char* member;
    const char* help;
    const char* signature = nullptr;
} kOwnTexts[] = {
    { "TextFonts", "getByName", "takes the postScriptName, not the name" },
    { "Layers", "getByName",
        "finds only what lies directly in this document or group, not what is in a group of it; length and "
        "document.artLayers are the same" },
    { "ArtLayers", "add",
        "the new layer lies on top of the document or group, not above the active layer, and becomes "
        "active" },
    { "ArtLayer", "isBackgroundLayer",
        "becomes false as soon as the opacity or blend mode of the background is set" },
    { "ArtLayer", "kind", "only TEXT and NORMAL can be set, and TEXT only while the layer is empty" },
    { "GrayColor", "gray", "0 (white) to 100 (black); default: 0" },

    { "Elements", "size",
        "undefined until the window is laid out: read it in onShow, or after window.layout.layout(true)" },
    { "Elements", "preferredSize",
        "counts only until the first layout; afterwards set size, and then call window.layout.layout(true)" },
    { "DropDownList", "selection",
        "null until something is selected: set it to 0 at first; setting it calls onChange, unlike a value "
        "or text" },
    { "EditText", "textselection",
        "setting it replaces the selected text, or inserts at the cursor; it selects nothing" },
    { "ListBox", "selection",
        "compare its text or index: the item itself equals no text, and a text cannot be set" },
    { "StaticText", "text",
        "a longer one gets no more room: set characters before the window is shown, or size afterwards" },

    { "File", "name", "put encodeURIComponent(file.name) into a path: \"%20\" is a space there" },
    { "File", "fullName", "a space is %20 in it, and in \"\" + file; name and fsName have the plain text" },
    { "File", "encoding",
        "\"UTF-8\", unless it is set before open; \"BINARY\" reads and writes bytes, and leaves line ends as "
        "they are" },
    { "File", "readln", "an empty text at the end, too: while (!file.eof) reads all lines" },
    { "UnitValue", "value", "\"\" + document.width has no unit, String(document.width) has" },
    { "UnitValue", "as",
        "a document's lengths in percent convert to pixels only: set preferences.rulerUnits first" },

    { "Socket", "encoding",
        "default: ASCII, which turns other letters into ?: set \"UTF-8\" on both sides; \"BINARY\" keeps "
        "\\r" },
    { "Socket", "eof", "waits for data as long as timeout says, and closes the connection when none comes" },
    { "Socket", "timeout", "in seconds; default: 10" },
    { "Socket", "open", "", "boolean,host:string,encoding?:string" },
    { "Socket", "listen", "", "boolean,port:number,encoding?:string" },
    { "Socket", "read", "waits as long as timeout says; without a count it gives what has arrived",
        "string,count?:number" },
    { "Socket", "readln", "", "string" },
    { "Socket", "write", "how many bytes it has sent", "number,text:string" },
    { "Socket", "writeln", "", "number,text:string" },
    { "Socket", "poll",
        "answers at once, and null does not mean that nobody waits: it looks at IPv4 and IPv6 in turn; call "
        "it again" },

    { "Linkora", "body",
        "each message starts without the variables of the last one; documents and preferences stay" },
    { "Linkora", "send", "true for an answer that is an error, too: onError tells" },
    { "Linkora", "Linkora.launch", "", "boolean,target:string,background?:string" },
    { "Linkora", "Linkora.getTargets", "", "string[],version?:number,locale?:string" },
    { "Linkora", "Linkora.loadAppScript", "0, or the number of the script's error", "number,target:string" },
    { "Linkora", "Linkora.updateConnectorCache", "", "undefined,scanRunningApps?:boolean" },
};

template <class Line> Line* find(std::vector<Line>& lines, const char* name)
{
    const auto found = std::ranges::find(lines, name, &Line::name);
    return found == lines.end() ? nullptr : &*found;
}

}

void addOwnTexts(std::span<ClassEntry* const> entries)
{
    for (const auto& [name, member, help, signature] : kOwnTexts) {
        ClassEntry unknown;
        const auto found = std::ranges::find(entries, name, &ClassEntry::name);
        ClassEntry& entry = found == entries.end() ? unknown : **found;
        ClassEntry::Property* const property = find(entry.properties, member);
        ClassEntry::Method* const method = find(entry.methods, member);
        if (!property && !method)
            throw std::runtime_error(std::string(name) + " has no member " + member);
        if (signature)
            *method = methodOf(member, signature);
        (property ? property->help : method->help) = help;
    }
}
