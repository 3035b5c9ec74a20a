#pragma once

#include "exposure/collection_base.h"
#include <optional>

class CLxNotifier;

// The notifiers of the user, in the order in which they were added.
class CLxNotifiers : public Plexa::LiveCollectionBase
{
    using String = VxCore::String;

public:
    static constexpr ClassNumber kClassNumber = 25036;
    static constexpr FourCharID classID = 'EN01';

    static LiveRef<CLxNotifiers> create(VxCore::LiveObject* parent);
    CLxNotifiers();

    uint32_t getCount() override;
    LiveRef<VxCore::LiveObject> getElement(uint32_t position) override;

    LiveRef<CLxNotifier> add(
        const String& event, const VxCore::FileSpec& file, const std::optional<String>& eventClass);
    void removeAll();
};
