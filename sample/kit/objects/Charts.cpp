/*
 * Translates charts between what the sheet keeps and the info that the client exchanges.
 * describeChart builds the outgoing info from the kept levels, measure, sizes and formats, while
 * the take functions read an info that came back and store the chart's type, the place of its
 * legend, the sizes of its axes and its formats. Both directions rely on the same paths, plain
 * formats and list orders, so a change in one needs its counterpart in the other. Kept sizes don't
 * depend on the screen: those of the legend are shares of the chart, those of the axes are divided
 * by the scale.
 */
#include "sample/kit/objects/Charts.h"

#include "sample/kit/objects/Links.h"
#include "sample/kit/sheet/Listing.h"
#include "sample/kit/wire/Event.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The client's number for charts of lines. Bars need none.
constexpr int kLines = 5;

// Only the parts named in the format's mask are written, in the form by which layerIn recognises
// them again.
Element layerOf(const Word& name, const Format& format)
{
    Element text = element("textFormat", {{"class", "quorvane.uql.viewsheet.graph.TextFormat"}});
    if (format.parts & Format::Font)
        text.set({{"font", format.font}, {"fontDefined", true}});
    if (format.parts & Format::Ink)
        text.set({{"color", format.ink}, {"colorDefined", true}});
    if (format.parts & Format::Number)
        text.add(element("XFormatInfo").addTexts({{"format", format.kind}, {"formatSpec", format.pattern}}));
    return element(name).add(text);
}

// Without the lower layer the client would put one of its own there.
Element textFormatOf(const Object& chart, const Path& path)
{
    return element("compositeTextFormat", {{"class", "quorvane.uql.viewsheet.graph.CompositeTextFormat"}})
        .add(layerOf("defaultFormat", plainTextOf(chart, path)))
        .add(layerOf("userFormat", chart.formatOf(path)));
}

// The reverse of layerOf. A font or colour counts only if its flag says "true", a number format
// only if its kind isn't empty. A layer with none of them gives an empty format.
Format layerIn(const Element& layer)
{
    Format format;
    const Element& text = layer.firstChild();
    if (text.attribute(u"fontDefined") == u"true")
        format.take({.parts = Format::Font, .font = text.attribute(u"font")});
    // The mask keeps red, green and blue and drops the bits above them: 0xFF112233 becomes
    // 0x112233, and -1 becomes 0xFFFFFF.
    if (text.attribute(u"colorDefined") == u"true")
        format.take({.parts = Format::Ink, .ink = wholeNumber(text.attribute(u"color")) & 0xFFFFFF});
    const Element& number = text.child(u"XFormatInfo");
    if (const QString kind = number.child(u"format").text; !kind.isEmpty())
        format.take({.parts = Format::Number, .kind = kind, .pattern = number.child(u"formatSpec").text});
    return format;
}

// Reads the format of a text in a chart, which has two layers. The one set by an author counts; the other one
// follows the chart as a whole.
void takeTextFormat(Object& chart, const Path& path, const Element& format)
{
    // The lower layer was sent from plainTextOf. If it comes back unchanged it is dropped, or else
    // the plain look would be stored as if somebody had chosen it. A lower layer that differs is
    // kept, and the author's layer goes on top.
    const Format below = layerIn(format.child(u"defaultFormat"));
    Format chosen = below == plainTextOf(chart, path) ? Format() : below;
    chart.setFormat(path, chosen.take(layerIn(format.child(u"userFormat"))));
}

// Splits a pair such as "0.5,0.25".
QStringList sharesIn(const QString& pair)
{
    QStringList shares;
    // There are always two shares, each from 0 to 1: a missing or unreadable half gives 0, so
    // "1.7" becomes 1 and 0. The order of the arguments matters, since max returns its first one,
    // 0, when the other is not a number.
    for (const int place : {0, 1})
        shares << Word(std::min(std::max(0.0, pair.section(u',', place, place).toDouble()), 1.0));
    return shares;
}

Element legendsOf(const Info& info)
{
    const Object& chart = info.object;
    const auto [side, size, corner] = legendPlaceOf(chart);
    Element legends = element("legendsDescriptor", {{"border", 0},
                                                    {"rtborder", 0},
                                                    {"borderColor", colour::kPaper},
                                                    {"rtborderColor", colour::kPaper},
                                                    {"option", int(side)}});
    const Word shares = Word(size.width()) + u',' + Word(size.height());
    Element own = element("legendDescriptor");
    // On the plot, the legend itself carries its size and position. On a side, the size belongs to
    // the legends as a whole and is left out while its width or height is 0. takeLegendPlace
    // chooses between the same two elements.
    if (side == LegendPlace::OnPlot)
        own.set({{"preferredSize", shares}, {"position", Word(corner.x()) + u',' + Word(corner.y())}});
    else if (!size.isEmpty())
        legends.set({{"preferredSize", shares}});
    if (info.sheet.isDesigned)
        own.add(textFormatOf(chart, legendPath()));
    if (info.sheet.isDesigned || side == LegendPlace::OnPlot)
        legends.add(element("colorLegendDescriptor").add(own));
    return legends;
}

Element refOf(const Info& info, const Field& field, bool isMeasure)
{
    Element ref = isMeasure ? measureRefOf(field) : dimensionRefOf(info.object, field);
    ref.set({{"class",
              u"quorvane.uql.viewsheet.graph.VSChart%1Ref"_s.arg(isMeasure ? u"Aggregate" : u"Dimension")}});
    ref.add(hyperlinkOn(info.sheet, info.object, field.name));
    const bool isFormatted = info.sheet.isDesigned && !field.name.isEmpty();
    // isMeasure serves as the index: takeAxisSizes keeps the height of the labels below the chart
    // at 0 and the width of those of the measure at 1. If nothing is kept, the size is 0 and isn't
    // sent.
    const double size = info.object.kept("axes").value(isMeasure).toDouble();
    Element axis = element("axisDescriptor");
    if (size > 0)
        axis.set({{isMeasure ? "fixedWidth" : "fixedHeight", info.sheet.screen.pixels(size)}});
    if (isFormatted)
        axis.add(element("formats").add(element("format")
                                            .addTexts({{"key", field.name}})
                                            .add(textFormatOf(info.object, axisPath(field.name)))));
    return size > 0 || isFormatted ? ref.add(axis) : ref;
}

}  // namespace

Path axisPath(const QString& field)
{
    return {Path::Header, field};
}

Path legendPath()
{
    return {Path::Detail};
}

// This is both the lower layer that the client gets and the yardstick by which takeTextFormat
// tells whether that layer was changed. The two uses must agree for the same path, so the result
// may depend only on the chart and the path.
Format plainTextOf(const Object& chart, const Path& path)
{
    if (path.type == Path::Title)
        return {.parts = Format::Font | Format::Ink, .ink = colour::kInk, .font = u"SansSerif-BOLD-14"_s};
    const bool isMeasure = path.name == chart.field("measure").name;
    return {.parts = Format::Font | Format::Ink,
            .ink = colour::kQuiet,
            .font = isMeasure ? u"SansSerif-PLAIN-11"_s : u"SansSerif-PLAIN-12"_s};
}

void describeChart(Info& info)
{
    const Object& chart = info.object;
    const auto refsOf = [&](const Word& name, const Fields& fields, bool areMeasures) {
        Element refs = element(name);
        for (const Field& field : fields)
            refs.add(refOf(info, field, areMeasures));
        return refs;
    };
    const Fields levels = levelsOf(chart, "x");
    const Fields measures = {chart.field("measure")};
    // Only authors can change it.
    const bool hasLines = info.sheet.isEdited && chart.get("type") == u"lines";
    Element colour;
    if (chart.has("colour"))
        colour = element("color").add(
            element("VSAestheticRef", {{"class", "quorvane.uql.viewsheet.graph.VSAestheticRef"}})
                .add(refOf(info, chart.field("colour"), false)));
    Element looks = element("chartDescriptor").add(legendsOf(info));
    if (info.sheet.isDesigned)
        looks.add(element("titlesDescriptor")
                      .add(element("X2TitleDescriptor")
                               .add(element("titleDescriptor").add(textFormatOf(chart, {Path::Title})))));
    info.bind();
    // These actions aren't offered to viewers, since nobody stores what they change.
    if (!info.sheet.isEdited)
        info.addTexts({{"actionNames", "Hide Axis^Hide Title^Hide Legend"}});
    info.add(looks);
    // The same fields go out under two pairs of names. Only xrefs and yrefs are read back, by
    // takeAxisSizes and takeChartFormats.
    info.add(element("VSChartInfo", {{"class", "quorvane.uql.viewsheet.graph.VSChartInfo"},
                                     {"chartType", hasLines ? kLines : 0},
                                     {"separated", true}})
                 .add(refsOf("xrefs", levels, false))
                 .add(refsOf("yrefs", measures, true))
                 .add(refsOf("rxrefs", levels, false))
                 .add(refsOf("ryrefs", measures, true))
                 .add(colour));
    info.dress({.ground = colour::kPaper, .lines = Look::Around});
}

// Reads the five entries that takeLegendPlace keeps: side, width, height, x and y. So "5", "0.3",
// "0.2", "0.6", "0.1" is a legend on the plot that takes 0.3 of the chart's width, with its corner
// at 0.6 and 0.1. If nothing is kept, the legend stands at the top and has no size.
LegendPlace legendPlaceOf(const Object& chart)
{
    const QStringList kept = chart.kept("legend");
    const auto share = [&](int place) { return kept.value(place).toDouble(); };
    return {LegendPlace::Side(wholeNumber(kept.value(0), LegendPlace::Top)),
            {share(1), share(2)},
            {share(3), share(4)}};
}

void takeChartType(Object& chart, const Element& info)
{
    // Any number other than that for lines clears the type, which means bars.
    chart.set("type", info.child(u"VSChartInfo").attribute(u"chartType") == Word(kLines) ? "lines" : "");
}

void takeLegendPlace(Object& chart, const Element& info)
{
    const Element& all = info.child(u"chartDescriptor").child(u"legendsDescriptor");
    const Element& own = all.child(u"colorLegendDescriptor").firstChild();
    const int side = wholeNumber(all.attribute(u"option"), LegendPlace::Top);
    // This comes before anything is kept, so a refused side leaves the former place as it was.
    if (side < LegendPlace::Top || side > LegendPlace::OnPlot)
        throw Fault{u"Here the legend of a chart always shows."_s};
    const Element& sized = side == LegendPlace::OnPlot ? own : all;
    chart.keep("legend", QStringList{Word(side)} + sharesIn(sized.attribute(u"preferredSize")) +
                             sharesIn(own.attribute(u"position")));
}

void takeAxisSizes(const Sheet& sheet, Object& chart, const Element& info)
{
    const auto sizeIn = [&](QStringView refs, QStringView attribute) {
        // The fields on an axis share one size, so the largest wins. At a scale of 1.5, a size of
        // 300 is kept as 200; anything that would exceed 400 is kept as 400.
        double size = 0;
        for (const Element& ref : info.child(u"VSChartInfo").child(refs).children)
            size = std::max(size, ref.child(u"axisDescriptor").attribute(attribute).toDouble());
        return std::clamp(size / sheet.screen.scale, 0.0, 400.0);
    };
    const double height = sizeIn(u"xrefs", u"fixedHeight"), width = sizeIn(u"yrefs", u"fixedWidth");
    // Neither size can be negative after the clamp, so the sum is above 0 as soon as one of them
    // is set. The other is then kept as 0, which refOf takes for "not set".
    chart.keep("axes", height + width > 0 ? QStringList{Word(height), Word(width)} : QStringList());
}

void takeChartFormats(Object& chart, const Element& info)
{
    // Only the format of the whole chart is taken from this list. Those of the texts are read from
    // the descriptors further down, where textFormatOf has put them.
    for (const Element& part : info.child(u"formatInfo").children) {
        if (part.child(u"tableDataPath").child(u"type").text == Word(int(Path::Whole)))
            chart.setFormat({Path::Whole},
                            Format::read(part.child(u"VSCompositeFormat").child(u"userFormat").firstChild()));
    }
    takeTextFormat(chart, {Path::Title},
                   info.child(u"chartDescriptor")
                       .child(u"titlesDescriptor")
                       .child(u"X2TitleDescriptor")
                       .child(u"titleDescriptor")
                       .child(u"compositeTextFormat"));
    takeTextFormat(chart, legendPath(),
                   info.child(u"chartDescriptor")
                       .child(u"legendsDescriptor")
                       .child(u"colorLegendDescriptor")
                       .firstChild()
                       .child(u"compositeTextFormat"));
    // The path follows from the field that the labels belong to, not from the key inside the
    // format.
    for (const QStringView axis : {u"xrefs", u"yrefs"}) {
        for (const Element& ref : info.child(u"VSChartInfo").child(axis).children) {
            for (const Element& format : ref.child(u"axisDescriptor").child(u"formats").children)
                takeTextFormat(chart, axisPath(nameIn(ref)), format.child(u"compositeTextFormat"));
        }
    }
}

}  // namespace sample
