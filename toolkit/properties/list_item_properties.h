#pragma once

#include "toolkit/properties/image_properties.h"
#include "toolkit/properties/text_properties.h"

namespace Vantix {

// The place and the states of an item in its list.
class ListItemProperties : public UIElementProperties
{
public:
    ListItemProperties();
};

// The cells of an item show what they have through the item's widget.
class SubItemProperties : public UIElementProperties
{
public:
    SubItemProperties();
};

class SubItemTextProperties : public TextProperties
{
public:
    bool setViewProperty(ElementBase& subItem, uint32_t id, const Variant& value) override;
};

class SubItemImageProperties : public ImageProperties
{
public:
    bool setViewProperty(ElementBase& subItem, uint32_t id, const Variant& value) override;
};

// Scripts see these members only. All other members answer by id.
template <class Properties, uint32_t... IDs> class Narrowed : public Properties
{
public:
    int getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override
    {
        const int code = Properties::getIDForName(name, id, kind, flags);
        return code || isVisible(id) ? code : VxCore::kUnknownMember;
    }
    int enumerate(VxCore::SimpleArray<uint32_t>& ids, uint32_t flags) override
    {
        VxCore::SimpleArray<uint32_t> all;
        const int code = Properties::enumerate(all, flags);
        std::copy_if(all.begin(), all.end(), std::back_inserter(ids), isVisible);
        return code;
    }

private:
    static bool isVisible(uint32_t id) { return ((id == IDs) || ...); }
};

}
