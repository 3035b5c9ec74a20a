/*
 * Describes one moment of a drag to a view and turns the view's answer into an effect for the
 * system. A drag within the program gives a drop without data object or allowed effects; the
 * system's calls bring both. chooseAction proposes an action, the view may replace it with
 * setAction, and getDropEffect translates what is left.
 */
#include "framework/views/dragdrop/drop.h"

#include "framework/views/dragdrop/drag.h"
#include "framework/views/view.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

namespace {

CKeyModifiers modifiersOf(uint32_t keyState)
{
    CKeyModifiers modifiers;
    modifiers.setControl(keyState & MK_CONTROL);
    // Control counts as the command key too, so code that asks for either one sees it.
    modifiers.setCommand(keyState & MK_CONTROL);
    modifiers.setAlt(keyState & MK_ALT);
    modifiers.setShift(keyState & MK_SHIFT);
    return modifiers;
}

uint32_t fileFormatOf(const FORMATETC& format)
{
    // The system gives out this number at run time and keeps it for the session, so one
    // registration is enough.
    static const UINT promisedFiles = RegisterClipboardFormatW(u"FileGroupDescriptorW");
    if (format.cfFormat == CF_HDROP)
        return CDrop::kExistingFiles;
    return format.cfFormat == promisedFiles ? CDrop::kPromisedFiles : 0U;
}

}

CDrop::CDrop(CDrag& source, const CPointerEvent& pointer)
    : m_source(&source)
    , m_pointer(pointer)
{
}

// The cast gives null when the current tracker is not a drag.
CDrop::CDrop(IDataObject* data, uint32_t keyState, CDoublePoint screenPoint, uint32_t allowedEffects)
    : m_source(dynamic_cast<CDrag*>(CTracker::getCurrent()))
    , m_data(data)
    , m_pointer(screenPoint, modifiersOf(keyState), CTime::now())
    , m_keyState(keyState)
    , m_allowedEffects(allowedEffects)
{
}

CDoublePoint CDrop::getPointIn(const CView& view) const
{
    return view.screenToLocal(m_pointer.position);
}

// Each step can overrule the one before. With all effects allowed and None wanted, no keys give
// Move, Control turns that into Copy, and Control with Shift goes on to Link. If only links are
// allowed, Link results without keys. With no effects allowed, `wanted` stays.
void CDrop::chooseAction(DropAction wanted) const
{
    const bool hasShift = m_keyState & MK_SHIFT;
    const bool hasControl = m_keyState & MK_CONTROL;
    m_action = wanted;
    if (canMove() && (wanted == DropAction::None || hasShift))
        m_action = DropAction::Move;
    if (canCopy() && (m_action == DropAction::None || hasControl))
        m_action = DropAction::Copy;
    if (canLink() && (m_action == DropAction::None || (hasControl && hasShift)))
        m_action = DropAction::Link;
}

uint32_t CDrop::getDropEffect() const
{
    switch (m_action) {
    case DropAction::Move:
        return DROPEFFECT_MOVE;
    case DropAction::Copy:
        return DROPEFFECT_COPY;
    case DropAction::Link:
        return DROPEFFECT_LINK;
    default:
        return DROPEFFECT_NONE;
    }
}

bool CDrop::supportsAsyncDrop() const
{
    void* found = nullptr;
    if (!m_data || !SUCCEEDED(m_data->QueryInterface(IID_IAsyncOperation, &found)) || !found)
        return false;
    const auto operation = ComPointer<IAsyncOperation>::adopt(static_cast<IAsyncOperation*>(found));
    BOOL isAsync = FALSE;
    return SUCCEEDED(operation->GetAsyncMode(&isAsync)) && isAsync;
}

bool CDrop::hasFileFormats(uint32_t wanted, uint32_t& found) const
{
    found = 0;
    // Other bits would never be found and would keep the loop going to its limit.
    wanted &= kExistingFiles | kPromisedFiles;
    IEnumFORMATETC* offered = nullptr;
    if (!wanted || !m_data || !SUCCEEDED(m_data->EnumFormatEtc(DATADIR_GET, &offered)) || !offered)
        return false;
    const auto formats = ComPointer<IEnumFORMATETC>::adopt(offered);
    // Another program's list need not have an end.
    constexpr int kMostFormats = 1000;
    // If 2 is wanted and existing files come first, found is 1 and the search goes on; promised
    // files make it 3 and end it.
    for (int i = 0; i < kMostFormats && (wanted & ~found); ++i) {
        FORMATETC format;
        if (formats->Next(1, &format, nullptr) != S_OK)
            break;
        found |= fileFormatOf(format);
        // The receiver of a format must free its target device; null does no harm here.
        CoTaskMemFree(format.ptd);
    }
    return found;
}

}
