/*
 * Reads the marks and texts of the plot and gives them tooltips, links, brush keys and highlights.
 * An interactive area keeps its row numbers, links and optional tip, and the visual object adds
 * flags and the index of a line in a line set. Painting on roll-over builds on the painting of a
 * selection and then draws that line. Tooltip texts are palette indexes, resolved only when the
 * tooltip is built.
 */
#include "fl/graph/region/DataAreas.h"

#include "fl/graph/ChartDataPath.h"
#include "fl/graph/region/AreaReader.h"
#include "fl/util/Marks.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Surface;

bool LineSet::parseData(ByteReader& bytes)
{
    // With no bytes left there is no line set to read: the lines stay as they were and the caller
    // gets false.
    if (bytes.left() == 0)
        return false;
    lines_.resize(std::size_t(bytes.readCount(4)));
    for (Line& line : lines_) {
        // A point takes 16 bytes, two 64-bit floats, and the braces below read x before y.
        line.resize(std::size_t(bytes.readCount(16)));
        for (platform::Point& point : line)
            point = {bytes.readFloat64(), bytes.readFloat64()};
    }
    return true;
}

Text ChartToolTip::getTooltip(const StringSet* palette) const
{
    const Text lines = getNormalTooltip(palette);
    // The line break is added only between a custom text and generated lines, so neither one alone
    // has a stray break.
    return isCustomToolTip() && !indexes_.empty() ? custom_ + ENTER + lines : custom_ + lines;
}

std::vector<Text> ChartToolTip::getTexts(const StringSet* palette) const
{
    std::vector<Text> texts;
    // Without a palette each index still gives an empty text, which keeps the count and so the
    // pairing of names and values.
    for (const int index : indexes_)
        texts.push_back(palette ? palette->get(index) : Text());
    return texts;
}

Text ChartToolTip::getNormalTooltip(const StringSet* palette) const
{
    const std::vector<Text> texts = getTexts(palette);
    QString lines;
    for (std::size_t i = 0; i < texts.size(); ++i) {
        // Texts alternate between name and value. For Month, Feb, Sales, 10 the separators are
        // COLON, ENTER, COLON, and nothing stands before the first text.
        if (i > 0)
            lines += i % 2 ? QStringView(COLON) : QStringView(ENTER);
        lines += texts[i].string();
    }
    return Text(lines);
}

void ChartToolTip::read(AreaReader& reader)
{
    custom_ = reader.readTextIfFlag();
    indexes_ = reader.readInts();
}

std::vector<Text> InteractiveArea::getHyperlinks() const
{
    std::vector<Text> addresses;
    // Addresses and labels come from the same links in the same order, so equal positions in the
    // two lists belong together.
    std::ranges::transform(links_, std::back_inserter(addresses), &Link::address);
    return addresses;
}

std::vector<Text> InteractiveArea::getHyperlinkLabels() const
{
    std::vector<Text> labels;
    std::ranges::transform(links_, std::back_inserter(labels), &Link::label);
    return labels;
}

Text InteractiveArea::getBrushPrefix() const
{
    const Text prefix = textOf(getMeasureName()) + u"^INDEX:";
    QString key;
    // One key per row: measure Sales with rows 3 and 5 gives Sales^INDEX:3 and Sales^INDEX:5 with
    // the separator between them. No rows leave the key empty.
    for (const int row : rows_) {
        if (!key.isEmpty())
            key += QStringView(kBrushKeySeparator);
        key += prefix.string() + textOf(row).string();
    }
    return Text(key);
}

void InteractiveArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    measureIndex_ = reader.bytes.readInt32();
    rows_ = reader.readInts();

    // Both texts are read, address first, even when the address is absent, because the label's
    // flag is in the stream either way. A label without an address is then dropped.
    const Link own{reader.readTextUnlessFlag(), reader.readTextUnlessFlag()};
    if (own.address)
        links_.push_back(own);
    const std::vector<Text> drills = reader.readTexts();
    const std::vector<Text> labels = reader.readTexts();
    // The two lists have separate counts. A drill beyond the last label gets an empty one, and
    // surplus labels are ignored.
    for (std::size_t i = 0; i < drills.size(); ++i)
        links_.push_back({drills[i], i < labels.size() ? labels[i] : Text()});

    // True means that there is no tip, the opposite sense of the flag before the custom text
    // inside it.
    if (!reader.bytes.readFlag())
        tip_.emplace().read(reader);
}

Ref<ChartDataPath> VisualObjectArea::getChartDataPath() const
{
    return ChartDataPath::createVO(getBrushPrefix());
}

void VisualObjectArea::paintSelectedArea(Surface& surface, double colour, double alpha) const
{
    for (const Ref<Region>& region : getRegions())
        region->drawBorder(surface, colour, alpha, colour);
}

void VisualObjectArea::paintRollOverArea(Surface& surface, double colour, double alpha) const
{
    // An area that supports neither gets no highlight at all, not even its border.
    if (!supportsReference_ && !supportsPoint_)
        return;
    paintSelectedArea(surface, colour, alpha);

    // The line is optional: with no line set, no line at the index or an empty line, the border
    // drawn above is the whole highlight. The check for empty also protects front and begin() + 1
    // below.
    const LineSet::Line* line = lines_ ? lines_->get(lineIndex_) : nullptr;
    if (!line || line->empty())
        return;
    surface.lineStyle({2, marks::kSelected});
    surface.moveTo(line->front().x, line->front().y);
    for (auto point = line->begin() + 1; point != line->end(); ++point)
        surface.lineTo(point->x, point->y);
}

void VisualObjectArea::read(AreaReader& reader)
{
    // The flags and the line index follow everything that the base class reads.
    InteractiveArea::read(reader);
    supportsReference_ = reader.bytes.readFlag();
    supportsPoint_ = reader.bytes.readFlag();
    lineIndex_ = reader.bytes.readInt32();
}

Ref<ChartDataPath> TextArea::getChartDataPath() const
{
    return ChartDataPath::createText(getMeasureName(), getRowIndex());
}

void TextArea::paintSelectedArea(Surface& surface, double colour, double alpha) const
{
    // Text is marked by filling its region, not by a border, and looks the same for selection and
    // roll-over given equal colours.
    fillRegion(surface, colour, alpha);
}

void TextArea::paintRollOverArea(Surface& surface, double colour, double alpha) const
{
    fillRegion(surface, colour, alpha);
}

}  // namespace fl
