#pragma once

namespace host {

class Document;
class Mapping;

// Guides, colour samplers and counted things stay on the part of the image on which they lie.
void transformMarks(Document& document, const Mapping& mapping);

}
