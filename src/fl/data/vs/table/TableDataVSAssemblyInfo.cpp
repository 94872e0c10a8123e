#include "fl/data/vs/table/TableDataVSAssemblyInfo.h"

#include "fl/data/TableHighlightAttr.h"
#include "fl/data/vs/table/TableHyperlinkAttr.h"
#include "fl/data/ws/SortInfo.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

// Each element looks like this: <colWidth column="2" width="80"/>
void describeLengths(Fields& f, const char* name, const char* index, const char* length,
                     std::map<int, double>& lengths)
{
    if (f.isReading()) {
        for (const Xml& entry : named(f.xml(), name)) {
            const double place = platform::readInt(entry.attributeBytes(index));
            if (place >= 0 && place <= INT32_MAX)
                lengths[int(place)] = platform::readReal(entry.attributeBytes(length));
        }
    } else if (f.isWriting()) {
        Xml parent = f.xml();
        for (const auto& [place, pixels] : lengths) {
            if (std::isnan(pixels))
                continue;
            Xml entry = parent.append(name);
            entry.setAttribute(index, place);
            entry.setAttribute(length, pixels);
        }
    }
}

}  // namespace

TableDataVSAssemblyInfo::TableDataVSAssemblyInfo()
    : links_(make<TableHyperlinkAttr>()), highlights_(make<TableHighlightAttr>()), sort_(make<SortInfo>())
{}

double TableDataVSAssemblyInfo::lengthAt(const Lengths& lengths, int index)
{
    const auto found = lengths.find(index);
    return found == lengths.end() ? kNaN : found->second;
}

double TableDataVSAssemblyInfo::getColumnWidth(int col) const
{
    const double runtime = getRColumnWidth(col);
    return std::isnan(runtime) ? getColumnWidthValue(col) : runtime;
}

void TableDataVSAssemblyInfo::resetColumnWidth()
{
    widths_.design.clear();
    isExplicitWidth_ = false;
}

Text TableDataVSAssemblyInfo::toText() const
{
    return DataVSAssemblyInfo::toText() +
           Tool::bracketed({style_.design, shrinks_.design, getTipOption(), getTipView(), getTitle()});
}

void TableDataVSAssemblyInfo::describe(Fields& f)
{
    DataVSAssemblyInfo::describe(f);

    f.attribute("shrinkValue", shrinks_.design);
    f.attribute("shrink", shrinks_.runtime);
    f.child("style", style_);
    describeTitle(f);
    if (links_)
        f.wrapped("hyperlinkAttr", *links_);
    if (highlights_)
        f.wrapped("highlightAttr", *highlights_);
    describeLengths(f, "colWidth", "column", "width", widths_.design);
    if (f.isReading())
        describeLengths(f, "rcolWidth", "column", "width", widths_.runtime);
    describeLengths(f, "rowHeight", "row", "height", rowHeights_);
    describeTip(f);
    describeFlyovers(f);
    f.attribute("explicitTableWidth", isExplicitWidth_);
    f.attribute("enableAdhoc", isAdhoc_.runtime);
    f.attribute("enableAdhocValue", isAdhoc_.design);
    f.kept().object("sortInfo", sort_);
}

}  // namespace fl
