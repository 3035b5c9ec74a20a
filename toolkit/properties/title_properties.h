#pragma once

#include "toolkit/layout/title_layout.h"

namespace Vantix {

// The title beside the content of an element.
class TitleProperties : public UIElementProperties
{
public:
    TitleProperties();
    // Elements that place their title have "titleLayout" too, which begins like this one, and "justify" when
    // that one justifies its text.
    explicit TitleProperties(const TitleLayout::Fields& usual);
};

// For a class of elements: the title stands before the content, with that margin around it.
template <int Margin>
constexpr ComponentMaker placedTitle { []() -> UIElementProperties* {
    return new TitleProperties({ .margins = { Margin, Margin, Margin, Margin } });
} };

}
