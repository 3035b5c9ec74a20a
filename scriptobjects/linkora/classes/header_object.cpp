#include "scriptobjects/linkora/classes/header_object.h"

#include "exposure/component_table.h"

namespace VxObjects {

using VxCore::String;
using VxCore::Variant;

HeaderObject::HeaderObject(std::shared_ptr<Linkora::Message> message)
    : LiveObject("LinkoraHeaders")
    , m_message(std::move(message))
{
    for (const Linkora::Message::Header& header : m_message->headers)
        defineIDForName(String(header.name), getNextID(), VxCore::kJavaScriptNames);
}

std::string HeaderObject::nameOf(uint32_t id) const
{
    String name;
    getNameForID(id, name, VxCore::kJavaScriptNames);
    return name.toUtf8();
}

int HeaderObject::get(uint32_t id, Variant& value, VxCore::Error*)
{
    const std::string name = nameOf(id);
    if (!m_message->hasHeader(name))
        return VxCore::kUnknownMember;
    value = String(m_message->getHeader(name));
    return VxCore::kDone;
}

int HeaderObject::put(uint32_t id, const Variant& value, VxCore::Error* error)
{
    return Plexa::answerMember(
        *this, *this, id, error, [&] { m_message->addHeader(nameOf(id), value.toString().toUtf8()); });
}

int HeaderObject::deleteID(uint32_t id)
{
    m_message->removeHeader(nameOf(id));
    return LiveObject::deleteID(id);
}

}
