#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"

// What a document's file says about the picture: who made it, what it shows, and what the camera wrote.
class CLxDocumentInfo : public TElementProxy<CLxDocumentInfo, uint32_t>, public CLxDocumentObjectBase
{
public:
    static constexpr ClassNumber kClassNumber = 25002;
    static constexpr FourCharID classID = 'cDnf';

    explicit CLxDocumentInfo(Key documentID);

    uint32_t getDocumentID() const override { return m_key; }
    // For each tag an array of its name, its value and its number.
    VxCore::Array getEXIF() const;
};
