/*
 * Checks that a ProxyObject property can be read and written through methods that are named as
 * strings. The scripts run in order on one object p, so later results depend on what earlier ones
 * stored.
 */
#include "scriptobjects/libraries/proxy_object.h"
#include "tests/standins/engine/script_fixture.h"

namespace {

TEST_F(ScriptTest, ProxyPropertiesHaveMethodsBehindThem)
{
    engine->getService<VxScript::LiveObjectAPI>()->addClass(
        VxCore::Ref<VxObjects::ProxyObject>::adopt(new VxObjects::ProxyObject).get());
    // The stored 5 is read as 5 * 2 = 10; writing 7 stores 8, which reads as 16. With a getter
    // name that has no method, the stored 8 itself comes out. A getter named like its own property
    // does not call itself without end. An empty name removes the property.
    const std::pair<const char*, const char*> cases[] = {
        { "p = new ProxyObject(); p.x = 5; p.getX = function() { return this.x * 2 };"
          " p.setX = function(value) { this.x = value + 1 }; p.__defineGetter__('x', 'getX')",
            "true" },
        { "p.x", "10" },
        { "p.__defineSetter__('x', 'setX'); p.x = 7; p.x", "16" },
        { "p.__defineGetter__('x', 'missing'); p.x", "8" },
        { "p.fails = function() { throw new Error('no value') }; p.__defineGetter__('y', 'fails');"
          " try { p.y } catch (e) { e.message }",
            "no value" },
        // A name that was given anew while its method ran keeps the newer method.
        { "p.first = function() { this.__defineGetter__('z', 'second'); return 1 };"
          " p.second = function() { return 2 }; p.__defineGetter__('z', 'first'); [p.z, p.z].join()",
            "1,2" },
        { "p.own = function() { return 3 }; p.__defineGetter__('own', 'own'); p.own", "3" },
        { "p.left = 1; p.right = 2; p.__defineGetter__('left', 'right'); p.__defineGetter__('right', 'left');"
          " p.left",
            "1" },
        { "p.__defineGetter__('x', ''); 'x' in p", "false" },
        { "p.__defineSetter__()", "false" },
    };
    for (auto [script, result] : cases)
        EXPECT_EQ(run(script), result) << script;
}

}
