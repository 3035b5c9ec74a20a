/*
 * Reads, counts and changes the lists of marks that a document keeps, each found under a document
 * ID and a list name. Whole lists are kept between calls, together with the positions changed
 * since they were read. Adding and removing go through playAndCount(), which can remember the
 * resulting count. Changing one mark goes through changeMark(), which keeps the list and notes the
 * position, so that getMark() knows when to read again.
 */
#include "objectmodel/marks/marks.h"

#include "hostactions/events.h"
#include "hostactions/kept_lists.h"
#include "hostactions/targets.h"
#include "hostactions/units.h"
#include <set>

namespace {

using ListKey = std::pair<uint32_t, std::string_view>;

// ListKey only views the list name, so names passed in must outlive the kept lists, as the
// constants in marks.h do.
KeptLists<ListKey>& keptMarks()
{
    // Never deleted, so it can still be used while other statics are destroyed at exit.
    static auto& kept = *new KeptLists<ListKey>;
    return kept;
}

// The positions of what has changed since the list was read.
std::set<uint32_t>& changedMarks(const ListKey& key)
{
    static auto& changed = *new std::map<ListKey, std::set<uint32_t>>;
    return changed[key];
}

// Empty when the document has none.
const CLxHostList& getMarks(uint32_t documentID, const char* list)
{
    // Each reading clears the changed positions, since a fresh list already shows those changes.
    return keptMarks().get({ documentID, list }, [&] {
        changedMarks({ documentID, list }).clear();
        CLxHostDescriptor answer;
        getHostObject(referenceTo(DocumentTarget(documentID), list), answer);
        CLxHostList marks;
        answer.getList(list, marks, IfMissing::Ignore);
        return marks;
    });
}

// How many marks there are after one has been added or removed.
UntilNextEvent<std::pair<ListKey, uint32_t>> knownCount;

// Answers how many there were before.
uint32_t playAndCount(
    uint32_t documentID, const char* list, int32_t growth, TypeID event, const CLxHostDescriptor& arguments)
{
    const uint32_t former = countMarks(documentID, list);
    // If at most one event has ended, no other has added or removed marks meanwhile, and the count
    // follows by sum: 3 with a growth of -1 gives 2. Otherwise no count is kept here.
    const uint32_t ended = EventCount::get().getEnded();
    playEvent(event, arguments);
    if (EventCount::get().getEnded() - ended <= 1)
        knownCount.keep({ { documentID, list }, former + growth });
    return former;
}

}

uint32_t countMarks(uint32_t documentID, const char* list)
{
    if (const auto* const known = knownCount.get(); known && known->first == ListKey(documentID, list))
        return known->second;
    return getMarks(documentID, list).getCount();
}

uint32_t addMark(uint32_t documentID, const char* list, TypeID event, const CLxHostDescriptor& arguments)
{
    return playAndCount(documentID, list, 1, event, arguments);
}

void removeMark(const CLxMarkKey& key, const char* list, TypeID event, const CLxHostDescriptor& arguments)
{
    playAndCount(key.documentID, list, -1, event, arguments);
}

void changeMark(const CLxMarkKey& key, const char* list, const std::function<void()>& play)
{
    // Taken before play(), because keepThroughEvent() is given the number from before the event.
    const uint32_t before = EventCount::get().getChanges();
    play();
    changedMarks({ key.documentID, list }).insert(key.position);
    keptMarks().keepThroughEvent(before);
}

CLxHostDescriptor getMark(const CLxMarkKey& key, const char* list)
{
    // Only a changed position drops the kept list: after sampler 1 has moved, reading sampler 0
    // does not force a new reading, but reading sampler 1 does.
    if (changedMarks({ key.documentID, list }).contains(key.position))
        keptMarks().forget({ key.documentID, list });
    const CLxHostList& marks = getMarks(key.documentID, list);
    if (key.position >= marks.getCount())
        Plexa::throwError(Fault::NoSuchElement);
    CLxHostDescriptor mark;
    marks.getObject(key.position, mark);
    return mark;
}

CLxHostDescriptor describePlace(const Plexa::UnitPoint& place, uint32_t documentID)
{
    CLxHostDescriptor point;
    point.putUnitDouble('Hrzn', '#Rlt', unitValueToHost(place.x, UnitAxis::Horizontal, '#Rlt', documentID));
    point.putUnitDouble('Vrtc', '#Rlt', unitValueToHost(place.y, UnitAxis::Vertical, '#Rlt', documentID));
    return point;
}
