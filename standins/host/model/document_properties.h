#pragma once

#include "standins/host/model/value.h"

namespace host {

class Document;

// What every new document says of itself, beside its size and its colors.
const Descriptor& newDocumentProperties();

// What cameras and programs have noted, one line for each tag, as plug-ins read it.
std::u16string describeOrigin(const Document& document);

// The metadata packet of a document that was given none. It repeats the file information.
std::u16string describeAsXMP(const Document& document);

}
