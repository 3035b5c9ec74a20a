/*
 * Cuts rectangles of equal size in several pixmaps into pieces that are contiguous in all of them,
 * and calls the work once for each piece. Adding sorts a pixmap by how its tiles cut the
 * rectangle: not at all, like the first tiled one, or in one other way. The walk then nests two
 * loops, leader cells outside and follower cells inside, and aims every accessor at the same piece
 * before the work sees it. Pieces are passed on relative to the top left of the rectangles, since
 * each pixmap has its own coordinates.
 */
#include "framework/pixmaps/pix_walker.h"

namespace Zalmo {

void CPixWalker::add(CPixmap& pixmap, const CRect& rect, PlaneRange planes)
{
    Walked added { Pace::Single, CPixAccessor(pixmap, rect, planes), {} };
    const CRect area = added.accessor.getArea();
    if (!added.accessor.hasCells())
        return;
    if (!m_walked.empty()) {
        const CRect firstArea = m_walked[0].accessor.getArea();
        // Areas are compared as the accessors report them. One offset must mean the same place in
        // all of them, so a different size cannot take part.
        if (widthOf(area) != widthOf(firstArea) || heightOf(area) != heightOf(firstArea))
            return;
    }
    if (!added.accessor.isSingleCell()) {
        const auto fits = [&](const Walked* other) {
            // The first of its kind has nothing to match, so the first tiled pixmap becomes a
            // leader and followers exist only beside one.
            return !other || other->accessor.isSameGrid(added.accessor);
        };
        if (fits(firstAt(Pace::Leader))) {
            added.pace = Pace::Leader;
        } else {
            if (!fits(firstAt(Pace::Follower)))
                return;
            added.pace = Pace::Follower;
            // The accessor keeps the whole area as the reference for offsets, while the copy is
            // set to a new area for each leader cell.
            added.copy = added.accessor;
        }
    }
    m_walked.push_back(std::move(added));
}

void CPixWalker::run(const Work& work)
{
    const struct LeaveCellsAtEnd
    {
        // A destructor does this, so cells are also left when the work throws or ends the walk
        // early.
        CPixWalker& walker;
        ~LeaveCellsAtEnd() { walker.leaveCells(); }
    } atEnd { *this };
    leaveCells();

    if (m_walked.empty() || !advance(Pace::Single))
        return;
    // These point into m_walked, so the work must not add pixmaps while the walk goes on.
    const Walked* leader = firstAt(Pace::Leader);
    const Walked* follower = firstAt(Pace::Follower);
    // Pieces are counted from the top left of the rectangles.
    const CRect whole = m_walked[0].accessor.getArea();
    // With no tiled pixmap this is the one piece: a rectangle from (10, 20) to (110, 70) becomes
    // (0, 0) to (100, 50).
    CRect piece = movedRect(whole, -whole.left, -whole.top);
    do {
        if (leader) {
            if (!advance(Pace::Leader))
                return;
            const CRect area = leader->accessor.getArea();
            piece = movedRect(leader->accessor.getCell(), -area.left, -area.top);
        }
        // For a width of 300, with leaders cut at 256 and followers at 100 and 200, the pieces are
        // 0 to 100, 100 to 200, 200 to 256 and 256 to 300.
        startFollowers(piece);
        do {
            if (follower) {
                // The followers have used up this leader cell; the outer loop fetches the next
                // one.
                if (!advance(Pace::Follower))
                    break;
                const CRect area = follower->accessor.getArea();
                // Measured from the whole area, not from that of the copy, which begins at the
                // leader cell.
                piece = movedRect(follower->copy->getCell(), -area.left, -area.top);
            }
            for (Walked& walked : m_walked) {
                const CRect area = walked.accessor.getArea();
                walked.shown().aimAt(movedRect(piece, area.left, area.top));
            }
            if (!work(*this))
                return;
        } while (follower);
    } while (leader);
}

const CPixWalker::Walked* CPixWalker::firstAt(Pace pace) const
{
    const auto found = std::ranges::find(m_walked, pace, &Walked::pace);
    return found == m_walked.end() ? nullptr : &*found;
}

// All of them are at their ends at the same time. None is as good as one more.
bool CPixWalker::advance(Pace pace)
{
    // Stops at the first one that has no next cell. Accessors that were not asked are of another
    // pace or equally at their end.
    return std::ranges::all_of(
        m_walked, [pace](Walked& walked) { return walked.pace != pace || walked.shown().next(); });
}

void CPixWalker::startFollowers(const CRect& cell)
{
    for (Walked& walked : m_walked)
        if (walked.copy) {
            const CRect area = walked.accessor.getArea();
            walked.copy->setArea(movedRect(cell, area.left, area.top));
        }
}

void CPixWalker::leaveCells()
{
    for (Walked& walked : m_walked)
        walked.shown().leaveCell();
}

void walkPixmap(const PixmapPart& part, const std::function<void(const CPixBuffer&)>& kernel)
{
    CPixWalker walker;
    walker.add(part.pixmap, part.rect, part.planes);
    walker.run([&](CPixWalker& pieces) {
        kernel(pieces[0].getView());
        pieces[0].markDirty();
        return true;
    });
}

void walkPixmaps(const PixmapPart& first, const PixmapPart& second,
    const std::function<void(const CPixBuffer&, const CPixBuffer&)>& kernel, Written written)
{
    CPixWalker walker;
    walker.add(first.pixmap, first.rect, first.planes);
    walker.add(second.pixmap, second.rect, second.planes);
    // With one left out, the other would take place 0 and place 1 would not exist.
    if (walker.getCount() < 2)
        return;
    walker.run([&](CPixWalker& pieces) {
        kernel(pieces[0].getView(), pieces[1].getView());
        pieces[0].markDirty();
        if (written == Written::Both)
            pieces[1].markDirty();
        return true;
    });
}

}
