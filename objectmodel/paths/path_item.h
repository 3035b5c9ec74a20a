#pragma once

#include "objectmodel/binding/element_proxy.h"
#include "objectmodel/paths/path_key.h"
#include <optional>

class CLxBaseColor;
class CLxDocument;
class CLxSubPathItems;
enum class ColorBlendMode;
enum class PathKind;
enum class SelectionType;
enum class ToolType;

// A path of a document. Whatever reads or changes it asks for the document to be the active one.
class CLxPathItem : public TElementProxy<CLxPathItem, CLxPathItemKey>
{
    using String = VxCore::String;

public:
    static constexpr ClassNumber kClassNumber = 25015;
    static constexpr FourCharID classID = 'PT03';

    explicit CLxPathItem(const Key& key);

    const Key& getPathKey() const { return m_key; }

    String getName() const;
    // A work path becomes a saved path by getting a name.
    void setName(const String& name);
    PathKind getKind() const;
    void setKind(PathKind kind);
    LiveRef<CLxSubPathItems> getSubPathItems();
    // As SubPathInfo objects.
    VxCore::Array getEntirePath();
    LiveRef<CLxDocument> getParent() const;
    int32_t getIndex() const;

    LiveRef<CLxPathItem> duplicate(const std::optional<String>& name);
    void makeSelection(
        std::optional<double> feather, std::optional<bool> antiAlias, std::optional<SelectionType> operation);
    // Without a colour the editor takes its own.
    void fillPath(const CLxBaseColor* color, std::optional<ColorBlendMode> mode,
        std::optional<double> opacity, std::optional<bool> preserveTransparency,
        std::optional<double> feather, std::optional<bool> antiAlias, std::optional<bool> wholePath);
    void strokePath(std::optional<ToolType> tool, std::optional<bool> simulatePressure);
    void makeClippingPath(std::optional<double> flatness);
    void select();
    // Whichever path is selected.
    void deselect();
    void remove();
};
