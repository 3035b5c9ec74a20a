/*
 * Adds a component to the toolkit object whose two read-only members give scripts the named
 * numbers for alignment and writing direction, under neighbouring ids from the start of the layout
 * range.
 */
#include "toolkit/layout/alignment.h"

#include "toolkit/elements/vantix_base.h"

namespace Vantix {

namespace {

constexpr uint32_t kFirstID = VantixBase::kPropertyIDStartRange_Layout;
constexpr Plexa::ComponentRow<VantixBase> kMembers[] = {
    { "Alignment", kFirstID, kReadOnlyMember, "Object", readConstants<kAlignments> },
    { "WritingDirection", kFirstID + 1, kReadOnlyMember, "Object", readConstants<kWritingDirections> },
};
constinit const Plexa::TableComponent<VantixBase>::Table kTable(kMembers);

}

void registerLayoutProperties(VantixBase& toolkit)
{
    toolkit.addComponent(newObject<Plexa::TableComponent<VantixBase>>(kTable).get());
}

}
