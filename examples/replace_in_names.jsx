// Replaces a text in the names of the layers. The list shows what comes of it before anything is changed.
//     ./run --new 900x600 --ui examples/replace_in_names.steps examples/rename_layers.jsx examples/replace_in_names.jsx
var dialog = new Window("dialog { text: 'Rename Layers', alignChildren: 'fill', \
    texts: Group { \
        findLabel: StaticText { text: 'Find:' }, find: EditText { characters: 14 }, \
        replaceLabel: StaticText { text: 'Replace with:' }, replacement: EditText { characters: 14 } }, \
    matchCase: Checkbox { text: 'Match case' }, \
    names: ListBox { preferredSize: [420, 200] }, \
    buttons: Group { alignment: 'right', ok: Button { text: 'Rename' }, cancel: Button { text: 'Cancel' } } }");
var find = dialog.texts.find, replacement = dialog.texts.replacement, names = dialog.names;

function collectLayers(parent, layers) {
    for (var layer of Array.from(parent.layers)) {
        layers.push(layer);
        if (layer.typename == "LayerSet")
            collectLayers(layer, layers);
    }
    return layers;
}

function newNameOf(layer) {
    if (!find.text)
        return layer.name;
    var pattern = find.text.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
    return layer.name.replace(new RegExp(pattern, dialog.matchCase.value ? "g" : "gi"), () => replacement.text);
}

function isRenamed(layer) {
    return newNameOf(layer) && newNameOf(layer) != layer.name;
}

function showNames() {
    layers.forEach(function (layer, index) {
        names.items[index].text = layer.name + (isRenamed(layer) ? "  \u2192  " + newNameOf(layer) : "");
    });
    dialog.buttons.ok.enabled = layers.some(isRenamed);
}

var layers = collectLayers(app.activeDocument, []);
layers.forEach(layer => names.add("item", layer.name));
find.onChanging = replacement.onChanging = dialog.matchCase.onClick = showNames;
find.active = true;
showNames();

var report = ["Nothing is renamed."];
if (dialog.show() == 1)
    report = layers.filter(isRenamed).map(function (layer) {
        var before = layer.name;
        layer.name = newNameOf(layer);
        return before + " -> " + layer.name;
    });
report.join("\n");
