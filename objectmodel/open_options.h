#pragma once

#include "exposure/creatable.h"

class CLxHostDescriptor;
enum class OpenDocumentType;

// What the options for opening a file have in common. There is one class for each format that has options.
class CLxOpenOptions : public Plexa::CreatableCached
{
public:
    static constexpr ClassNumber kClassNumber = 25039;

    using CreatableCached::CreatableCached;

    void* castTo(ClassNumber number) override
    {
        return number == kClassNumber ? static_cast<CLxOpenOptions*>(this) : nullptr;
    }
    bool callMethod(FourCharID, const VxCore::BasicArray&, VxCore::Variant&) override { return false; }

    // Leaves the descriptor empty when the editor's own values will do.
    virtual void buildDescriptor(CLxHostDescriptor& descriptor) = 0;
    virtual OpenDocumentType getDocumentType() const = 0;
    // The editor's class of the format.
    virtual FourCharID getFormatClassID() const = 0;
};
