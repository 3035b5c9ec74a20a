// Writes a caption into every open image that examples/captions.txt has a line for. A line is the
// name of the image, a colon and the caption.
//     ./run --new 900x600:Harbour --new 600x900:Tower examples/captions.jsx
var FONT = "DejaVuSans-Bold";

function readCaptions(file) {
    if (!file.open("r"))
        throw new Error("Cannot read " + file.fsName);
    var captions = {};
    while (!file.eof) {
        var line = file.readln(), colon = line.indexOf(":");
        if (colon > 0)
            captions[line.slice(0, colon).trim()] = line.slice(colon + 1).trim();
    }
    file.close();
    return captions;
}

function addCaption(image, caption) {
    var width = image.width.as("px"), height = image.height.as("px");
    var layer = image.artLayers.add();
    layer.kind = LayerKind.TEXT;
    layer.name = "Caption";

    var text = layer.textItem, white = new SolidColor();
    white.rgb.hexValue = "FFFFFF";
    text.contents = caption;
    text.font = FONT;
    text.color = white;
    text.justification = Justification.CENTER;
    text.position = [UnitValue(width / 2, "px"), UnitValue(height * 0.95, "px")];

    // As large as fits, with a margin at both sides.
    text.size = UnitValue(100, "px");
    var bounds = layer.bounds, length = bounds[2].as("px") - bounds[0].as("px");
    text.size = UnitValue(Math.min(height / 15, 90 * width / length), "px");
    return text.size;
}

var captions = readCaptions(new File("examples/captions.txt"));
var report = [];
for (var image of Array.from(app.documents)) {
    if (!(image.name in captions))
        continue;
    app.activeDocument = image;
    report.push(image.name + ": " + captions[image.name] + " (" + addCaption(image, captions[image.name]) + ")");
}
report.join("\n") || "No open image has a caption.";
