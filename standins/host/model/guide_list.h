#pragma once

#include "standins/host/model/element.h"
#include "standins/host/model/element_list.h"

namespace host {

// A line across the image that people align things to. It has a place and a direction.
class Guide : public Element
{
public:
    Guide(uint32_t id, const Descriptor& description)
        : Element(id)
    {
        // A file is damaged where one is missing.
        keep('Pstn', description.get<UnitDouble>('Pstn'));
        keep('Ornt', Enumerated { 'Ornt', description.get<Enumerated>('Ornt').value });
    }

    // No guide is found by one.
    const char16_t* name() const { return u""; }

private:
    std::span<const Rule> rules() const override
    {
        static constexpr Rule rules[] = { { 'Idnt', reading<&Guide::readID> } };
        return rules;
    }
    Value readID() const { return static_cast<int32_t>(id()); }
};

class GuideList : public ElementList<Guide>
{
public:
    GuideList()
        : ElementList(1)
    {
    }

    void add(const Descriptor& description)
    {
        insert(size(), std::make_shared<Guide>(takeID(), description));
    }
    void remove(const Guide& guide) { erase(positionOf(guide), positionOf(guide) + 1); }
    void copyFrom(const GuideList& other)
    {
        for (std::size_t position = 0; position < other.size(); ++position)
            add(other[position].readAll());
    }
};

}
