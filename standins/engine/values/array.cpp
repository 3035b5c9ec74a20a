#include "standins/engine/array.h"

#include "standins/engine/values/notation_reader.h"

namespace VxCore {

const Variant& BasicArray::operator[](std::size_t index) const
{
    static const Variant& undefined = *new Variant;
    return index < m_items.size() ? m_items[index] : undefined;
}

String BasicArray::toString() const
{
    String text;
    for (std::size_t i = 0; i < m_items.size(); ++i) {
        if (i > 0)
            text += u',';
        if (!m_items[i].isMissing())
            text += m_items[i].toString();
    }
    return text;
}

void Array::put(std::size_t index, Variant value)
{
    if (index >= m_items.size())
        m_items.resize(index + 1);
    m_items[index] = std::move(value);
}

void Array::erase(std::size_t index)
{
    if (index < m_items.size())
        m_items.erase(m_items.begin() + static_cast<std::ptrdiff_t>(index));
}

int Array::parse(const String& text, Error* error, uint32_t)
{
    Array items;
    if (int code = NotationReader(text, error).readArray(items))
        return code;
    *this = std::move(items);
    return kDone;
}

}
