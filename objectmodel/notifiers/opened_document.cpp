#include "objectmodel/notifiers/opened_document.h"

#include "hostactions/active_document.h"
#include "hostactions/host_descriptor.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/documents/documents.h"
#include "standins/engine/error.h"
#include <functional>

using VxCore::FileSpec;
using VxCore::String;

namespace {

// What the editor calls a document that comes from a file but is none: a page or a picture of a PDF file.
String nameOfOpened(const FileSpec& file, const CLxHostDescriptor& arguments)
{
    const String name = file.getRootName();
    CLxHostDescriptor options;
    if (!arguments.hasKey('As  ') || arguments.getType('As  ') != 'Objc'
        || arguments.getObject('As  ', options) != 'PDFG' || !options.hasKey('PgNm')
        || !options.hasKey('fsel'))
        return name;
    const String number = "-" + String::fromNumber(options.getInteger('PgNm'));
    if (options.getEnumeratedOfType('fsel', "pdfSelection") != TypeID("page"))
        return name + number;
    return options.hasKey('Nm  ') ? options.getString('Nm  ') + number : name;
}

using Condition = std::function<bool(const CLxDocument&)>;

// A document that cannot say, such as one without a file, is another one.
bool meets(const CLxDocument& document, const Condition& condition)
{
    try {
        return condition(document);
    } catch (const VxCore::Error&) {
        return false;
    }
}

LiveRef<CLxDocument> findNewestDocument(const Condition& condition)
{
    for (uint32_t position = getOpenDocumentCount(); position-- > 0;) {
        auto document = CLxDocument::getOrCreate(getDocumentIDAtIndex(position));
        if (meets(*document, condition))
            return document;
    }
    return nullptr;
}

// Answers the document that was active before, if it was another one.
std::optional<uint32_t> activateOpenedDocument(const CLxHostDescriptor& arguments)
{
    FileSpec file;
    arguments.getPath('null', file);
    const Condition conditions[] = {
        [&](const CLxDocument& document) { return document.getFullName() == file; },
        [&](const CLxDocument& document) {
            return CLxActionUtils().getString(document, 'Ttl ') == nameOfOpened(file, arguments);
        },
    };
    const auto active = CLxDocument::getOrCreate(getActiveDocumentID());
    for (const Condition& condition : conditions) {
        if (meets(*active, condition))
            return {};
        if (const auto opened = findNewestDocument(condition)) {
            selectDocument(opened->getDocumentID());
            return active->getDocumentID();
        }
    }
    return {};
}

}

// Better the wrong document than no script.
OpenedDocumentScope::OpenedDocumentScope(HostID event, const CLxHostDescriptor& arguments)
{
    if (event == 'Opn ' && arguments.hasKey('null'))
        ignoringErrors([&] { m_formerID = activateOpenedDocument(arguments); });
}

OpenedDocumentScope::~OpenedDocumentScope()
{
    if (m_formerID)
        ignoringErrors([this] { selectDocument(*m_formerID); });
}
