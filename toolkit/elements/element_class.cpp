#include "toolkit/elements/element_class.h"

#include "framework/core/lasting.h"
#include <unordered_map>

namespace Vantix {

std::shared_ptr<SharedComponents> SharedComponents::of(const ElementClass& elementClass)
{
    using All = std::unordered_map<const ElementClass*, std::weak_ptr<SharedComponents>>;
    std::weak_ptr<SharedComponents>& known = Zalmo::lasting<[] { return All(); }>()[&elementClass];
    std::shared_ptr<SharedComponents> components = known.lock();
    if (!components)
        known = components = std::make_shared<SharedComponents>();
    return components;
}

UIElementProperties& SharedComponents::get(const ComponentMaker& maker)
{
    for (const auto& [known, component] : m_components)
        if (known == maker)
            return *component;
    return *m_components.emplace_back(maker, Ref<UIElementProperties>::adopt(maker.make())).second;
}

}
