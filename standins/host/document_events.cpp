/*
 * Connects the events that make and select a document to the model's document list, which also
 * makes a new document the active one.
 */
#include "standins/host/events.h"

namespace host {

std::span<const EventRow> documentEvents()
{
    static constexpr EventRow rows[] = {
        { 'Mk  ', 'Dcmn',
            [](Model& model, Event& event) {
                model.documents.add(event.arguments.get<Object>('Nw  ').descriptor);
            } },
        { 'slct', 'Dcmn',
            [](Model& model, Event& event) { model.documents.setCurrent(&model.document(event.target())); } },
    };
    return rows;
}

}
