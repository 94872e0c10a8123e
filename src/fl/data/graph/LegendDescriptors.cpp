/*
 * Maps the settings of one legend, and of a chart's legends as a whole, to XML and back. One
 * describe method serves both directions, so each setting has the same name when written and when
 * read. Optional sizes and positions share a helper that puts two numbers into one attribute.
 */
#include "fl/data/graph/LegendDescriptors.h"

#include "fl/util/Fields.h"

namespace fl {

using platform::numberText;

namespace {

// A size or a position as "0.25,0.5".
template <class V>
void describePair(Fields& f, const char* name, std::optional<V>& pair)
{
    Text text;
    if (f.isWriting() && pair) {
        const auto [a, b] = *pair;
        text = numberText(a) + u"," + numberText(b);
    }
    f.attribute(name, text);
    // Without text the pair stays as it was and doesn't become 0,0. A size is parsed as a Position
    // too, its two numbers in the same order.
    if (f.isReading() && text) {
        const Position read = Position::parse(text);
        pair = V(read.x, read.y);
    }
}

}  // namespace

void LegendDescriptor::describe(Fields& f)
{
    f.plainElement("legendDescriptor");
    describePair(f, "preferredSize", preferredSize_);
    describePair(f, "position", position_);
    describePair(f, "plotPos", plotPos_);
    f.kept().attribute("logScale", logScale_);
    f.kept().attribute("reversed", reversed_);
    f.kept().attribute("visible", visible_);
    f.kept().attribute("titleVisible", titleVisible_);
    f.kept().attribute("notShowNull", notShowNull_);
    f.kept().object("compositeTextFormat", content_);
    f.child("title", titleValue_);
    aliases_.describe(f, "labels", "label");
    // The evaluated title has no setter, so this is where it gets its value.
    f.received().child("titleRValue", title_);
}

void LegendsDescriptor::describe(Fields& f)
{
    f.plainElement("legendsDescriptor");
    f.kept().real().attribute("borderColor", borderColor_);
    f.kept().attribute("border", border_);
    f.kept().attribute("option", option_);
    describePair(f, "preferredSize", preferredSize_);
    f.received().kept().real().attribute("rtborderColor", rtborderColor_);
    f.received().kept().attribute("rtborder", rtborder_);
    f.kept().object("compositeTextFormat", titles_);
    // All three are of one class, so the element around each tells its role.
    f.kept().wrapped("colorLegendDescriptor", color_);
    f.kept().wrapped("shapeLegendDescriptor", shape_);
    f.kept().wrapped("sizeLegendDescriptor", size_);
}

}  // namespace fl
