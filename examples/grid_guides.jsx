// Divides the active document into columns and rows with guides, with a margin around them and gutters
// between them. Guides that are there already go.
//     ./run --new 1200x800 examples/grid_guides.jsx
var COLUMNS = 3, ROWS = 2;
var MARGIN = 40, GUTTER = 20; // pixels

function edges(length, parts) {
    var size = (length - 2 * MARGIN - (parts - 1) * GUTTER) / parts;
    if (size <= 0)
        throw new Error("There is no room for " + parts + " parts in " + length + " pixels.");
    var places = [];
    for (var part = 0; part < parts; part++) {
        var start = MARGIN + part * (size + GUTTER);
        places.push(start, start + size);
    }
    // Without gutters one part ends where the next one starts.
    return places.filter((place, index) => !index || place > places[index - 1]);
}

function addGuides(guides, direction, places) {
    for (var place of places)
        guides.add(direction, UnitValue(place, "px"));
}

var image = app.activeDocument;
var columns = edges(image.width.as("px"), COLUMNS), rows = edges(image.height.as("px"), ROWS);
image.guides.removeAll();
addGuides(image.guides, Direction.VERTICAL, columns);
addGuides(image.guides, Direction.HORIZONTAL, rows);
"Vertical guides at " + columns.map(Math.round).join(", ") + "\nHorizontal guides at " + rows.map(Math.round).join(", ");
