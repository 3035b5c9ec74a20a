#include "plugin/late_classes.h"

#include "standins/engine/engine.h"
#include "standins/engine/live_component.h"
#include "standins/engine/live_object.h"
#include <algorithm>

namespace {

// Has no members: it only sees which names scripts look up. The global object finds the classes afterwards.
class LateClasses : public VxCore::LiveComponent
{
public:
    LateClasses(std::span<const std::u16string_view> names, void (*setUp)())
        : m_names(names)
        , m_setUp(setUp)
    {
    }

    int getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override
    {
        if (std::ranges::find(m_names, name.view()) != m_names.end())
            m_setUp();
        return LiveComponent::getIDForName(name, id, kind, flags);
    }

private:
    std::span<const std::u16string_view> m_names;
    void (*m_setUp)();
};

}

void offerLateClasses(VxScript::Engine& engine, std::span<const std::u16string_view> names, void (*setUp)())
{
    if (auto* objects = engine.getService<VxScript::LiveObjectAPI>())
        objects->getGlobalObject()->addComponent(
            VxCore::Ref<LateClasses>::adopt(new LateClasses(names, setUp)).get());
}
