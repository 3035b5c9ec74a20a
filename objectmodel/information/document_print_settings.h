#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"
#include <optional>

class CLxSolidColor;
enum class DocPositionStyle;

// How a document is printed: marks around the picture, its place on the page, colours and the printer.
class CLxDocumentPrintSettings : public TElementProxy<CLxDocumentPrintSettings, uint32_t>,
                                 public CLxDocumentObjectBase,
                                 public CLxTargetGenerator
{
public:
    static constexpr ClassNumber kClassNumber = 25004;
    static constexpr FourCharID classID = 'PSet';

    explicit CLxDocumentPrintSettings(Key documentID);

    uint32_t getDocumentID() const override { return m_key; }
    void addTarget(CLxHostReference& reference) const override;

    // The editor reads these marks from the page set-up, and takes them with the other marks.
    void setRegistrationMarks(bool isOn);
    // Whatever a script changes in the colour goes to the page.
    LiveRef<CLxSolidColor> getBackgroundColor();
    void setBackgroundColor(CLxSolidColor* color);
    // The scale is in percent; with 0 it stays as it is.
    void setPagePosition(DocPositionStyle position, const std::optional<VxCore::UnitValue>& x,
        const std::optional<VxCore::UnitValue>& y, std::optional<double> scale);
};
