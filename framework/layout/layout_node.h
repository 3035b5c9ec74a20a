#pragma once

#include "framework/layout/expression_scope.h"
#include <memory>
#include <vector>

namespace Zalmo {

// Where things go, in the numbers of the language; a description may give other numbers. The framework has
// its own in CLayoutAttributes.
namespace KelAlign {
enum : int64_t { NotGiven, Fill, Center, Proportional, Start, End };
}
namespace KelPlacement {
enum : int64_t { Column, Row, Offscreen };
}

class CKelViewProxy;

// Builds something from a description: it is told of each view as soon as its attributes have been read, and
// can add more, such as the defaults of its class.
class CGenerator
{
public:
    virtual void openNode(CKelViewProxy& node, const CExpressionScope& arguments) = 0;

protected:
    ~CGenerator() = default;
};

// A view in a description, and its box. Positions count from the parent's corner. Lengths come from outside
// and may be anything, so there is room for their sums.
class CKelViewProxy
{
public:
    struct Edges
    {
        int64_t left = 0;
        int64_t top = 0;
        int64_t right = 0;
        int64_t bottom = 0;
    };

    // Reads the attributes, and those that the generator adds.
    CKelViewProxy(std::string typeName, const CExpressionScope& arguments, const CKelViewProxy* parent,
        CGenerator& generator);

    const std::string typeName;
    // What the description says of this view, with its box once that is known.
    CExpressionScope scope;
    std::vector<std::unique_ptr<CKelViewProxy>> children;

    int64_t left = 0;
    int64_t top = 0;
    int64_t width = 0;
    int64_t height = 0;

private:
    friend class LayoutSolver;

    void readAttributes(const CExpressionScope& arguments);

    // A positive one limits the height.
    int64_t m_maxHeight = 0;
    // How far a child is moved in within a column.
    int64_t m_inset = 0;
    // How far the contents stand out over the margins.
    Edges m_outsets;
    Edges m_margins;
    int64_t m_leftOffset = 0;
    int64_t m_topOffset = 0;
    int64_t m_spacing = 0;
    // Labels in a column end at the same place, and views in a row stand on one line.
    bool m_hasLabel = false;
    int64_t m_labelWidth = 0;
    int64_t m_topInset = 0;

    int64_t m_placement = KelPlacement::Column;
    int64_t m_horizontal = KelAlign::NotGiven;
    int64_t m_vertical = KelAlign::NotGiven;
    int64_t m_childHorizontal = KelAlign::NotGiven;
    int64_t m_childVertical = KelAlign::NotGiven;
    bool m_isReversed = false;
    // Of all children together.
    int64_t m_childrenWidth = 0;
    int64_t m_childrenHeight = 0;
};

// Finds out the boxes of the view and of everything in it, and writes them into their scopes.
void solveLayout(CKelViewProxy& top);

}
