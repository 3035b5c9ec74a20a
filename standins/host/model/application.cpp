/*
 * Holds the properties of the application itself: version, colors, tool, preferences and recent
 * files. The constructor stores the starting values, and the rules add those that are computed on
 * reading or need work on writing. History preferences are also passed to the shared document
 * list, so that a change there reaches more than the stored descriptor. Tools and recent files are
 * changed through methods of their own.
 */
#include "standins/host/model/application.h"

#include "standins/host/folders.h"
#include "standins/host/model/preferences.h"
#include "standins/host/model/type_ids.h"

namespace host {

namespace {

Object color(double red, double green, double blue)
{
    return { 'RGBC', { { 'Rd  ', red }, { 'Grn ', green }, { 'Bl  ', blue } } };
}

}

Application::Application(DocumentList& documents)
    : m_documents(documents)
{
    keep(typeID("limited"), false);
    keep('HstV', Object { 'Vrsn', { { 'VrsM', 18 }, { 'VrsN', 1 }, { 'VrsF', 1 } } });
    keep(typeID("buildNumber"), u"18.1.1");
    keep(typeID("systemInfo"), kProgramVersion);
    keep(typeID("quickTimeInstalled"), false);
    keep(typeID("colorSettings"), Object { typeID("colorSettings"), { { 'Nm  ', u"Standard" } } });
    keep('FrgC', color(0, 0, 0));
    keep('BckC', color(255, 255, 255));
    keep('Rcnf', List {});
    keep('IntP', Object { 'IClr', { { 'ICRH', 83 }, { 'ICGH', 83 }, { 'ICBH', 83 } } });
    // Each group of preferences becomes a property under its own key, beside those above.
    for (const Entry& group : newPreferences())
        keep(group.key, group.value);
    selectTool(typeID("moveTool"));
}

std::span<const Element::Rule> Application::rules() const
{
    static const Rule rules[] = {
        { 'NmbD', reading<&Application::readDocumentCount> },
        { 'Path', reading<&Application::readProgram> },
        { typeID("preferencesFolder"), reading<&Application::readPreferencesFolder> },
        { typeID("toolSupportsBrushes"), reading<&Application::readToolSupportsBrushes> },
        { typeID("fontList"), reading<&Application::readFonts> },
        { 'HstP', nullptr, writing<&Application::writeHistoryPreferences> },
        { typeID("colorSettings"), nullptr, writing<&Application::writeColorSettings> },
    };
    return rules;
}

Value Application::readProgram() const
{
    return Alias { programFile() };
}

Value Application::readPreferencesFolder() const
{
    return Alias { preferencesFolder() };
}

Value Application::readToolSupportsBrushes() const
{
    static const HostID tools[] = { typeID("brushTool"), typeID("pencilTool"), typeID("eraserTool") };
    // Compares the type of the enumerated value, not its value, because selectTool puts the tool
    // there and 'Trgt' is the same for all tools.
    return std::ranges::find(tools, kept().get<Enumerated>('Tool').type) != std::end(tools);
}

void Application::writeColorSettings(const Value& value)
{
    // Settings from a file have no name: nothing of the former ones may stay.
    keep(typeID("colorSettings"), value.as<Object>());
}

void Application::writeHistoryPreferences(const Value& value)
{
    // Merged first and read back afterwards, so the document list receives the settings as they
    // are now kept, not just what the event brought.
    merge('HstP', value);
    const Descriptor& preferences = kept().get<Object>('HstP').descriptor;
    // At least one history state is kept: 0 or -5 gives 1. The limit applies before the cast,
    // which would turn a negative number into a huge one.
    m_documents.historyPreferences = {
        static_cast<std::size_t>(std::max(preferences.get<int32_t>('MxmS'), 1)), preferences.get<bool>('SnpI')
    };
}

void Application::selectTool(HostID tool)
{
    // The type names the tool.
    keep('Tool', Enumerated { tool, 'Trgt' });
}

void Application::addRecentFile(const std::u16string& path)
{
    List files = kept().get<List>('Rcnf');
    // Taken out before it is put in front, so a file opened again moves up and is not listed
    // twice.
    std::erase(files.items, Value(Alias { path }));
    files.items.insert(files.items.begin(), Alias { path });
    const int32_t most = kept().get<Object>('FlSP').descriptor.get<int32_t>('Rcnf');
    // With a limit of 3 and the files a, b, c, adding b gives b, a, c and drops nothing; adding d
    // instead gives d, a, b, c and drops c. A negative limit counts as 0.
    if (files.items.size() > static_cast<std::size_t>(std::max(most, 0)))
        files.items.pop_back();
    keep('Rcnf', std::move(files));
}

}
