#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"
#include "objectmodel/layers/layer_key.h"

class CLxArtLayer;
class CLxStyleChanger;
enum class TextType;

namespace Plexa {
struct UnitPoint;
}

// The text of a text layer, with all that says how it looks. The editor gives and takes the text only as a
// whole, so that every change reads it, changes it and sends it back.
class CLxTextItem : public TElementProxy<CLxTextItem, CLxLayerKey>, public CLxDocumentObjectBase
{
    using String = VxCore::String;
    using UnitValue = VxCore::UnitValue;

public:
    static constexpr ClassNumber kClassNumber = 25013;
    static constexpr FourCharID classID = 'cTxt';

    explicit CLxTextItem(const Key& key);

    uint32_t getDocumentID() const override { return m_key.documentId; }
    LiveRef<CLxArtLayer> getParent() const;

    // The text as the editor has it, and its parts. Letters and paragraphs may have many styles: the first
    // one is read, and all are changed.
    CLxHostDescriptor getTextDescriptor() const;
    CLxHostDescriptor getTextStyle() const;
    CLxHostDescriptor getParagraphStyle() const;
    CLxHostDescriptor getWarp() const;
    void applyToText(const CLxStyleChanger& changer);
    void applyCharacterStyle(const CLxStyleChanger& changer);
    void applyParagraphStyle(const CLxStyleChanger& changer);
    void applyWarp(const CLxStyleChanger& changer);

    String getContents() const;
    // All of the new text looks as the old one began.
    void setContents(const String& contents);
    TextType getKind() const;
    void setKind(TextType kind);
    Plexa::UnitPoint getPosition() const;
    void setPosition(const Plexa::UnitPoint& position);

    // The box of a paragraph text, in pixels: its width is 'Rght', its height 'Btom'. Error 8403 for any
    // other text.
    double getBoxSide(HostID side) const;
    void setBoxSide(HostID side, double pixels);

    void createPath();
    void convertToShape();

private:
    void setTextDescriptor(const CLxHostDescriptor& text);
    CLxHostDescriptor getTextShape() const;
    void setTextShape(const CLxHostDescriptor& shape);
    CLxHostDescriptor getParagraphBounds() const;
};
