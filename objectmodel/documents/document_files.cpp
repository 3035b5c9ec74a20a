/*
 * Saves, exports, prints and closes a document and imports annotations into it. The events do not
 * name the document, so each method first makes sure that it is in front or selects it. Save and
 * export options write their own part of the descriptor. A save may change the user's preferences
 * for its duration through ExtensionScope, and closing ends by making this object invalid.
 */
#include "exposure/enum_objects.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "objectmodel/application/preferences.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/options/export_options.h"
#include "objectmodel/options/save_formats.h"
#include "objectmodel/options/save_options.h"

using VxCore::FileSpec;

void CLxDocument::save()
{
    requireFrontmostDocument(getDocumentID());
    getFullName(); // Refuses a document without a file.
    playEventNoArgs('save');
}

namespace {

// The editor writes the extensions of new files as the user prefers. A script that wants another way has it
// for one save only.
class ExtensionScope
{
public:
    // Delegation makes the private constructor read both former values before the body changes
    // either.
    explicit ExtensionScope(Extension extension)
        : ExtensionScope(CLxPreferences::get())
    {
        // From here on the destructor runs, also when this fails half-way.
        apply(SaveBehavior::ALWAYSSAVE, extension != Extension::UPPERCASE);
    }
    // A copy would put the preferences back a second time, perhaps after somebody else has changed
    // them.
    ExtensionScope(const ExtensionScope&) = delete;
    ExtensionScope& operator=(const ExtensionScope&) = delete;
    ~ExtensionScope()
    {
        // Destructors are noexcept by default, so an error that got out of here would end the
        // program.
        ignoringErrors([this] { apply(m_formerBehavior, m_wasLowerCase); });
    }

private:
    explicit ExtensionScope(LiveRef<CLxPreferences> preferences)
        : m_preferences(std::move(preferences))
        , m_formerBehavior(m_preferences->getAppendExtension())
        , m_wasLowerCase(m_preferences->getLowerCaseExtension())
    {
    }

    // Writes only what differs. When the preferences already are as the script wants them, neither
    // the change nor the way back sets anything.
    void apply(SaveBehavior behavior, bool isLowerCase)
    {
        if (m_preferences->getAppendExtension() != behavior)
            m_preferences->setAppendExtension(behavior);
        if (m_preferences->getLowerCaseExtension() != isLowerCase)
            m_preferences->setLowerCaseExtension(isLowerCase);
    }

    // Members are initialized in the order of their declaration. This one must stay first, since
    // the other two are read through it.
    const LiveRef<CLxPreferences> m_preferences;
    const SaveBehavior m_formerBehavior;
    const bool m_wasLowerCase;
};

}

namespace {

SaveDocumentType formatOf(const VxCore::Variant& value)
{
    const Plexa::EnumValueServices* format = Plexa::asEnumValue(value);
    // The type is compared as well as the presence of a value, because a number from another
    // enumeration would otherwise be cast to an unrelated format.
    if (!format || format->getTypeID() != Plexa::kEnumTypeID<SaveDocumentType>)
        Plexa::throwError(Fault::IllegalSecondArgument, "Options for saving or SaveDocumentType expected");
    return SaveDocumentType(format->getNumber());
}

}

void CLxDocument::saveAs(
    const FileSpec& file, const VxCore::Variant* format, bool asCopy, std::optional<Extension> extension)
{
    requireFrontmostDocument(getDocumentID());
    CLxHostDescriptor arguments;
    arguments.putPath('In  ', file);
    // Options are tried before the plain enumeration value. What is neither ends in the error of
    // formatOf, before anything has been saved.
    if (!format)
        putSaveFormat(arguments, SaveDocumentType::LUMIVOREX, nullptr);
    else if (auto* options = liveCast<CLxSaveOptions>(format->getLiveObject()))
        putSaveFormat(arguments, options->getDocumentType(), options);
    else
        putSaveFormat(arguments, formatOf(*format), nullptr);
    arguments.putBoolean('Cpy ', asCopy);

    // Set up after the arguments, so that a bad format never touches the preferences. It lives
    // until the method returns, past the event, and restores them also when the event throws.
    std::optional<ExtensionScope> scope;
    if (extension)
        scope.emplace(*extension);
    playEvent('save', arguments);
}

void CLxDocument::exportDocument(
    const FileSpec& file, std::optional<ExportType> type, std::optional<CLxExportOptions*> options)
{
    const ExportType kind = type.value_or(ExportType::GRAVIELPATHS);
    // Omitted options and null ones are treated alike: both get settings made for the kind of
    // export.
    LiveRef<CLxExportOptions> settings = options.value_or(nullptr);
    if (!settings)
        settings = CLxExportOptions::createForType(kind);
    requireFrontmostDocument(getDocumentID());

    CLxHostDescriptor exported;
    exported.putPath('In  ', file);
    settings->buildDescriptor(exported);
    CLxHostDescriptor arguments;
    // The long string is an identifier, not a message, so every character of it counts, including
    // the two spaces.
    arguments.putObject('Usng',
        kind == ExportType::SAVEFORWEB ? "SaveForWeb" : "Graviel Export.  This string makes me unique!",
        exported);
    playEvent('Expr', arguments);
}

void CLxDocument::importAnnotations(const FileSpec& file)
{
    requireFrontmostDocument(getDocumentID());
    CLxHostDescriptor arguments;
    arguments.putPath('Usng', file);
    playEvent("importAnnots", arguments);
}

void CLxDocument::printOneCopy()
{
    requireFrontmostDocument(getDocumentID());
    playEventNoArgs("printOneCopy");
}

void CLxDocument::close(std::optional<SaveOptions> saving)
{
    // Keeps the object alive up to forget(), even if the event makes the last other holder let go
    // of it.
    const LiveRef<CLxDocument> self(this);
    selectDocument(getDocumentID());
    if (saving.value_or(SaveOptions::PROMPTTOSAVECHANGES) == SaveOptions::PROMPTTOSAVECHANGES) {
        playEventWithDialogMode('Cls ', kAllDialogs);
    } else {
        CLxHostDescriptor arguments;
        // Reading the optional is allowed here, since a missing value has taken the branch above.
        arguments.putEnumerated('Svng', 'YsN ', *saving == SaveOptions::SAVECHANGES ? 'Ys  ' : 'N   ');
        playEvent('Cls ', arguments);
    }
    // Comes after the event: if that throws, the object keeps its document.
    forget();
}
