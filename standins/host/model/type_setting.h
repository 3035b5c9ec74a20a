#pragma once

#include "standins/host/model/mapping.h"
#include "standins/host/model/value.h"

namespace host {

class Document;

// What the text of a layer is, an object of class 'TxLr'. Events send parts of it.

// Every letter and every paragraph has a whole style afterwards, and places are in pixels.
void completeText(Descriptor& text, const Document& document);

// Of a text that was complete when a file got it. A damaged one is refused.
void checkText(const Descriptor& text);

// What its letters cover, or its box.
Rectangle areaOfText(const Descriptor& text, const Document& document);

// Of the first letter.
Value colorOfText(const Descriptor& text);

// Lengths on paper, such as font sizes, grow by a factor of their own.
void transformText(Descriptor& text, const Mapping& mapping, double growth);

}
