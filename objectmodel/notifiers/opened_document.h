#pragma once

#include "standins/host/types.h"
#include <optional>

class CLxHostDescriptor;

// A script that is called after 'Opn ' works on the document that has been opened, even when another one has
// become the active document since. That one is active again at the end.
class OpenedDocumentScope
{
public:
    OpenedDocumentScope(HostID event, const CLxHostDescriptor& arguments);
    OpenedDocumentScope(const OpenedDocumentScope&) = delete;
    OpenedDocumentScope& operator=(const OpenedDocumentScope&) = delete;
    ~OpenedDocumentScope();

private:
    std::optional<uint32_t> m_formerID;
};
