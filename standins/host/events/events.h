#pragma once

#include "standins/host/events/event.h"
#include "standins/host/model/model.h"

namespace host {

// What an event does to the model. The subject is the property or the class that the event is aimed at, or
// the class of what it makes; 0 takes every subject that has no row of its own.
struct EventRow
{
    HostID event;
    HostID subject;
    void (*carryOut)(Model& model, Event& event);
};

// Each subject has its rows in a file of its own.
std::span<const EventRow> generalEvents();
std::span<const EventRow> applicationEvents();
std::span<const EventRow> commandEvents();
std::span<const EventRow> channelEvents();
std::span<const EventRow> selectionEvents();
std::span<const EventRow> historyEvents();
std::span<const EventRow> documentEvents();
std::span<const EventRow> imageEvents();
std::span<const EventRow> layerEvents();
std::span<const EventRow> pathEvents();
std::span<const EventRow> compEvents();
std::span<const EventRow> markEvents();
std::span<const EventRow> filterEvents();
std::span<const EventRow> paintEvents();
std::span<const EventRow> transformEvents();
// What is saved and loaded beside images, such as styles and brushes.
std::span<const EventRow> fileEvents();

// For events that change only pixels: they need a document and become a step of its history.
void changePixels(Model& model, Event& event);

// The same, where the current layer covers the area afterwards.
void paint(Document& document, const Rectangle& area);

// In pixels.
Rectangle toRectangle(const Document& document, const Descriptor& sides);

// Refuses an unknown event, and one that does not go with its subject.
void carryOut(Model& model, Event& event);

}
