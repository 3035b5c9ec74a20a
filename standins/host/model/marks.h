#pragma once

namespace host {

class Document;
class Mapping;

// Guides, colour samplers, counted things, paths, saved selections and the layers of comps stay on the part
// of the image on which they lie. Lengths on paper, in which paths are measured, grow by a factor of their
// own.
void transformMarks(Document& document, const Mapping& mapping, double growth);

}
