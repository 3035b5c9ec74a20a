#pragma once

#include "objectmodel/binding/option_object.h"

// What the options for changing a document's mode have in common: those for bitmaps and for indexed colours.
class CLxDocumentConversionOptions : public OptionObject
{
public:
    static constexpr ClassNumber kClassNumber = 25067;

    // Puts the mode and its settings into the arguments of 'CnvM'.
    virtual void buildDescriptor(CLxHostDescriptor& arguments) = 0;

    void* castTo(ClassNumber number) override
    {
        return number == kClassNumber ? static_cast<CLxDocumentConversionOptions*>(this)
                                      : OptionObject::castTo(number);
    }

protected:
    using OptionObject::OptionObject;
};
