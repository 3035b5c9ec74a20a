#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// What list boxes and drop-down lists share: the selection, and the size of a line.
class ListBaseProperties : public UIElementProperties
{
public:
    ListBaseProperties();
};

// The same for trees, which select items but no places.
class TreeViewProperties : public UIElementProperties
{
public:
    TreeViewProperties();
};

// What only list boxes have.
class ListBoxProperties : public UIElementProperties
{
public:
    ListBoxProperties();
};

// The items of a list or of a node.
class ListNodeProperties : public UIElementProperties
{
public:
    ListNodeProperties();
};

}
