#pragma once

#include "standins/engine/live_collection.h"
#include "toolkit/elements/element_base.h"

namespace Vantix {

class ListBoxElement;

// A list box's "columns": three script arrays with an entry for each column. A list box that is on the screen
// is told of each new entry.
class ListBoxColumns : public Plexa::TableObject<ListBoxColumns>
{
public:
    ListBoxColumns(ListBoxElement& list, unsigned count);

    enum Member { kTitles, kPreferredWidths, kVisible, kMembers };
    LiveObject* getTitles() const { return m_arrays[kTitles].get(); }
    LiveObject* getPreferredWidths() const { return m_arrays[kPreferredWidths].get(); }
    LiveObject* getVisible() const { return m_arrays[kVisible].get(); }
    // Entries for which there is no column are dropped.
    void set(Member member, const BasicArray& values);

private:
    Ref<VxCore::LiveArray> m_arrays[kMembers];
};

}
