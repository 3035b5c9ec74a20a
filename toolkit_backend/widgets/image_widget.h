/*
 * Shows a picture in a static image control, which starts out with an empty picture until
 * setImage() supplies one.
 */
#pragma once

#include "framework/controls/frames/static_image.h"
#include "toolkit_backend/graphics/zalmo_image.h"
#include "toolkit_backend/widgets/widget_control.h"

namespace Vantix {

using CVNStaticImage = ClickedControl<Zalmo::CStaticImage>;

class ZalmoImageWidget : public ZalmoWidget
{
public:
    explicit ZalmoImageWidget(ElementBase& element)
        : ZalmoWidget(element, "Vantix/ObjIDs/Image")
    {
        /* The options are 0, so unlike the icon button this control is not created with
           kFocusable. */
        setFrameworkControl(new CVNStaticImage(*this, getParentView(), parametersWith(0), Zalmo::CPicture()));
    }

    void setImage(const UIImage& image) override
    {
        controlAs<CVNStaticImage>().setPicture(ZalmoUIImage::pictureOf(image), Zalmo::Paint::Now);
    }
};

}
