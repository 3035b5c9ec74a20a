#pragma once

#include "toolkit/elements/element_base.h"

namespace Vantix {

// A container with a frame and a title; a tabbed panel, which shows one of its pages at a time; such a page;
// or a tab or a document of a workspace. The type says which.
class PanelElement : public TElement<PanelElement>
{
public:
    static const ElementClass kClass;

    explicit PanelElement(WidgetCreator creator);
    PanelElement(ElementBase* parent, const String& type);

    // The bit of the style word for "borderStyle" among the creation properties.
    static constexpr uint32_t kHasBorderStyle = 0x10;

    // The framework's number for the frame that "borderStyle" names.
    int getBorderStyle() const;

    // Whether the children are placed as the first version of the toolkit did: from the outer edge of the
    // panel, not from below its title.
    bool usesPanelCoordinates();

    // A page gets its layout when it is shown for the first time.
    void layoutOnce();

    // Null for a page that the tabbed panel cannot select.
    ElementBase* findPage(const Variant& value) const;

    void applyArguments(const BasicArray& arguments) override;
    void applyCreationProperties() override;
    void typeChanged(const String& type) override;
    int createWidgets(Error* error) override;
    bool isTypeRegisteredAnywhere(const String& type) const override;
    void insertChild(ElementBase& child, int index) override;
    void removeChild(ElementBase& child) override;
    Size getFrameSize(Size content) override;
    void invalidate() override;
    void visitReferences(VxCore::ReferenceVisitor& visitor) override;

private:
    bool isTabbedPanel() const;
    bool isInWorkspace() const;
    void selectDefaultTab();
    void readPanelCoordinatesMode();
    bool detectPanelCoordinates();
    void attachStatusBar();
    void releaseStatusBar();

    enum class Coordinates { Undecided, Panel, Content };
    Coordinates m_coordinates = Coordinates::Undecided;
    bool m_knowsPanelCoordinates = false;
    bool m_hasFrameSize = false;
    bool m_isLaidOut = false;
    std::vector<UIElementProperties*> m_typeProperties;
    Ref<ElementBase> m_statusBar;
};

}
