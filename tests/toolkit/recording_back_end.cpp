/*
 * Registers the group and sample elements when the back end starts, and empties the element
 * registry when it ends.
 */
#include "tests/toolkit/recording_back_end.h"

#include "tests/toolkit/sample_control.h"
#include "toolkit/elements/group_element.h"

RecordingBackEnd::RecordingBackEnd()
    : Factory(m_names, m_info)
{
    addClass<Vantix::GroupElement>();
    addClass<SampleControl>();
}

RecordingBackEnd::~RecordingBackEnd()
{
    Vantix::ElementRegistry::get().clear();
}
