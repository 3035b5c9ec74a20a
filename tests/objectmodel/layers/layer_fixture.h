#pragma once

#include "tests/objectmodel/script_fixture.h"

// Both documents have the layers "A S(C D) B Background", with the same ids; "A" is the current one. Scripts
// have the documents as front and back, and the layers of the first as A, S, C, D and B.
class LayerTest : public ScriptTest
{
protected:
    LayerTest()
    {
        for (std::size_t i = 0; i < editor.model.documents.size(); ++i)
            addLayers(editor.model.documents[i]);
    }

    std::string run(std::string_view script) { return ScriptTest::run(kNames + std::string(script)); }
    std::string errorOf(std::string_view script)
    {
        return run(
            "try { " + std::string(script) + "; 'no error' } catch (e) { e.number + ': ' + e.message }");
    }
    // What the script plays, as event and arguments.
    std::vector<std::string> eventsOf(std::string_view script)
    {
        EXPECT_EQ(errorOf(script), "no error") << script;
        return log();
    }

    // Makes the active document what it was at first.
    void goBack()
    {
        host::History& history = editor.model.activeDocument().history();
        history.goTo(history[0]);
        editor.model.activeDocument().layers().setCurrent(&layer("A"));
    }

    host::Layer& layer(std::string_view name, std::size_t document = 1)
    {
        host::LayerList& layers = editor.model.documents[document].layers();
        return layers.find(host::ReferenceItem::byName('Lyr ', host::toUtf16(name)));
    }

private:
    static void addLayers(host::Document& document)
    {
        host::LayerList& layers = document.layers();
        const auto add = [&](const char16_t* name) {
            layers.addLayer(host::LayerList::Place::Above).setName(name);
        };
        add(u"B");
        host::Layer& group = layers.addGroup();
        group.setName(u"S");
        layers.setCurrent(&layers[layers.positionOf(group) - 1]);
        add(u"D");
        add(u"C");
        layers.setCurrent(&group);
        add(u"A");
        document.finishWithoutStep();
    }

    inline static const std::string kNames = R"(
        var back = documents[0], front = documents[1];
        function named(name, container) {
            try { return container.layers.getByName(name) } catch (e) { return null }
        }
        var A = named('A', front), S = named('S', front), B = named('B', front);
        var C = named('C', S), D = named('D', S);
        function tree(container) {
            var texts = [];
            for (var i = 0; i < container.layers.length; i++) {
                var layer = container.layers[i];
                texts.push(layer.typename == 'LayerSet' ? layer.name + '(' + tree(layer) + ')' : layer.name);
            }
            return texts.join(' ');
        }
    )";
};
