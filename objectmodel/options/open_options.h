#pragma once

#include "objectmodel/binding/option_object.h"

enum class OpenDocumentType;

// What the options for opening a file have in common. There is one class for each format that has options.
class CLxOpenOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25039;

    using OptionObject::OptionObject;

    void* castTo(ClassNumber number) override
    {
        return number == kClassNumber ? static_cast<CLxOpenOptions*>(this) : OptionObject::castTo(number);
    }

    // Leaves the descriptor empty when the editor's own values will do.
    virtual void buildDescriptor(CLxHostDescriptor& descriptor) = 0;
    virtual OpenDocumentType getDocumentType() const = 0;
    // The editor's class of the format.
    virtual FourCharID getFormatClassID() const = 0;
};
