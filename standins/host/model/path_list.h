#pragma once

#include "standins/host/model/element_list.h"
#include "standins/host/model/path.h"

namespace host {

// The paths of a document: the saved ones, then the work path, the vector mask and the text shape. Of the
// last three there is at most one each; they have references of their own.
class PathList : public ElementList<Path>
{
public:
    PathList()
        : ElementList(501) // Apart from the ids of documents and layers.
    {
    }

    Path& find(const ReferenceItem& item) const;

    // A path that is not saved comes into being by getting a shape.
    void setShape(const ReferenceItem& item, const List& components);
    // A work path is saved by getting a name.
    void rename(Path& path, std::u16string name);
    // The copy is the last one of the saved paths.
    void addCopy(const Path& source, std::u16string name);
    void remove(Path& path);

    // As files keep them.
    List save() const;
    void restore(const List& paths);

    // Takes the place of the former one.
    void setClippingPath(Path& path);

private:
    Path* findKind(HostID kind) const;
    Path& add(HostID kind, std::u16string name, const List& components);
};

}
