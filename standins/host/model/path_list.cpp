/*
 * Keeps the paths of a document in order, the saved ones first and then the work path, vector mask
 * and text shape. One table ties together how references name an unsaved kind, how the path itself
 * stores it and what it is called. find and setShape use it to understand references, and add uses
 * it to choose the position. setShape, addCopy and restore all create paths through add, which
 * keeps the order.
 */
#include "standins/host/model/path_list.h"

#include "standins/host/model/type_ids.h"
#include <array>

namespace host {

namespace {

// What references and the paths themselves call the kinds that are not saved, in the order of the list.
struct UnsavedKind
{
    HostID reference;
    HostID kind;
    const char16_t* name;
};

const std::array<UnsavedKind, 3>& unsavedKinds()
{
    static const std::array<UnsavedKind, 3> kinds { {
        { 'WrPt', 'WrkP', u"Work Path" },
        { typeID("vectorMask"), typeID("vectorMask"), u"Vector Mask" },
        { typeID("textShape"), typeID("textShape"), u"Text Shape" },
    } };
    return kinds;
}

const UnsavedKind* unsavedKind(const ReferenceItem& item)
{
    // Only in these two forms is the value a key; in the others it must not be compared with the
    // kinds.
    const bool hasKey =
        item.form == HostReferenceSuite::kProperty || item.form == HostReferenceSuite::kEnumerated;
    const auto kind = std::ranges::find(unsavedKinds(), item.value, &UnsavedKind::reference);
    return hasKey && kind != unsavedKinds().end() ? &*kind : nullptr;
}

// The saved ones come first.
int rankOf(HostID kind)
{
    const auto unsaved = std::ranges::find(unsavedKinds(), kind, &UnsavedKind::kind);
    // Saved paths get 0, the work path 1, the vector mask 2 and the text shape 3.
    return unsaved == unsavedKinds().end() ? 0 : 1 + static_cast<int>(unsaved - unsavedKinds().begin());
}

[[noreturn]] void refuseMissing()
{
    throw Refusal { kNoSuchObject, u"There is no such path." };
}

}

Path* PathList::findKind(HostID kind) const
{
    // The first path of that kind, or null if there is none.
    const auto path = std::ranges::find(m_elements, kind, [](const auto& path) { return path->kind(); });
    return path != m_elements.end() ? path->get() : nullptr;
}

Path& PathList::find(const ReferenceItem& item) const
{
    if (const UnsavedKind* unsaved = unsavedKind(item)) {
        if (Path* path = findKind(unsaved->kind))
            return *path;
        refuseMissing();
    }
    Path& path = ElementList::find(item);
    // An unsaved path is reached by its kind or by an enumerated reference. Found in any other
    // way, such as by its position, it counts as missing.
    if (!path.isSaved() && item.form != HostReferenceSuite::kEnumerated)
        refuseMissing();
    return path;
}

Path& PathList::add(HostID kind, std::u16string name, const List& components)
{
    // The new path goes before the first one of a higher rank and so behind those of its own. With
    // two saved paths and a work path, another saved one gets position 2.
    const auto next = std::ranges::find_if(
        m_elements, [&](const auto& path) { return rankOf(path->kind()) > rankOf(kind); });
    return insert(next - m_elements.begin(),
        std::make_shared<Path>(*this, takeID(), kind, std::move(name), components));
}

void PathList::setShape(const ReferenceItem& item, const List& components)
{
    const UnsavedKind* unsaved = unsavedKind(item);
    // An unsaved path is created when it is first given a shape; a saved one must already exist,
    // or find refuses.
    if (unsaved && !findKind(unsaved->kind))
        add(unsaved->kind, unsaved->name, components);
    else
        find(item).setComponents(components);
}

void PathList::rename(Path& path, std::u16string name)
{
    // Naming the work path saves it. It may stay in its position, right behind the saved ones.
    // This comes before the check, which would otherwise refuse it.
    if (path.kind() == 'WrkP')
        path.setKind('NrmP');
    if (!path.isSaved())
        throw Refusal { kNotAvailable, u"The path has no name of its own." };
    path.setName(std::move(name));
}

void PathList::addCopy(const Path& source, std::u16string name)
{
    add('NrmP', std::move(name), source.components());
}

void PathList::remove(Path& path)
{
    const std::size_t position = positionOf(path);
    erase(position, position + 1);
    // The path may be gone after the erasing, so only its address is compared.
    if (current() == &path)
        setCurrent(nullptr);
}

List PathList::save() const
{
    List paths;
    for (const auto& path : m_elements) {
        // IDs are not kept; restore gives the paths new ones.
        paths.items.push_back(Object { 'Path',
            { { 'Knd ', Enumerated { 'PthK', path->kind() } }, { 'PthN', path->name() },
                { 'PthC', path->components() } } });
    }
    return paths;
}

void PathList::restore(const List& paths)
{
    // Adds to the paths that the list already holds and does not clear them.
    for (const Value& item : paths.items) {
        const Descriptor& path = item.as<Object>().descriptor;
        add(path.get<Enumerated>('Knd ').value, path.get<std::u16string>('PthN'), path.get<List>('PthC'));
    }
}

void PathList::setClippingPath(Path& path)
{
    if (!path.isSaved())
        throw Refusal { kNotAvailable, u"Only a saved path can be the clipping path." };
    // At most one path is the clipping path, so the former one becomes an ordinary saved path
    // first. If it is the same path, the next step simply makes it the clipping path again.
    if (Path* former = findKind('ClpP'))
        former->setKind('NrmP');
    path.setKind('ClpP');
}

}
