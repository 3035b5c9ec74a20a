#include "standins/engine/live/member_names.h"
#include <algorithm>
#include <jsapi.h>

namespace VxScript {

namespace {

// Four-character codes begin here. Below them are the small numbers of member tables, and the ids that are
// given out one by one.
constexpr uint32_t kFirstCode = 0x20000000;

}

void MemberNames::keep(
    JSContext* context, JS::PropertyKey name, const VxCore::String& text, const Member& member)
{
    if (!name.isString() || (member.id >= m_firstPassingID && member.id < kFirstCode))
        return;
    // The script's text must stay where it is, since its address is the key. Only plain text can be pinned.
    std::string characters = text.toUtf8();
    if (!std::all_of(characters.begin(), characters.end(), [](unsigned char byte) { return byte < 0x80; }))
        return;
    if (!JS_AtomizeAndPinStringN(context, characters.data(), characters.size()))
        return JS_ClearPendingException(context);
    if (!m_members.put(name.asRawBits(), member))
        m_members.clear();
}

}
