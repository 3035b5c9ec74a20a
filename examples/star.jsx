// Paints a golden star in the middle of the image and keeps its outline as a path.
app.preferences.rulerUnits = Units.PIXELS;

var TIPS = 5;

function corner(x, y) {
    var info = new PathPointInfo();
    info.kind = PointKind.CORNERPOINT;
    info.anchor = info.leftDirection = info.rightDirection = [x, y];
    return info;
}

function star(x, y, radius) {
    var outline = new SubPathInfo();
    outline.operation = ShapeOperation.SHAPEADD;
    outline.closed = true;
    var corners = [];
    for (var i = 0; i < 2 * TIPS; ++i) {
        var angle = Math.PI * i / TIPS, length = i % 2 ? radius * 0.4 : radius;
        corners.push(corner(x + length * Math.sin(angle), y - length * Math.cos(angle)));
    }
    outline.entireSubPath = corners;
    return outline;
}

var image = documents.length ? activeDocument : documents.add();
var width = image.width.as("pt"), height = image.height.as("pt");
var path = image.pathItems.add("Star", [star(width / 2, height / 2, Math.min(width, height) * 0.4)]);

var gold = new SolidColor();
gold.rgb.hexValue = "FFCC00";
path.fillPath(gold);
path.deselect();
path.name + " with " + path.subPathItems[0].pathPoints.length + " corners in " + image.name;
