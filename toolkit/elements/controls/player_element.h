#pragma once

#include "toolkit/elements/element_base.h"

namespace Vantix {

// Shows a movie, and calls functions that the movie publishes.
class MoviraPlayerElement : public TElement<MoviraPlayerElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    void applyArguments(const BasicArray& arguments) override;
    // The movie is loaded as soon as there is a player.
    int createWidgets(Error* error) override;

private:
    Variant m_movie;
};

}
