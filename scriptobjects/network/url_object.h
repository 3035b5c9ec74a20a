#pragma once

#include "exposure/component_table.h"

namespace VxObjects {

// A URL as scripts take it apart. A part that it does not have, or that is longer than URLs may have, reads
// as undefined.
class URLObject : public Plexa::TableObject<URLObject>
{
public:
    URLObject();
    explicit URLObject(const VxCore::String& url);

    int clone(LiveObject*& copy) override;
    int initialize(const VxCore::BasicArray& arguments, VxCore::Error* error) override;
    void toString(VxCore::String& text) override { text = m_url; }

private:
    struct Members;

    VxCore::String m_url;
};

}
