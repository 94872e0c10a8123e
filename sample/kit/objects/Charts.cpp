#include "sample/kit/objects/Charts.h"

#include "sample/kit/sheet/Listing.h"
#include "sample/kit/wire/Event.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

Element textFormatOf(const Format& chosen)
{
    Element text = element("textFormat", {{"class", "quorvane.uql.viewsheet.graph.TextFormat"}});
    if (chosen.parts & Format::Font)
        text.set({{"font", chosen.font}, {"fontDefined", true}});
    if (chosen.parts & Format::Ink)
        text.set({{"color", chosen.ink}, {"colorDefined", true}});
    return element("compositeTextFormat", {{"class", "quorvane.uql.viewsheet.graph.CompositeTextFormat"}})
        .add(element("userFormat").add(text));
}

// Of the two layers that a chart's text has, the author's counts; the other follows the chart as a whole.
Format textFormatIn(const Element& format)
{
    Format chosen;
    for (const QStringView layer : {u"defaultFormat", u"userFormat"}) {
        const Element& text = format.child(layer).firstChild();
        if (text.attribute(u"fontDefined") == u"true")
            chosen.take({.parts = Format::Font, .font = text.attribute(u"font")});
        if (text.attribute(u"colorDefined") == u"true")
            chosen.take({.parts = Format::Ink, .ink = wholeNumber(text.attribute(u"color")) & 0xFFFFFF});
    }
    return chosen;
}

Element refOf(const Info& info, const Field& field, bool isMeasure)
{
    Element ref = isMeasure ? measureRefOf(field) : dimensionRefOf(field);
    ref.set({{"class",
              u"quorvane.uql.viewsheet.graph.VSChart%1Ref"_s.arg(isMeasure ? u"Aggregate" : u"Dimension")}});
    const Format labels = info.object.formatOf(axisPath(field.name));
    const double size = info.object.kept("axes").value(isMeasure).toDouble();
    Element axis = element("axisDescriptor");
    if (size > 0)
        axis.set({{isMeasure ? "fixedWidth" : "fixedHeight", info.sheet.screen.pixels(size)}});
    if (labels.parts)
        axis.add(element("formats").add(
            element("format").addTexts({{"key", field.name}}).add(textFormatOf(labels))));
    return size > 0 || labels.parts ? ref.add(axis) : ref;
}

}  // namespace

Path axisPath(const QString& field)
{
    return {Path::Header, field};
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
    Element colour;
    if (chart.has("colour"))
        colour = element("color").add(
            element("VSAestheticRef", {{"class", "quorvane.uql.viewsheet.graph.VSAestheticRef"}})
                .add(refOf(info, chart.field("colour"), false)));
    Element looks = element("chartDescriptor")
                        .add(element("legendsDescriptor", {{"border", 0},
                                                           {"rtborder", 0},
                                                           {"borderColor", colour::kPaper},
                                                           {"rtborderColor", colour::kPaper},
                                                           {"option", 1}}));
    if (const Format title = chart.formatOf({Path::Title}); title.parts)
        looks.add(
            element("titlesDescriptor")
                .add(element("X2TitleDescriptor").add(element("titleDescriptor").add(textFormatOf(title)))));
    info.bind();
    // Nobody keeps these for a viewer.
    if (!info.sheet.isEdited)
        info.addTexts({{"actionNames", "Hide Axis^Hide Title^Hide Legend"}});
    info.add(looks);
    info.add(element("VSChartInfo", {{"class", "quorvane.uql.viewsheet.graph.VSChartInfo"},
                                     {"chartType", 0},
                                     {"separated", true}})
                 .add(refsOf("xrefs", levels, false))
                 .add(refsOf("yrefs", measures, true))
                 .add(refsOf("rxrefs", levels, false))
                 .add(refsOf("ryrefs", measures, true))
                 .add(colour));
    info.dress({.ground = colour::kPaper, .lines = Look::Around});
}

void takeAxisSizes(const Sheet& sheet, Object& chart, const Element& info)
{
    const auto sizeIn = [&](QStringView refs, QStringView attribute) {
        double size = 0;
        for (const Element& ref : info.child(u"VSChartInfo").child(refs).children)
            size = std::max(size, ref.child(u"axisDescriptor").attribute(attribute).toDouble());
        return std::clamp(size / sheet.screen.scale, 0.0, 400.0);
    };
    const double height = sizeIn(u"xrefs", u"fixedHeight"), width = sizeIn(u"yrefs", u"fixedWidth");
    chart.keep("axes", height + width > 0 ? QStringList{Word(height), Word(width)} : QStringList());
}

void takeChartFormats(Object& chart, const Element& info)
{
    for (const Element& part : info.child(u"formatInfo").children) {
        if (part.child(u"tableDataPath").child(u"type").text == Word(int(Path::Whole)))
            chart.setFormat({Path::Whole},
                            Format::read(part.child(u"VSCompositeFormat").child(u"userFormat").firstChild()));
    }
    chart.setFormat({Path::Title}, textFormatIn(info.child(u"chartDescriptor")
                                                    .child(u"titlesDescriptor")
                                                    .child(u"X2TitleDescriptor")
                                                    .child(u"titleDescriptor")
                                                    .child(u"compositeTextFormat")));
    for (const QStringView axis : {u"xrefs", u"yrefs"}) {
        for (const Element& ref : info.child(u"VSChartInfo").child(axis).children) {
            for (const Element& format : ref.child(u"axisDescriptor").child(u"formats").children)
                chart.setFormat(axisPath(nameIn(ref)), textFormatIn(format.child(u"compositeTextFormat")));
        }
    }
}

}  // namespace sample
