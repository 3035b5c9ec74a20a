#pragma once

#include "framework/pixmaps/pix_accessor.h"
#include <functional>
#include <optional>

namespace Zalmo {

// Walks over rectangles of several pixmaps at once, in pieces that lie in one tile of each of them.
class CPixWalker
{
public:
    // Left out when nothing of the rectangle lies in the pixmap, when it has another size than the first one,
    // or when its tiles fit neither those of the first tiled pixmap nor those of the second kind.
    void add(CPixmap& pixmap, const CRect& rect, PlaneRange planes = {});

    // How many pixmaps were not left out, and their places, in the order in which they were added.
    std::size_t getCount() const { return m_walked.size(); }
    CPixAccessor& operator[](std::size_t index) { return m_walked[index].shown(); }

    // Called with the views at a piece; marks what it has written. False ends the walk.
    using Work = std::function<bool(CPixWalker&)>;
    void run(const Work& work);

private:
    // Leaders have cells of the same sizes and set the pace. Followers are cut at other places: within each
    // cell of the leaders a copy of them walks over the same area.
    enum class Pace : uint8_t { Single, Leader, Follower };
    struct Walked
    {
        Pace pace;
        CPixAccessor accessor;
        std::optional<CPixAccessor> copy;

        CPixAccessor& shown() { return copy ? *copy : accessor; }
    };

    const Walked* firstAt(Pace pace) const;
    bool advance(Pace pace);
    void startFollowers(const CRect& cell);
    void leaveCells();

    std::vector<Walked> m_walked;
};

// A part of a pixmap to run a kernel on.
struct PixmapPart
{
    CPixmap& pixmap;
    CRect rect;
    PlaneRange planes;
};
enum class Written : uint8_t { First, Both };

// These run a kernel on every piece, or do nothing when a pixmap is left out.
void walkPixmap(const PixmapPart& part, const std::function<void(const CPixBuffer&)>& kernel);
void walkPixmaps(const PixmapPart& first, const PixmapPart& second,
    const std::function<void(const CPixBuffer&, const CPixBuffer&)>& kernel, Written = Written::First);

}
