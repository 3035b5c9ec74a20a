#pragma once

#include "standins/host/model/element.h"
#include "standins/host/model/region.h"

namespace host {

class Document;
class PathList;

// An outline that belongs to a document: one that was saved, perhaps as the clipping path, or the work path,
// a vector mask or the outline of a text.
class Path : public Element
{
public:
    // The kind is a value of 'PthK', such as 'WrkP'.
    Path(const PathList& list, uint32_t id, HostID kind, std::u16string name, const List& components);

    const std::u16string& name() const { return kept().get<std::u16string>('PthN'); }
    void setName(std::u16string name) { keep('PthN', std::move(name)); }
    HostID kind() const { return kept().get<Enumerated>('Knd ').value; }
    void setKind(HostID kind) { keep('Knd ', Enumerated { 'PthK', kind }); }
    bool isSaved() const { return kind() == 'NrmP' || kind() == 'ClpP'; }

    const List& components() const;
    void setComponents(const List& components);
    // What the path selects. A line counts as the rectangle around it.
    Region area(const Document& document) const;

private:
    std::span<const Rule> rules() const override;

    Value readID() const { return static_cast<int32_t>(id()); }
    Value readPosition() const;

    const PathList& m_list;
};

}
