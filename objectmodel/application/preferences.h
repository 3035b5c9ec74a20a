#pragma once

#include "exposure/proxy_base.h"
#include "hostactions/action_utils.h"

enum class SaveBehavior;

// The user's settings. Each member is one value of the editor, read and written at once.
class CLxPreferences : public Plexa::TProxyBase<VxCore::LiveObject>, public CLxTargetGenerator
{
public:
    static constexpr ClassNumber kClassNumber = 25003;
    static constexpr FourCharID classID = 'cPrf';

    // The one object, as long as anybody holds it.
    static LiveRef<CLxPreferences> get();
    ~CLxPreferences() override;

    using TProxyBase::get;
    bool getProperty(FourCharID id, VxCore::Variant& value) override;
    bool putProperty(FourCharID id, const VxCore::Variant& value) override;
    void addTarget(CLxHostReference& reference) const override;

    // What counts when a document is saved under a new name.
    SaveBehavior getAppendExtension();
    void setAppendExtension(SaveBehavior behavior);
    bool getLowerCaseExtension();
    void setLowerCaseExtension(bool isLowerCase);

private:
    CLxPreferences();
};
