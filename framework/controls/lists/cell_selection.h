#pragma once

#include <cstdint>
#include <vector>

namespace Zalmo {

class CellLayout;

// One byte for each cell, 1 when it is selected.
using CellMask = std::vector<uint8_t>;

// By the arrow keys.
enum class CellStep : uint8_t { Right, Left, Down, Up };
// With Shift a selection grows or shrinks at the anchor, its moving end.
enum class Extend : bool { No, Yes };
// With Ctrl a click adds a cell or takes it out.
enum class Toggle : bool { No, Yes };

// What clicks and keys make of a selection.
struct CellSelection
{
    // The first and the last cell, and how many there are.
    struct Extent
    {
        int32_t first = 0;
        int32_t last = 0;
        int32_t count = 0;
        friend bool operator==(const Extent&, const Extent&) = default;
    };
    static Extent extentOf(const CellMask& mask);

    CellMask mask;
    // -1 is none.
    int32_t anchor = -1;
    // 1 for each cell that clicks and keys pass by.
    CellMask disabled = {};

    int32_t cellCount() const { return static_cast<int32_t>(mask.size()); }
    bool isCell(int32_t index) const { return index >= 0 && index < cellCount(); }
    // The cells from the first to the last onethat exist; all other cells are deselected.
    void selectRange(int32_t first, int32_t last);
    // These answer the cell that has to be seen then, or -1.
    int32_t selectFirst();
    int32_t selectLast();
    int32_t move(CellStep step, Extend extend, const CellLayout& layout);
    void click(int32_t index, Extend extend, Toggle toggle);

private:
    bool isEnabled(int32_t index) const;
    // Every so many cells; no cell when there is none.
    int32_t findEnabled(int32_t index, int32_t distance) const;
    int32_t selectOnly(int32_t index);
    void add(int32_t first, int32_t last);
    void flip(int32_t index);
    // The cell itself when there is none beside it.
    int32_t cellBeside(int32_t index, CellStep step, const CellLayout& layout) const;
    void extendInRow(Extent& extent, CellStep step, const CellLayout& layout);
    void extendByRow(Extent& extent, CellStep step, const CellLayout& layout);
};

}
