/*
 * Writes resources as C++ source: first one character array per resource, then a function that
 * returns a table pointing into them. The position in the list ties an array to its rows, so both
 * loops have to count alike.
 */
#include "resources/resource_source.h"

namespace {

void writeBytes(std::ostream& out, std::string_view bytes)
{
    // Always three octal digits, as 255 becomes \377 and 10 becomes \012, so that a following
    // digit can't be read as part of the escape. Unsigned, or high bytes would shift as negative
    // numbers.
    for (const unsigned char byte : bytes)
        out << '\\' << static_cast<char>('0' + (byte >> 6)) << static_cast<char>('0' + (byte >> 3 & 7))
            << static_cast<char>('0' + (byte & 7));
}

}

void writeResourceSource(std::ostream& out, const std::vector<Resource>& resources, const std::string& header,
    const std::string& function)
{
    out << "#include \"" << header << "\"\n\n";
    for (std::size_t i = 0; i < resources.size(); ++i) {
        out << "static constexpr char kBytes" << i << "[] = \"";
        writeBytes(out, resources[i].bytes);
        out << "\";\n";
    }

    out << "\nstd::span<const ModuleResource> " << function
        << "()\n{\n    static const ModuleResource kResources[] = {\n";
    for (std::size_t i = 0; i < resources.size(); ++i) {
        const auto& [type, number, name, bytes] = resources[i];
        const auto writeRow = [&](int number, const std::string& name) {
            out << "        { \"" << type << "\", " << number << ", std::as_bytes(std::span(kBytes" << i
                << ", " << bytes.size() << ")), " << name << " },\n";
        };
        // A resource with a number and a name gets two rows over the same bytes. Number 0 stands
        // for none.
        if (number)
            writeRow(number, "nullptr");
        if (!name.empty())
            writeRow(0, '"' + name + '"');
    }
    out << "    };\n    return kResources;\n}\n";
}
