/*
 * Extends the description of a viewsheet object with what a nested viewsheet adds: counts, its
 * entry and the names of its children, then the grid sizes, bounds and pixel size, which are only
 * received.
 */
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"

#include "fl/data/AssetEntry.h"
#include "fl/util/Fields.h"

namespace fl {

namespace {

// The sizes travel as one text, "20,20,35".
void describeSizes(Fields& f, const char* name, List<double>& sizes)
{
    List<Text> texts;
    f.received().joined(name, u",", texts);
    // Without a received text the list stays unset, and the former sizes are kept.
    if (!texts)
        return;
    // A fresh list replaces the old one rather than growing it: "20,20,35" gives exactly 20, 20
    // and 35.
    sizes = make<ListObject<double>>();
    for (const Text& text : *texts)
        sizes->add(platform::readInt(text));
}

}  // namespace

void ViewsheetVSAssemblyInfo::describe(Fields& f)
{
    VSAssemblyInfo::describe(f);
    f.attribute("primaryCount", primaryCount_, 0);
    f.attribute("assemblyCount", assemblyCount_, 0);
    f.wrapped("viewsheetEntry", entry_);
    f.filled().list("childAssemblies", "childAssembly", children_);

    describeSizes(f, "rowHeights", rowHeights_);
    describeSizes(f, "colWidths", colWidths_);
    f.received().within("bounds", bounds_, [&](platform::Rect& cells) {
        f.attribute("x", cells.x);
        f.attribute("y", cells.y);
        f.attribute("width", cells.width);
        f.attribute("height", cells.height);
    });
    f.received().within("pixelSize", pixelSize_, [&](Dimension& size) {
        f.attribute("width", size.width);
        f.attribute("height", size.height);
    });
}

}  // namespace fl
