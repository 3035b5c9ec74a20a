#include "toolkit/graphics/ui_brush.h"

namespace Vantix {

namespace {

constexpr const char* kClassname = "VantixBrush";

constexpr Plexa::ComponentRow<UIBrush> kMembers[] = {
    { "color", 1, kSharedReadOnly, nullptr, Plexa::reading<&UIBrush::getColorValue> },
    { "theme", 2, kSharedReadOnly, nullptr, Plexa::reading<&UIBrush::getTheme> },
    { "type", 0, kSharedReadOnly, nullptr, Plexa::reading<&UIBrush::getBrushType> },
};
constinit const UIBrush::Table kTable(kMembers);

}

UIBrush::UIBrush(const Color& color)
    : ColorSource(kClassname, kTable, color)
{
}

UIBrush::UIBrush(int themeID)
    : ColorSource(kClassname, kTable, themeID)
{
}

UIBrush::UIBrush(const BasicArray& arguments)
    : ColorSource(kClassname, kTable, "brush", arguments)
{
}

UIBrush::UIBrush(const UIBrush& brush)
    : ColorSource(kClassname, kTable, brush)
{
}

}
