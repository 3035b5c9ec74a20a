// Signs the active document with a line of text. What is chosen is kept in a file and comes back the next time.
//     ./run --new 900x600:Harbour --ui examples/sign.steps examples/sign.jsx
var FILE = new File(Folder.userData + "/signature.json");
var FONTS = { "Sans": "DejaVuSans", "Sans Bold": "DejaVuSans-Bold", "Serif": "DejaVuSerif", "Mono": "DejaVuSansMono" };
var USUAL = { text: "\u00A9 Ada Hill", font: "Sans", size: 4, opacity: 80, corner: "Bottom right", margin: 3 };

var dialog = new Window("dialog { text: 'Sign', alignChildren: 'fill', \
    tabs: Panel { type: 'tabbedpanel', \
        line: Panel { type: 'tab', text: 'Text', alignChildren: 'left', spacing: 10, \
            words: Group { label: StaticText { text: 'Text:' }, field: EditText { characters: 28 } }, \
            font: Group { label: StaticText { text: 'Font:' }, field: DropDownList { } }, \
            height: Group { label: StaticText { text: 'Size:' }, field: Slider { minvalue: 1, maxvalue: 20 }, \
                shown: StaticText { characters: 5 } }, \
            opacity: Group { label: StaticText { text: 'Opacity:' }, field: Slider { }, \
                shown: StaticText { characters: 5 } } }, \
        place: Panel { type: 'tab', text: 'Place', alignChildren: 'left', spacing: 10, \
            corner: Panel { text: 'Corner', alignChildren: 'left', \
                a: RadioButton { text: 'Top left' }, b: RadioButton { text: 'Top right' }, \
                c: RadioButton { text: 'Bottom left' }, d: RadioButton { text: 'Bottom right' } }, \
            margin: Group { label: StaticText { text: 'Margin:' }, field: Slider { maxvalue: 20 }, \
                shown: StaticText { characters: 5 } } } }, \
    buttons: Group { alignment: 'right', \
        reset: Button { text: 'Reset' }, ok: Button { text: 'Sign' }, cancel: Button { text: 'Cancel' } } }");
var line = dialog.tabs.line, place = dialog.tabs.place;
var corners = Array.from(place.corner.children);
var sliders = { size: line.height, opacity: line.opacity, margin: place.margin };

function readSettings() {
    if (!FILE.open("r"))
        return USUAL;
    var settings = Object.assign({}, USUAL, JSON.parse(FILE.read()));
    FILE.close();
    return settings;
}

function writeSettings(settings) {
    if (!FILE.open("w"))
        throw new Error("Cannot write " + FILE.fsName);
    FILE.write(JSON.stringify(settings, null, 4));
    FILE.close();
}

function showPercent(slider) {
    slider.shown.text = Math.round(slider.field.value) + " %";
}

function show(settings) {
    line.words.field.text = settings.text;
    line.font.field.selection = line.font.field.find(settings.font);
    corners.forEach(button => button.value = button.text == settings.corner);
    for (var name in sliders) {
        sliders[name].field.value = settings[name];
        showPercent(sliders[name]);
    }
}

function chosen() {
    var settings = { text: line.words.field.text, font: line.font.field.selection.text,
        corner: corners.find(button => button.value).text };
    for (var name in sliders)
        settings[name] = Math.round(sliders[name].field.value);
    return settings;
}

function sign(image, settings) {
    var layer = image.artLayers.add(), isLeft = /left/.test(settings.corner), isTop = /Top/.test(settings.corner);
    layer.kind = LayerKind.TEXT;
    layer.name = "Signature";
    layer.opacity = settings.opacity;

    var text = layer.textItem;
    text.contents = settings.text;
    text.font = FONTS[settings.font];
    text.size = UnitValue(image.height.as("px") * settings.size / 100, "px");
    text.justification = isLeft ? Justification.LEFT : Justification.RIGHT;
    text.position = [UnitValue(isLeft ? settings.margin : 100 - settings.margin, "%"),
        UnitValue(isTop ? settings.margin + settings.size : 100 - settings.margin, "%")];
}

for (var name in FONTS)
    line.font.field.add("item", name);
for (var row of [line.words, line.font, line.height, line.opacity, place.margin])
    row.label.preferredSize.width = 55;
for (let slider of Object.values(sliders)) {
    slider.field.preferredSize.width = 160;
    slider.field.onChanging = slider.field.onChange = () => showPercent(slider);
}
dialog.buttons.reset.onClick = () => show(USUAL);
show(readSettings());

var report = "Not signed.";
if (dialog.show() == 1) {
    var settings = chosen();
    writeSettings(settings);
    sign(app.activeDocument, settings);
    report = settings.text + " in " + settings.font + ", " + settings.corner.toLowerCase();
}
report;
