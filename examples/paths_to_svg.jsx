// Writes the saved paths of the image as an SVG drawing next to the scripts' other temporary files:
//     ./run examples/star.jsx examples/paths_to_svg.jsx
app.preferences.rulerUnits = Units.PIXELS;

function place(point) {
    return point[0].toFixed(2) + " " + point[1].toFixed(2);
}

function curve(from, to) {
    return " C " + [place(from.leftDirection), place(to.rightDirection), place(to.anchor)].join(", ");
}

function outline(part) {
    var points = part.pathPoints, count = points.length;
    if (!count)
        return "";
    var text = "M " + place(points[0].anchor);
    for (var i = 1; i < count; ++i)
        text += curve(points[i - 1], points[i]);
    return part.closed ? text + curve(points[count - 1], points[0]) + " Z" : text;
}

var image = activeDocument, drawing = [];
for (var i = 0; i < image.pathItems.length; ++i) {
    var path = image.pathItems[i];
    if (path.kind != PathKind.NORMALPATH && path.kind != PathKind.CLIPPINGPATH)
        continue;
    var parts = [];
    for (var j = 0; j < path.subPathItems.length; ++j)
        parts.push(outline(path.subPathItems[j]));
    drawing.push('  <path fill-rule="evenodd" d="' + parts.join(" ") + '"/>');
}

var size = image.width.as("pt") + " " + image.height.as("pt");
var file = new File(Folder.temp + "/" + image.name + ".svg");
file.open("w");
file.writeln('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ' + size + '">');
file.writeln(drawing.join("\n"));
file.writeln("</svg>");
file.close();
drawing.length + " paths written to " + file.fsName;
