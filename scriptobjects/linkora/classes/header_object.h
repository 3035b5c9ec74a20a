#pragma once

#include "scriptobjects/linkora/message.h"
#include "standins/engine/live_object.h"

namespace VxObjects {

// The headers of a message that mean nothing to messaging itself, as properties that scripts add, read and
// write.
class HeaderObject : public VxCore::LiveObject
{
public:
    explicit HeaderObject(std::shared_ptr<Linkora::Message> message);

    using LiveObject::get;
    using LiveObject::put;
    int get(uint32_t id, VxCore::Variant& value, VxCore::Error* error) override;
    int put(uint32_t id, const VxCore::Variant& value, VxCore::Error* error) override;
    int deleteID(uint32_t id) override;

private:
    std::string nameOf(uint32_t id) const;

    std::shared_ptr<Linkora::Message> m_message;
};

}
