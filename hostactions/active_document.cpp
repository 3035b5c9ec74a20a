/*
 * Finds out which document is active in the editor and switches between documents by ID.
 * CLxDocumentActivator creates a saver only when it really has to switch, and the saver's
 * destructor then selects the former document again.
 */
#include "hostactions/active_document.h"

#include "hostactions/events.h"
#include "hostactions/targets.h"

namespace {

bool isAnyDocumentOpen()
{
    return CLxActionUtils().getInteger(CurrentTarget('capp'), 'NmbD') > 0;
}

}

uint32_t getActiveDocumentID()
{
    CLxHostDescriptor answer;
    // Not checked at once, because a failure may just mean that no document is open. Only then is
    // the error NoSuchElement; otherwise checkPlayResult throws the editor's own refusal.
    const HostResult result = getHostObjectUnchecked(referenceTo(CurrentTarget('Dcmn'), 'DocI'), answer);
    if (result != 0 && !isAnyDocumentOpen())
        Plexa::throwError(Fault::NoSuchElement);
    checkPlayResult(result, answer);
    return answer.getInteger('DocI');
}

bool isActiveDocument(uint32_t documentID)
{
    return getActiveDocumentID() == documentID;
}

void selectDocument(uint32_t documentID)
{
    playEvent('slct', argumentsFor(DocumentTarget(documentID)));
}

void requireFrontmostDocument(uint32_t documentID)
{
    if (!isActiveDocument(documentID))
        throwPluginError(Fault::NotFrontmost);
}

void requireFrontmostDocumentOf(const CLxDocumentObjectBase& part)
{
    requireFrontmostDocument(part.getDocumentID());
}

CLxActiveDocumentSaver::~CLxActiveDocumentSaver()
{
    ignoringErrors([this] {
        if (!isActiveDocument(m_documentID))
            selectDocument(m_documentID);
    });
}

CLxDocumentActivator::CLxDocumentActivator(uint32_t wantedDocumentID)
{
    const uint32_t activeDocumentID = getActiveDocumentID();
    if (activeDocumentID == wantedDocumentID)
        return;
    // Stored before the switch: if selectDocument throws, the finished member is still destroyed
    // and goes back to the former document.
    m_former.emplace(activeDocumentID);
    selectDocument(wantedDocumentID);
}
