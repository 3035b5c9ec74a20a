#pragma once

#include "framework/core/text/string.h"
#include "framework/core/values/object_id.h"
#include "framework/views/builders/layout_attributes.h"
#include <functional>
#include <map>
#include <string>

namespace Zalmo {

class CPicture;
class CPictureImage;

// A value in a description of a layout: a number, a text, or both; a number that could not be worked out is
// neither.
struct LayoutValue
{
    LayoutValue(int32_t number)
        : number(number)
    {
    }
    LayoutValue(const CStr& text)
        : text(text)
        , isText(true)
    {
    }
    LayoutValue(const char* text)
        : LayoutValue(CStr(text))
    {
    }
    bool isKnown() const { return isText || number != kKelUndefined; }

    int32_t number = kKelUndefined;
    CStr text;
    bool isText = false;
};

// The values that a part of a description gives, by their names.
class LayoutScope
{
public:
    virtual ~LayoutScope() = default;
    // Null when there is none of the name.
    virtual const LayoutValue* find(const char* name) const = 0;
    virtual void defineInt(const char* name, int32_t value) = 0;
};

// What the constructors of windows and panes read when they are built from a description: the attributes of
// the one that is being made (see attribute_readers.h), and where it belongs. Without a description the
// caller can put the attributes in by hand:
//
//     CBuildContext context;
//     context.define("view_id", "test/button").define("button_kind", kCheckButton);
//     context.attributes.width = 80;
class CBuildContext
{
public:
    CBuildContext() = default;
    CBuildContext(const CBuildContext&) = delete;
    CBuildContext& operator=(const CBuildContext&) = delete;

    CLayoutAttributes attributes;
    // Whatever the caller wants the builders to have.
    void* clientPointer = nullptr;

    // While a description is read: what it says of the view that is being made, and of everything.
    const LayoutScope* viewScope = nullptr;
    LayoutScope* topScope = nullptr;
    // Of the view whose builder can still add to its attributes.
    LayoutScope* nodeScope = nullptr;

    // For every view that is made with this context; goes before the description.
    CBuildContext& define(const std::string& name, const LayoutValue& value);
    // For all of the description.
    void defineConstant(const char* name, int32_t value);
    // For one view: call it where the builder gives its defaults. Elsewhere it does nothing.
    void defineNodeVariable(const char* name, int32_t value);

    // Null for an attribute that is not given.
    const LayoutValue* find(const char* name) const;

    int32_t getIntOr(const char* name, int32_t defaultValue) const;
    bool getBoolOr(const char* name, bool defaultValue) const;
    double getDoubleOr(const char* name, double defaultValue) const;
    CStr getStringOr(const char* name, const CStr& defaultValue) const;
    CStr getStringValue(const char* name) const { return getStringOr(name, {}); }
    CObjID getObjIDOr(const char* name, CObjID defaultValue) const;
    CObjID getCommandIDOr(const char* name, CObjID defaultValue) const;
    CObjID getMenuIDOr(const char* name, CObjID defaultValue) const;
    // By name or number.
    CPicture getPictureOr(const char* name, const CPicture& defaultValue) const;
    CPictureImage getImageOr(const char* name, const CPictureImage& defaultValue) const;

private:
    std::map<std::string, LayoutValue, std::less<>> m_own;
};

}
