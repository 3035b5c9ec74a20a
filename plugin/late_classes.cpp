#include "plugin/late_classes.h"

#include "standins/engine/engine.h"
#include "standins/engine/live_component.h"
#include "standins/engine/live_object.h"

namespace {

// Has no members: it only sees which names scripts look up. The global object finds the classes afterwards.
class LateClasses : public VxCore::LiveComponent
{
public:
    LateClasses(bool (*isClassName)(const VxCore::String&), void (*setUp)())
        : m_isClassName(isClassName)
        , m_setUp(setUp)
    {
    }

    int getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override
    {
        if (m_isClassName(name))
            m_setUp();
        return LiveComponent::getIDForName(name, id, kind, flags);
    }

private:
    bool (*m_isClassName)(const VxCore::String&);
    void (*m_setUp)();
};

}

void offerLateClasses(VxScript::Engine& engine, bool (*isClassName)(const VxCore::String&), void (*setUp)())
{
    if (auto* objects = engine.getService<VxScript::LiveObjectAPI>())
        objects->getGlobalObject()->addComponent(
            VxCore::Ref<LateClasses>::adopt(new LateClasses(isClassName, setUp)).get());
}
