/*
 * Stacks docks from the top down, fills new ones with the tabs that the model has for their
 * address, and works out their heights. rearrange is the usual way in: it arranges the docks and
 * then tells the enclosure. Depending on the enclosure, the docks either keep their own heights or
 * share the enclosure's height in proportion to what they had. Either way they are pinned to the
 * top, placed one by one, the stack is sized around them, and one dock is then chosen to follow
 * later changes of size. Handlers may alter or delete the stack during this, so guards and a
 * counter of placings stop work that is out of date.
 */
#include "framework/panes/docks/tab_stack.h"

#include "framework/core/values/framework_ids.h"
#include "framework/core/work_mark.h"
#include "framework/panes/docks/dock_heights.h"
#include "framework/panes/docks/dock_ids.h"
#include "framework/panes/docks/tab_dock.h"
#include <numeric>

namespace Zalmo {

namespace {

// The grip of the lowest dock lies below the stack.
constexpr int32_t kHiddenGrip = CTabDock::kGripHeight;

int32_t withoutGrip(int64_t height)
{
    // Heights smaller than a grip are left as they are, so the result does not turn negative.
    return saturateToInt32(height >= kHiddenGrip ? height - kHiddenGrip : height);
}

// A dock that opens gets the height that it had; the other docks share the rest as before.
void keepExpandingHeight(const std::vector<CTabDock*>& docks, int32_t available)
{
    const auto expanding = std::ranges::find_if(docks, &CTabDock::isExpanding);
    if (expanding == docks.end())
        return;
    const int32_t height = std::max((*expanding)->getContentSize().y, 1);
    const double share = (*expanding)->getShare();
    // No rescaling is possible when the dock would take the whole height, and a share of 1 would
    // make the division below one by zero.
    if (height >= available || share >= 1)
        return;
    const double wanted = static_cast<double>(height) / available;
    // The shares still add up to 1. With 400 available, an old height of 200 and a share of 0.25,
    // the dock gets 0.5, and the others shrink from 0.75 together to 0.5, keeping their
    // proportions.
    for (CTabDock* dock : docks)
        dock->setShare(dock == *expanding ? wanted : dock->getShare() * (1 - wanted) / (1 - share));
}

}

CTabStack::CTabStack(CTabEnclosure& enclosure, const CRect& bounds, uint32_t options)
    : CPane(enclosure.getEnclosurePane(),
        { .frame = bounds,
            .options = options,
            .binding = enclosure.usesPanelSizes() ? uint32_t { kBind_Sizeable }
                                                  : uint32_t { kBind_XSizeable | kBind_Top },
            .id = idInRun(frameworkIDs().tabStacks, enclosure.getEnclosureIndex()) })
    , m_enclosure(enclosure)
{
}

// The docks.

CTabDock* CTabStack::getDockAt(uint32_t index) const
{
    return index < countDocks() ? dynamic_cast<CTabDock*>(getChildAt(index)) : nullptr;
}

std::vector<CTabDock*> CTabStack::getDocks() const
{
    std::vector<CTabDock*> docks;
    for (uint32_t index = 0; index < countDocks(); ++index)
        if (CTabDock* dock = getDockAt(index))
            docks.push_back(dock);
    return docks;
}

CTabDock& CTabStack::createDock(uint32_t index)
{
    const CRect bounds = getBounds();
    // Starts with room for just its bar and grip; arranging the stack gives it its height later.
    return *new CTabDock(*this,
        { bounds.left, bounds.top, bounds.right, bounds.top + CTabDock::kBarHeight + CTabDock::kGripHeight },
        kView_Target, index);
}

CTabDock* CTabStack::insertDock(uint32_t position)
{
    const CViewKeeper keeper;
    // A position past the end appends.
    const uint32_t index = std::min(position, countDocks());
    CTabDock& dock = createDock(index);
    const AliveGuard guarded(dock);
    // The docks below the new one still carry their old numbers.
    renumberDocks();
    if (guarded && isInitialized())
        dock.initializeTree();

    // Guarded, because appending later tabs runs handlers that may remove this one.
    AliveGuard<CTabPane> selected;
    for (TabAddress address { m_enclosure.getEnclosureIndex(), index }; guarded; ++address.tab) {
        CTabRecord* record = m_enclosure.getTabModel().getTabRecord(address);
        if (!record)
            break;
        // Read before appendTab, whose handlers may change or remove the record. If several
        // records are marked, the first one wins.
        const bool isSelected = record->isSelected();
        CTabPane* tab = dock.appendTab(*record);
        if (isSelected && !selected)
            selected = tab;
    }
    if (guarded)
        dock.selectTab(selected.get());
    return guarded.get();
}

void CTabStack::removeDock(uint32_t index)
{
    // An index without a dock gives null, and deleting null does nothing. The remaining docks are
    // not arranged here.
    delete getDockAt(index);
}

void CTabStack::renumberDocks()
{
    const CViewKeeper keeper;
    for (uint32_t index = 0; index < countDocks(); ++index)
        if (CTabDock* dock = getDockAt(index); dock && dock->getDockIndex() != index)
            dock->setDockIndex(index);
}

// Sizes.

SizeLimits CTabStack::getSizeLimits() const
{
    // The widest dock sets the width, while the largest minimum and the smallest maximum bound it.
    // Heights are added up in 64 bits. A dock without vertical sizing counts with its present
    // height in both limits: one fixed at 100 and a flexible one of 150 to 300 give 250 to 400,
    // before the hidden grip comes off.
    SizeLimits all { {}, {}, { INT32_MAX, 0 } };
    int64_t height = 0;
    int64_t minimum = 0;
    int64_t fixed = 0;
    int32_t flexible = 0;
    for (const CTabDock* dock : getDocks()) {
        const SizeLimits limits = dock->getSizeLimits();
        all.size.x = std::max(all.size.x, limits.size.x);
        all.minimum.x = std::max(all.minimum.x, limits.minimum.x);
        all.maximum.x = std::min(all.maximum.x, limits.maximum.x);
        height += limits.size.y;
        if (dock->getBinding() & kBind_YSizeable) {
            minimum += limits.minimum.y;
            flexible = limits.maximum.y;
        } else {
            minimum += limits.size.y;
            fixed += limits.size.y;
        }
    }
    const int64_t maximum = fixed + flexible;
    all.minimum.y = withoutGrip(minimum);
    // A maximum of 0, as without docks, means no limit, and so does a sum too large for 32 bits.
    all.maximum.y = maximum == 0 || maximum > INT32_MAX ? INT32_MAX : withoutGrip(maximum);
    all.maximum = { std::max(all.maximum.x, all.minimum.x), std::max(all.maximum.y, all.minimum.y) };
    all.size = all.clamp({ all.size.x, withoutGrip(height) });
    if (all.size.x == 0)
        all.size.x = CTabPane::kDefaultWidth;
    return all;
}

bool CTabStack::hasResizable(uint32_t from, uint32_t to) const
{
    // The end index is excluded, so hasResizableAbove passes index + 1 to include the dock itself.
    for (uint32_t index = from; index < to; ++index) {
        const CTabDock* dock = getDockAt(index);
        if (dock && dock->canChangeHeight() && (m_enclosure.usesPanelSizes() || !dock->isOnlyExpandedDock()))
            return true;
    }
    return false;
}

void CTabStack::distributeShares()
{
    double total = 0;
    for (CTabDock* dock : getDocks()) {
        // Collapsed docks take no part. An open dock counts with at least 1, so that it does not
        // lose its share for good: contents of 100 and 300 become 0.25 and 0.75.
        dock->setShare(dock->isCollapsed() ? 0 : std::max(dock->getContentSize().y, 1));
        total += dock->getShare();
    }
    for (CTabDock* dock : getDocks())
        dock->setShare(total > 0 ? dock->getShare() / total : 0);
}

// Places.

bool CTabStack::placeDocks(int32_t width, const std::vector<int32_t>& heights)
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    // setFrame can lead back into this method. The inner call raises the counter, so the outer one
    // sees that its heights are out of date, stops and returns false.
    const uint32_t round = ++m_placingCount;
    const auto isValid = [&] { return self && round == m_placingCount && countDocks() == heights.size(); };
    const CPoint corner = originOf(getBounds());
    int64_t top = corner.y;
    for (uint32_t index = 0; isValid() && index < heights.size(); ++index) {
        if (CTabDock* dock = getDockAt(index))
            dock->setFrame(rectAt({ corner.x, saturateToInt32(top) }, { width, heights[index] }));
        top += heights[index];
    }
    return isValid();
}

void CTabStack::fitDocks(int32_t width, const std::vector<int32_t>& heights)
{
    // The docks must not be bound to the stack's bottom edge or height here, or setSize below
    // would move or stretch them again.
    pinDocksToTop();
    if (placeDocks(width, heights))
        setSize(width, withoutGrip(std::accumulate(heights.begin(), heights.end(), int64_t { 0 })));
}

void CTabStack::arrangeDocks()
{
    if (m_enclosure.usesPanelSizes())
        return arrangeByPanelSizes();
    const AliveGuard self(*this);
    // Shares come from the present heights, so they must be taken before layoutDocks changes
    // these.
    distributeShares();
    layoutDocks();
    if (self)
        chooseFlexibleDock();
}

void CTabStack::arrangeByPanelSizes()
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    std::vector<int32_t> heights;
    for (const CTabDock* dock : getDocks())
        heights.push_back(dock->getHeight());
    {
        // While the mark lasts, CTabPane::frameChanged does not write these sizes to the records.
        const WorkMark arranging(*this, &CTabStack::m_isLayoutDisabled);
        fitDocks(heights.empty() ? 0 : getSizeLimits().size.x, heights);
    }
    if (self)
        chooseFlexibleDock();
}

void CTabStack::layoutDocks()
{
    if (countDocks() == 0)
        return setSize(0, 0);
    const CViewKeeper keeper;
    constexpr int32_t kAround = CTabDock::kBarHeight + CTabDock::kGripHeight;
    const std::vector<CTabDock*> docks = getDocks();
    const CPoint enclosure = m_enclosure.getEnclosureSize();
    const int32_t width = std::max(getSizeLimits().clamp(enclosure).x, 0);
    // What is left for the contents once each dock has its bar and grip. The lowest grip hangs
    // below the stack and is given back: two docks leave the enclosure's height less two bars and
    // one grip.
    const int32_t available =
        saturateToInt32(int64_t { enclosure.y } + kHiddenGrip - kAround * static_cast<int64_t>(docks.size()));

    keepExpandingHeight(docks, available);
    std::vector<DockHeight> contents;
    for (const CTabDock* dock : docks) {
        // A dock's limits include its bar and grip, whereas the height shared out is for contents
        // alone; kAround is added again below.
        const SizeLimits limits = dock->getSizeLimits();
        contents.push_back({ 0, limits.minimum.y - kAround, limits.maximum.y - kAround, dock->getShare() });
    }
    shareHeight(contents, available);

    std::vector<int32_t> heights;
    for (const DockHeight& content : contents)
        heights.push_back(saturateToInt32(int64_t { content.height } + kAround));
    fitDocks(width, heights);
    forEachChild([](CPane& child) {
        auto* dock = dynamic_cast<CTabDock*>(&child);
        // Called directly, so the record gets the size without the conditions that frameChanged
        // sets.
        if (CTabPane* tab = dock ? dock->getCurrentTab() : nullptr)
            tab->updateSize();
    });
}

void CTabStack::rearrange()
{
    const AliveGuard self(*this);
    arrangeDocks();
    if (self)
        m_enclosure.tabsChanged();
}

void CTabStack::pinDocksToTop()
{
    for (CTabDock* dock : getDocks())
        dock->setBinding(kBind_FixedTopLeft);
}

void CTabStack::setFlexibleDock(uint32_t index)
{
    for (CTabDock* dock : getDocks()) {
        const bool isEmpty = countDocks() == 1 && dock->countTabs() == 0;
        // Docks above the flexible one hold to the top and those below it to the bottom, so it
        // alone takes up a change in height. A single dock without tabs fills the stack whatever
        // the index.
        if (dock->getDockIndex() == index || isEmpty)
            dock->setBinding(kBind_Sizeable);
        else
            dock->setBinding(kBind_XSizeable | (dock->getDockIndex() < index ? kBind_Top : kBind_Bottom));
    }
}

void CTabStack::chooseFlexibleDock()
{
    // One past the last dock stands for none; setFlexibleDock then binds the docks to the top.
    // Otherwise the last match in the loop, the lowest dock, stays.
    uint32_t flexible = countDocks();
    for (const CTabDock* dock : getDocks())
        if (dock->canChangeHeight())
            flexible = dock->getDockIndex();
    setFlexibleDock(flexible);
}

}
