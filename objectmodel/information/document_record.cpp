/*
 * Fetches one property of a document as a record and sends changed values back, addressing the
 * document by its ID both ways.
 */
#include "objectmodel/information/document_record.h"

#include "hostactions/active_document.h"
#include "hostactions/set_event.h"
#include "hostactions/targets.h"

CLxHostDescriptor DocumentRecord::read(uint32_t documentID) const
{
    const TypeID key = toTypeID(property);
    CLxHostDescriptor answer, record;
    CLxActionUtils().getObjectDescriptor(DocumentTarget(documentID), key, answer);
    if (!answer.hasKey(key))
        return record;
    if (answer.getType(key) != 'Objc')
        return answer;
    answer.getObject(key, record);
    return record;
}

void DocumentRecord::change(uint32_t documentID, const CLxHostDescriptor& values) const
{
    // InAnyDocument skips this check, so printer settings can change while another document is in
    // front.
    if (changes == Changes::InActiveDocument)
        requireFrontmostDocument(documentID);
    playSetEvent(referenceTo(DocumentTarget(documentID), toTypeID(property)), toTypeID(classID), values);
}
