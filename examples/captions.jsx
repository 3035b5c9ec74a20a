// Writes a caption into every open image that captions.txt, beside this script, has a line for. A line is the
// name of the image, a colon and the caption.
//     ./run --new 900x600:Harbour --new 600x900:Tower examples/captions.jsx
var FONT = "DejaVuSans-Bold";
var COLOR = "FFFFFF";
var SIZE = 6; // percent of the image's height; a caption that would be too wide gets smaller
var PLACE = [50, 95]; // the middle of the line, in percent of the image from the left and from the top
var MARGIN = 5; // percent of the width that stay free at either side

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
    var layer = image.artLayers.add();
    layer.kind = LayerKind.TEXT;
    layer.name = "Caption";

    var text = layer.textItem, color = new SolidColor();
    color.rgb.hexValue = COLOR;
    text.contents = caption;
    text.font = FONT;
    text.color = color;
    text.justification = Justification.CENTER;
    text.position = [UnitValue(PLACE[0], "%"), UnitValue(PLACE[1], "%")];

    var size = image.height.as("px") * SIZE / 100;
    text.size = UnitValue(size, "px");
    var bounds = layer.bounds, length = bounds[2].as("px") - bounds[0].as("px");
    var space = image.width.as("px") * (100 - 2 * MARGIN) / 100;
    if (length > space)
        size *= space / length;
    text.size = UnitValue(size, "px");
    return size;
}

var captions = readCaptions(new File(new Error().fileName.replace(/jsx$/, "txt")));
var report = [];
for (var image of Array.from(app.documents)) {
    var caption = captions[image.name];
    if (!caption)
        continue;
    app.activeDocument = image;
    var size = addCaption(image, caption);
    // Saved with the file, so that others find the image by it.
    image.info.caption = caption;
    report.push(image.name + ": " + caption + " (" + Math.round(size) + " px)");
}
report.join("\n") || "No open image has a caption.";
