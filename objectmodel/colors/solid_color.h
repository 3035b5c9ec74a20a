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

    ColorModel getModel() const { return m_record.model; }
    void setModel(ColorModel model);
    bool isEqual(CLxSolidColor* other) const;

    // As it is by now where it was read from.
    const ColorRecord& readAgain();
};

// From the values of a colour as the editor has them, and their class.
LiveRef<CLxSolidColor> createSolidColorFromDescriptor(const CLxHostDescriptor& values, HostID colorClass);
