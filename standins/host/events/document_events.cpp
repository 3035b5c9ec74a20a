#include "standins/host/events/events.h"
#include "standins/host/model/file_formats.h"
#include "standins/host/model/image_file.h"
#include "standins/host/model/own_file.h"
#include "standins/host/model/picture_header.h"
#include "standins/host/model/type_ids.h"
#include "standins/windows/files.h"
#include "standins/windows/message_box.h"
#include <filesystem>

namespace host {

namespace {

std::u16string fileName(const std::u16string& path)
{
    return path.substr(path.find_last_of(u"\\/") + 1);
}

void setFile(Model& model, Document& document, const std::u16string& path)
{
    document.write('FilR', Alias { path });
    document.write('Nm  ', fileName(path));
    document.write('IsDr', false);
    model.application.addRecentFile(path);
}

void makeDocument(Model& model, Event& event)
{
    model.documents.add(event.arguments.get<Object>('Nw  ').descriptor);
}

bool makesSmartObject(const Descriptor& arguments)
{
    const bool* isWanted = arguments.getIf<bool>(typeID("smartObject"));
    return isWanted && *isWanted;
}

// Null when the file is not open, or when the event says how to make a document from it: a file may have more
// than one page.
Document* findOpenDocument(const DocumentList& documents, const Descriptor& arguments)
{
    if (arguments.getIf<Object>('As  ') || makesSmartObject(arguments))
        return nullptr;
    const std::string wanted = toHostPath(arguments.get<Alias>('null').path);
    for (std::size_t i = 0; i < documents.size(); ++i) {
        const std::optional<Value> file = documents[i].read('FilR');
        const auto* alias = file ? std::get_if<Alias>(&*file) : nullptr;
        std::error_code isMissing;
        if (alias && std::filesystem::equivalent(toHostPath(alias->path), wanted, isMissing))
            return &documents[i];
    }
    return nullptr;
}

// A document around the file, which is to be saved as another one.
void holdFile(Document& document, const std::u16string& path)
{
    const std::u16string name = fileName(path);
    const std::u16string title = name.substr(0, name.rfind(u'.'));
    LayerList& layers = document.layers();
    layers.flatten();
    layers.releaseBackground(*layers.current());
    layers.current()->setName(title);
    layers.current()->becomeSmartObject();
    document.write('Nm  ', title);
    document.write('IsDr', true);
}

// A file that was found under its name in other letters is saved under its own.
std::u16string ownPathOf(const std::u16string& path)
{
    const std::string found = toHostPath(path);
    return found == toExactHostPath(path) ? path : toWindowsPath(found);
}

void openDocument(Model& model, Event& event)
{
    const std::u16string path = ownPathOf(event.arguments.get<Alias>('null').path);
    requireReadable(path);
    if (Document* open = findOpenDocument(model.documents, event.arguments))
        return model.documents.setCurrent(open);
    Document* const before = model.documents.current();
    Document& document = model.documents.add(describePicture(toHostPath(path)));
    try {
        ImageFile(path).read(document);
    } catch (...) {
        model.documents.close(document);
        model.documents.setCurrent(before);
        throw Refusal { kNotAvailable, u"The file " + path + u" is damaged." };
    }
    if (makesSmartObject(event.arguments))
        holdFile(document, path);
    else
        setFile(model, document, path);
    document.finishWithoutStep();
}

void selectDocument(Model& model, Event& event)
{
    model.documents.setCurrent(&model.document(event.target()));
}

void duplicateDocument(Model& model, Event& event)
{
    Document& source = model.document(event.target());
    const auto* name = event.arguments.getIf<std::u16string>('Nm  ');
    Document& copy = model.documents.add({ { 'Nm  ', name ? *name : source.name() + u" copy" } });
    copy.copyFrom(source);
    if (const bool* isMerged = event.arguments.getIf<bool>('Mrgd'); isMerged && *isMerged)
        copy.layers().flatten();
    copy.finishWithoutStep();
    copy.write('IsDr', true);
}

// The user, or a script, decides whether new files get an extension.
std::u16string pathOfNewFile(const Model& model, const Descriptor& arguments)
{
    const std::u16string& path = arguments.get<Alias>('In  ').path;
    const auto preferences = model.application.read('FlSP')->as<Object>().descriptor;
    if (preferences.get<Enumerated>('ExtQ').value != 'QurA')
        return path;
    return withExtension(path, arguments, preferences.get<bool>('LwCs'));
}

void save(Model& model, Document& document, const Descriptor& arguments)
{
    const bool isNewFile = arguments.has('In  ');
    const std::optional<Value> former = document.read('FilR');
    // There is no dialog in which the user could name the file.
    if (!isNewFile && !former)
        throw Refusal { kCancelled };
    const std::u16string path = isNewFile ? pathOfNewFile(model, arguments) : former->as<Alias>().path;
    ImageFile(path).write(document, arguments);
    const bool* isCopy = arguments.getIf<bool>('Cpy ');
    if (!isCopy || !*isCopy)
        setFile(model, document, path);
}

void saveDocument(Model& model, Event& event)
{
    save(model, model.activeDocument(), event.arguments);
}

void exportDocument(Model& model, Event& event)
{
    const auto& settings = event.arguments.get<Object>('Usng').descriptor;
    ImageFile(settings.get<Alias>('In  ').path).write(model.activeDocument(), event.arguments);
}

bool wantsToSave(const Document& document, const Event& event)
{
    if (const auto* answer = event.arguments.getIf<Enumerated>('Svng'))
        return answer->value == 'Ys  ';
    if (event.dialogMode != DialogMode::All || !document.read('IsDr')->as<bool>())
        return false;
    const std::u16string question = u"Save changes to " + document.name() + u" before closing?";
    const INT answer = MessageBoxW(nullptr, question.c_str(), u"Lumivorex", MB_YESNOCANCEL | MB_DEFBUTTON2);
    if (answer == IDCANCEL)
        throw Refusal { kCancelled };
    return answer == IDYES;
}

void closeDocument(Model& model, Event& event)
{
    const uint32_t id = model.activeDocument().id();
    const bool isToBeSaved = wantsToSave(model.activeDocument(), event);
    // While the user was asked, a script may have selected another document or closed this one.
    Document* document = model.documents.findByID(id);
    if (!document && isToBeSaved)
        throw Refusal { kNoSuchObject, u"The document has been closed." };
    if (!document)
        return;
    if (isToBeSaved)
        save(model, *document, {});
    model.documents.close(*document);
}

// Each channel becomes a gray document.
void splitChannels(Model& model, Event&)
{
    Document& source = model.activeDocument();
    const double width = source.canvas().right, height = source.canvas().bottom;
    for (std::size_t i = 0; i < source.channels().size(); ++i) {
        Document& part = model.documents.add({
            { 'Nm  ', source.name() + u'_' + source.channels()[i].name() },
            { 'Md  ', ClassID { 'Grys' } },
            { 'Rslt', *source.read('Rslt') },
            { 'Dpth', *source.read('Dpth') },
        });
        part.resize(width, height);
        part.finishWithoutStep();
        part.write('IsDr', true);
    }
    model.documents.close(source);
}

// These change nothing in the image.
void requireDocument(Model& model, Event&)
{
    model.activeDocument();
}

}

std::span<const EventRow> documentEvents()
{
    static const EventRow rows[] = {
        { 'Mk  ', 'Dcmn', makeDocument },
        { 'Opn ', 0, openDocument },
        { 'slct', 'Dcmn', selectDocument },
        { 'Dplc', 'Dcmn', duplicateDocument },
        { 'save', 0, saveDocument },
        { 'Expr', 0, exportDocument },
        { 'Cls ', 0, closeDocument },
        { 'SplC', 0, splitChannels },
        { typeID("printOneCopy"), 0, requireDocument },
        { typeID("recordMeasurements"), 0, requireDocument },
        { typeID("countAuto"), 0, requireDocument },
        { typeID("exportMeasurements"), 0, requireDocument },
        { typeID("deleteMeasurements"), 0, requireDocument },
    };
    return rows;
}

}
