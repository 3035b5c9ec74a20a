#include "framework/layout/parser.h"

#include <gtest/gtest.h>

namespace Zalmo {
namespace {

// Views have no class, but labels.
struct Labels : CGenerator
{
    void openNode(CKelViewProxy& node, const CExpressionScope& arguments) override
    {
        if (const LayoutValue* width = arguments.find("label_width"))
            node.scope.define("label_width", *width);
    }
};

// The boxes of the view and of everything in it, as "left,top widthxheight", in the order of making.
std::string solve(const std::string& text)
{
    CExpressionScope scope;
    declareKeywords(scope);
    Labels generator;
    const auto top = parseDefinition(text, scope, generator);
    solveLayout(*top);
    std::string boxes;
    const auto describe = [&](const CKelViewProxy& node, const auto& describeNext) -> void {
        for (const char* name : { "left", "top", "width", "height" })
            boxes += std::to_string(node.scope.find(name)->number)
                + (name == std::string_view("top")         ? " "
                        : name == std::string_view("left") ? ","
                                                           : "x");
        boxes.back() = ' ';
        for (const auto& child : node.children)
            describeNext(*child, describeNext);
    };
    describe(*top, describe);
    boxes.pop_back();
    return boxes;
}

TEST(LayoutSolver, Boxes)
{
    const struct
    {
        const char* text;
        const char* boxes;
    } cases[] = {
        // Three views share what is left over.
        { "V(height: 80, spacing: 4) { V(height: 20); V(height: 20); V(height: 20); }",
            "0,0 0x80 0,2 0x20 0,30 0x20 0,58 0x20" },
        { "V(spacing: 4) { V(height: 20); V(height: 20); V(height: 20); }",
            "0,0 0x68 0,0 0x20 0,24 0x20 0,48 0x20" },
        // What a limited view leaves stays empty.
        { "V(height: 65) { V(height: 5, vertical: align_fill, max_height: 10);"
          "V(height: 30, vertical: align_top); }",
            "0,0 0x65 0,0 0x10 0,10 0x30" },
        // At the bottom stand the last ones only.
        { "V(height: 100, margin: 5) { V(height: 10, vertical: align_bottom);"
          "V(height: 10, vertical: align_top); V(height: 10, vertical: align_bottom); }",
            "0,0 10x100 5,5 0x10 5,15 0x10 5,85 0x10" },
        { "V(reverse: true) { V(height: 1, width: 1); V(height: 2, width: 2); }", "0,0 2x3 0,0 2x2 0,2 1x1" },
        // Rows stand on one line, and fill up.
        { "V(placement: place_row, margin: 2) { V(top_inset: 3, height: 20, width: 5, vertical: align_top);"
          "V(top_inset: 7, height: 30, width: 5, vertical: align_top); }",
            "0,0 14x34 2,6 5x20 7,2 5x30" },
        { "V(placement: place_row, width: 100, spacing: 10) { V(width: 20); V(width: 20, horizontal: "
          "align_fill);"
          "V(width: 10, horizontal: align_right); }",
            "0,0 100x0 0,0 20x0 30,0 50x0 90,0 10x0" },
        // Right-aligned views count on the left margin.
        { "V(margin_left: 5, margin_right: 10, width: 100) { V(width: 20, horizontal: align_right); }",
            "0,0 100x0 75,0 20x0" },
        // Pages on top of each other are all of one size.
        { "V(placement: place_offscreen, margin: 1) { V(width: 5, height: 9); V(width: 8, height: 2); }",
            "0,0 10x11 1,1 8x9 1,1 8x9" },
        // Labels of a column end at one place.
        { "V() { V(width: 50, label_width: 20); V(width: 40, label_width: 30); }",
            "0,0 60x0 0,0 60x0 0,0 40x0" },
        // Names around a view count for it, too, and "gSpace" is the space everywhere.
        { "gSpace = 6; V() { height = 5; V(); V(); }", "0,0 0x16 0,0 0x5 0,11 0x5" },
        { "V(width: 100, child_horizontal: align_center) { V(width: 20, left_offset: 3); }",
            "0,0 100x0 43,0 20x0" },
        // No room to be proportional to.
        { "V(height: 20) { V(height: 10, vertical: align_proportional); }", "0,0 0x20 0,0 0x10" },
        { "V(width: 2147483647) { V(width: 2147483647, margin: 2147483647) { V(width: 2147483647); } }",
            "0,0 2147483647x2147483647 0,0 2147483647x2147483647 2147483647,2147483647 2147483647x0" },
    };
    for (const auto& [text, boxes] : cases)
        EXPECT_EQ(solve(text), boxes) << text;
}

}
}
