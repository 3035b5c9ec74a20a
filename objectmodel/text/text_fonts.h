#pragma once

#include "exposure/collection_base.h"

// The fonts that texts can have. They are looked up by their PostScript names, which is what a text takes.
class CLxTextFonts : public Plexa::LiveCollectionBase
{
public:
    static constexpr ClassNumber kClassNumber = 25032;
    static constexpr FourCharID classID = 'cFCl';

    static LiveRef<CLxTextFonts> forApplication(VxCore::LiveObject* application);
    CLxTextFonts();

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;
    LiveRef<VxCore::LiveObject> getByName(const VxCore::String& name) override;
};
