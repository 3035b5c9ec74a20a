#include "standins/engine/live_base.h"

#include "standins/engine/error_texts.h"
#include "standins/engine/live_object.h"
#include "standins/engine/live_property_manager.h"
#include "standins/engine/localizer.h"

namespace VxCore {

Root::~Root() = default;

void* LiveBase::getAs(uint32_t) const
{
    return nullptr;
}

void* LiveBase::getAs(uint32_t number)
{
    return const_cast<const LiveBase*>(this)->getAs(number);
}

void LiveBase::invalidate()
{
    m_valid = false;
}

void LiveBase::revalidate()
{
    m_valid = true;
}

void LiveBase::getErrorText(String& text, int code, const String& argument) const
{
    Localizer::getErrorMessage(code, text);
    text = ErrorTexts::fillIn(std::move(text), argument);
}

void LiveBase::getErrorText(String& text, int code, uint32_t id, bool) const
{
    const auto* member = m_propertyManager ? m_propertyManager->findByID(id) : nullptr;
    getErrorText(text, code, member ? member->name : String());
}

uint32_t LiveBase::getNextID()
{
    // Above the small numbers of member tables and the ids of components, below all printable codes.
    constexpr uint32_t kFirst = 0x01000000;
    constexpr uint32_t kCount = 0x1E000000;
    static std::atomic<uint32_t> next { 0 };
    return kFirst + next.fetch_add(1, std::memory_order_relaxed) % kCount;
}

int LiveBase::setError(const LiveObject& object, int code, uint32_t id, Error* error) const
{
    if (code == kDone || !error || error->getCode() == code)
        return code;
    String text;
    object.getErrorText(text, code, id, false);
    error->push(code, text);
    return code;
}

}
