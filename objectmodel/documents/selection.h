#pragma once

#include "hostactions/action_utils.h"
#include "objectmodel/binding/element_proxy.h"
#include <optional>

class CLxChannel;
enum class AnchorPosition;
enum class ColorBlendMode;
enum class SelectionType;
enum class StrokeLocation;
enum class TransformTarget;
struct Transform;

// The selection of a document, and what can be done with the pixels in it. The document has to be the active
// one for all of it.
class CLxSelection : public TElementProxy<CLxSelection, uint32_t>, public CLxDocumentObjectBase
{
    using UnitValue = VxCore::UnitValue;

public:
    static constexpr ClassNumber kClassNumber = 25005;
    static constexpr FourCharID classID = 'csel';

    explicit CLxSelection(Key documentID);

    uint32_t getDocumentID() const override { return m_key; }

    VxCore::Variant getBounds() const;
    bool isSolid() const;

    // What is selected. The region is an array of points in pixels.
    void select(const VxCore::Array& region, std::optional<SelectionType> type, std::optional<double> feather,
        std::optional<bool> antiAlias);
    void selectAll();
    void deselect();
    void invert();
    void selectBorder(const UnitValue& width);
    void contract(const UnitValue& by);
    void expand(const UnitValue& by);
    void feather(const UnitValue& by);
    void smooth(int32_t radius);
    void grow(int32_t tolerance, bool antiAlias);
    void similar(int32_t tolerance, bool antiAlias);
    void store(CLxChannel* into, std::optional<SelectionType> combination);
    void load(CLxChannel* from, std::optional<SelectionType> combination, std::optional<bool> inverting);
    void makeWorkPath(std::optional<double> tolerance);

    // The pixels in it.
    void clear();
    void copy(std::optional<bool> merge);
    void cut();
    // What fills is a colour or a history state.
    void fill(VxCore::LiveObject* source, std::optional<ColorBlendMode> mode, std::optional<int32_t> opacity,
        std::optional<bool> preservesTransparency);
    void stroke(VxCore::LiveObject* color, int32_t width, std::optional<StrokeLocation> location,
        std::optional<ColorBlendMode> mode, std::optional<int32_t> opacity,
        std::optional<bool> preservesTransparency);

    // Of the pixels, or of the selection alone.
    void transform(TransformTarget target, const Transform& transform);

private:
    void requireSelection() const;
};
