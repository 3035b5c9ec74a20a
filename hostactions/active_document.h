#pragma once

#include <cstdint>
#include <optional>

class CLxDocumentObjectBase;

// The editor works on one document, the active one.

// Error 1302 when no document is open.
uint32_t getActiveDocumentID();
bool isActiveDocument(uint32_t documentID);
void selectDocument(uint32_t documentID);

// Whatever changes a document or a part of one calls these first: error 8100 when another one is active.
void requireFrontmostDocument(uint32_t documentID);
void requireFrontmostDocumentOf(const CLxDocumentObjectBase& part);

// Makes the document that is active now the active one again at the end.
class CLxActiveDocumentSaver
{
public:
    CLxActiveDocumentSaver()
        : CLxActiveDocumentSaver(getActiveDocumentID())
    {
    }
    explicit CLxActiveDocumentSaver(uint32_t documentID)
        : m_documentID(documentID)
    {
    }
    CLxActiveDocumentSaver(const CLxActiveDocumentSaver&) = delete;
    CLxActiveDocumentSaver& operator=(const CLxActiveDocumentSaver&) = delete;
    ~CLxActiveDocumentSaver();

private:
    uint32_t m_documentID;
};

// Makes a document the active one for the time being.
class CLxDocumentActivator
{
public:
    explicit CLxDocumentActivator(uint32_t wantedDocumentID);

private:
    std::optional<CLxActiveDocumentSaver> m_former;
};

// For a step in another document, or the same, in the middle of an operation on this one. The editor may
// refuse the way back: error 8100 then, or the rest of the operation would change the wrong document.
template <class Step> void stepInto(uint32_t otherDocumentID, uint32_t thisDocumentID, Step step)
{
    {
        const CLxDocumentActivator activator(otherDocumentID);
        step();
    }
    requireFrontmostDocument(thisDocumentID);
}
