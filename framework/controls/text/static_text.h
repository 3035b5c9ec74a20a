#pragma once

#include "framework/platform/font.h"
#include "framework/views/pane.h"

namespace Zalmo {

class CSystemPort;

// A label: a text on one line or on several. It can belong to another pane, which gets the keyboard when the
// label's mnemonic is typed, and whose number changes when the label is dragged to the side.
class CStaticText : public CPane
{
public:
    struct Look
    {
        CStr text;
        CFont font = CFont();
        int32_t alignX = kAlign_Default;
        int32_t alignY = kAlign_Default;
        // What makes room for the ellipsis when one line is too long.
        int32_t trim = kTrim_None;
        // StaticOption bits.
        uint32_t options = kStatic_NoOptions;
    };
    // The panes that it belongs to, by their ids.
    struct Targets
    {
        CObjID hotkey;
        CObjID scrub;
    };

    CStaticText(CView& parent, const ViewParameters& parameters, const Look& look, Targets targets = {});
    CStaticText(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    const CStr& getText() const { return m_look.text; }
    // A mnemonic without a pane that it is for is for the next one.
    void setText(const CStr& text, Paint paint);
    void setFont(const CFont& font, Paint paint);
    void setAlignX(int32_t align, Paint paint);
    void setAlignY(int32_t align, Paint paint);
    void setTrim(int32_t trim, Paint paint);
    void setWrap(bool isOn, Paint paint) { setOption(kStatic_Wrap, isOn, paint); }
    void setGroupTitle(bool isOn, Paint paint) { setOption(kStatic_GroupTitle, isOn, paint); }
    void setHotkeyId(CObjID id, Paint paint);
    void setScrubId(CObjID id, Paint paint);

    // The nearest ones with the ids; null when there are none.
    CPane* findHotkeyTarget() const;
    CPane* findScrubTarget() const;
    bool canScrub() const;

    CPoint getMinimumSize() const override;
    bool canTakeFocus(const CKeyboardMessage& message) override;
    void draw(const CPaintRecord& record) override;
    void adjustCursor(const CPointerEvent& event) override;
    void primaryMouseDown(const CMouseEvent& event) override;
    bool trackBegin(CTracker& tracker) override;
    bool trackMove(CTracker& tracker, bool hasMoved, bool haveModifiersChanged) override;
    bool trackTick(CTracker& tracker, CTime now) override;
    void trackEnd(CTracker& tracker, bool isCancelled) override;

private:
    static Look readLook(const CBuildContext& context);

    bool hasOption(StaticOption option) const { return m_look.options & option; }
    void setOption(StaticOption option, bool isOn, Paint paint);
    void changeLook(int32_t& place, int32_t value, Paint paint);
    void lookChanged(Paint paint);
    void updateMnemonic();
    bool isScrubbing() const { return isActive() && isEnabled() && canScrub(); }
    void scrub(const CTracker& tracker, double delta, uint32_t phase);

    Look m_look;
    Targets m_targets;
    struct Measured
    {
        CPoint size;
        int32_t wrapWidth = 0;
        bool isValid = false;
    };
    mutable Measured m_measured;
    bool m_isAsking = false;
};

}
