#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// What a panel has, beyond other containers, because of its type.

// The selected page.
class TabbedPanelProperties : public UIElementProperties
{
public:
    TabbedPanelProperties();
};

// Pages, and the tabs and documents of workspaces.
class TabCommonProperties : public UIElementProperties
{
public:
    TabCommonProperties();
};

class WorkspaceTabProperties : public UIElementProperties
{
public:
    WorkspaceTabProperties();
};

class WorkspaceDocumentProperties : public UIElementProperties
{
public:
    WorkspaceDocumentProperties();
};

}
