#pragma once

#include "objectmodel/colors/base_color.h"

// A colour that scripts read and write in every model. It takes the model of the first colour that it gets,
// and keeps it.
class CLxSolidColor : public CLxBaseColor
{
public:
    static constexpr ClassNumber kClassNumber = 25071;
    static constexpr FourCharID classID = 'Cvlu';

    CLxSolidColor();
    explicit CLxSolidColor(const ColorRecord& color);

    void setModel(ColorModel model);
    bool isEqual(CLxSolidColor* other) const;

    bool getProperty(FourCharID id, VxCore::Variant& value) override;
    bool putProperty(FourCharID id, const VxCore::Variant& value) override;
    bool callMethod(FourCharID id, const VxCore::BasicArray& arguments, VxCore::Variant& result) override;
};

// From the values of a colour as the editor has them, and their class.
LiveRef<CLxSolidColor> createSolidColorFromDescriptor(const CLxHostDescriptor& values, HostID colorClass);
