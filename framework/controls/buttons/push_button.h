#pragma once

#include "framework/controls/buttons/system_button.h"
#include "framework/views/window_button.h"

namespace Zalmo {

// A push button of a dialog. One of them may answer Return, one Escape: the dialog's buttons look alike then,
// and unlike those elsewhere.
class CPushButton : public CSystemButton, public WindowButton
{
public:
    struct Role
    {
        bool isDefault;
        bool isCancel;
    };
    // What a button has around its label.
    static constexpr CPoint kLabelSpace { 26, 12 };

    CPushButton(CView& parent, const ViewParameters& parameters, const CFont& font, const CStr& title,
        Role role = {});
    CPushButton(CView& parent, const CBuildContext& context);
    ~CPushButton() override;
    void dispose() override;
    static void fillDefaults(CBuildContext& context);

    CPane& getPane() override { return *this; }
    bool press() override { return CSystemButton::press(); }
    EButtonValue getValue() const override { return kOff; }
    void setValue(EButtonValue) override { }

    bool isDefault() const override { return m_role.isDefault; }
    bool isCancel() const override { return m_role.isCancel; }
    void setDefault(bool isDefault) override { m_role.isDefault = isDefault; }
    void setCancel(bool isCancel) override { m_role.isCancel = isCancel; }
    // The only one in its window.
    void makeDefault();
    void makeCancel();
    void setDefaultLook(bool isOn) override;

    CPoint getMinimumSize() const override;
    CPoint getPreferredSize() const override;

protected:
    void onEnterWindow(CWindow& window) override;
    void drawFace(CSystemPort& port, const CRect& rect, WidgetState state) override;

private:
    void create(const CStr& title);
    bool isInDialog() const;

    Role m_role;
    bool m_hasDefaultLook;
};

}
