/*
 * Builds the element that tells the client how to show an object. infoOf finds the kind in
 * kDescriptions, constructs an Info, which writes the properties common to all kinds, and passes
 * it to the describe function of that kind, which adds the rest. An Info is itself the element
 * being written and only refers to its sheet and object, so both must outlive it. Formats gather
 * in its first child, where each call of dress adds one for a path. The infos of the sheet itself
 * are built directly, without an Info.
 */
#include "sample/kit/objects/Infos.h"

#include "sample/kit/objects/Charts.h"
#include "sample/kit/objects/Inputs.h"
#include "sample/kit/objects/Links.h"
#include "sample/kit/objects/Notes.h"
#include "sample/kit/objects/Selections.h"
#include "sample/kit/objects/Tables.h"
#include "sample/kit/store/Files.h"
#include "sample/kit/store/Repository.h"
#include "sample/kit/wire/Fault.h"

#include <map>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

const Look kCard{.ground = colour::kPaper, .lines = Look::Around};

// A missing or unknown name gives the fallback, so callers pass the colour that they would use
// anyway.
int colourOf(const Object& object, int otherwise)
{
    static const QHash<QString, int> names = {
        {u"accent"_s, colour::kAccent},   {u"soft"_s, colour::kAccentSoft}, {u"success"_s, colour::kSuccess},
        {u"warning"_s, colour::kWarning}, {u"danger"_s, colour::kDanger},   {u"line"_s, colour::kLine}};
    return names.value(object.get("colour"), otherwise);
}

Look lookOf(const Object& object)
{
    static const QHash<QString, Look> looks = {
        {u"card"_s, kCard},
        {u"caption"_s, {.isBold = true}},
        {u"heading"_s, {.size = 20, .isBold = true}},
        {u"number"_s, {.size = 28, .isBold = true, .ink = colour::kAccent}},
        {u"quiet"_s, {.size = 13, .ink = colour::kQuiet, .wraps = true}},
        {u"link"_s,
         {.isBold = true,
          .ink = colour::kAccent,
          .ground = colour::kAccentSoft,
          .align = Look::Centre | Look::Middle}},
        {u"tip"_s, {.ground = colour::kPaper, .lines = Look::Around, .wraps = true}}};
    Look look = looks.value(object.get("look"));
    // The colour of the object replaces only the ink. The ground stays that of the named look, and
    // an unknown look starts from a plain one.
    look.ink = colourOf(object, look.ink);
    return look;
}

// The part that texts, images and meters share: links, the pop-up, the binding and the format.
// Their own functions call it first and then add what differs.
void describeOutput(Info& info)
{
    const Object& object = info.object;
    Element links = element("hyperlinks");
    for (const QString& line : object.all("link"))
        links.add(element("hyperlink")
                      .addTexts({{"name", escaped(partsOf(line).front())},
                                 {"value", escaped(linkOf(info.sheet, line))}}));
    info.add(links);
    // An element without a name stands for no link.
    if (const Element link = hyperlinkOn(info.sheet, object); !link.name.isEmpty())
        info.add(element("hyperLink").add(link));
    info.setDesigned({{"popOption", int(object.has("pop"))}});
    info.addTexts({{"popComponent", object.get("pop")}, {"popComponentValue", object.get("pop")}});
    if (object.has("source")) {
        // The name of the value field holds both the column and its formula, which the binding
        // wants apart.
        const auto [column, formula] = columnAndFormula(object.field("value").name);
        info.add(
            element("bindingInfo", {{"class", "quorvane.uql.viewsheet.ScalarBindingInfo"}})
                .addTexts(
                    {{"table", object.get("source")}, {"columnValue", column}, {"aggregateValue", formula}}));
    }
    info.dress(lookOf(object));
}

void describeText(Info& info)
{
    describeOutput(info);
    // Without a text of its own, the object shows just its value. With "Total: {}" and a value
    // that shows as 5, the result is "Total: 5".
    QString text = info.object.get("text", info.object.has("value") ? "{}" : "");
    if (info.object.has("value")) {
        const QVariant value = valueOf(info.sheet, info.object);
        bool isNumber = false;
        const double number = value.toDouble(&isNumber);
        // The format of the object is tried for numbers only. Where it gives nothing, and for all
        // other values, the field decides how the value shows.
        const std::optional<QString> formatted =
            isNumber ? info.object.formatOf({Path::Whole}).show(number) : std::nullopt;
        text.replace(u"{}"_s, formatted.value_or(info.object.field("value").show(value)));
    }
    info.addTexts({{"text", text}, {"textValue", text}});
}

// Shared by images and groups. Without a picture it adds nothing, and the aspect flag is set for
// an image only.
void describePicture(Info& info)
{
    if (!info.object.has("picture"))
        return;
    info.addTexts({{"image", info.object.get("picture")}, {"imageValue", info.object.get("picture")}});
    info.add(
        element("scaleInfo").setDesigned({{"scaleImage", true}, {"aspect", info.object.is(Kind::Image)}}));
}

void describeImage(Info& info)
{
    describeOutput(info);
    describePicture(info);
}

void describeMeter(Info& info)
{
    describeOutput(info);
    const QVariant value = valueOf(info.sheet, info.object);
    const auto [least, most] = scaleOf(info.sheet, info.object);
    // A value that isn't a number becomes 0 here, while displayValue below keeps its text.
    info.set({{"value", value.toDouble()}, {"min", least}, {"max", most}});
    info.addTexts({{"displayValue", value.toString()}});
}

void describeShape(Info& info)
{
    // A missing corner counts as 0. The rounding is scaled with the screen like other lengths.
    info.setDesigned(
        {{"lineStyle", 0}, {"roundCorner", info.sheet.screen.pixels(info.object.get("corner").toInt())}});
    // One colour serves for both the outline and the filling.
    const int colour = colourOf(info.object, colour::kAccentSoft);
    info.dress({.ink = colour, .ground = colour});
}

void describeLine(Info& info)
{
    const QRect& box = info.object.box;
    // The ends are fractions of the box, in the order x, y, x, y. Missing ones give a level line
    // through the middle: in a box of 200 by 40 it runs from 0, 20 to 200, 20.
    const QList<double> ends = info.object.numbers("ends");
    info.setDesigned({{"lineStyle", kThinLine}, {"beginStyle", 0}, {"endStyle", 0}});
    info.set({{"startPosX", int(ends.value(0, 0) * box.width())},
              {"startPosY", int(ends.value(1, 0.5) * box.height())},
              {"endPosX", int(ends.value(2, 1) * box.width())},
              {"endPosY", int(ends.value(3, 0.5) * box.height())}});
    info.dress({.ink = colourOf(info.object, colour::kLine)});
}

// The names of the members, without that of an embedded sheet.
QStringList childNamesOf(const Info& info)
{
    QStringList names;
    // "Sales.Total" becomes "Total", and a name without a dot stays whole.
    for (const Object* child : info.sheet.childrenOf(info.object))
        names << child->name.section(u'.', -1);
    return names;
}

void describeGroup(Info& info)
{
    info.addList("assemblies", "assembly", childNamesOf(info));
    info.dress(lookOf(info.object));
    describePicture(info);
}

void describeTabs(Info& info)
{
    QStringList labels;
    // Walks the members in the same order as childNamesOf, so that each label stands at the place
    // of its member in the list of assemblies.
    for (const Object* child : info.sheet.childrenOf(info.object))
        labels << child->get("tab", child->name);
    // Until a tab has been kept, the first member is the selected one. Without members the name is
    // empty.
    const QString selected = info.object.keptText("tab", childNamesOf(info).value(0));
    info.addList("assemblies", "assembly", childNamesOf(info));
    info.addList("labels", "label", labels).addList("labelsValue", "label", labels);
    info.addTexts({{"selected", selected}, {"selectedValue", selected}});
    const QRect& box = info.object.box;
    // The constructor has placed the whole box. The tabs themselves take its corner and width, but
    // only the height of their bar.
    info.place({box.topLeft(), QSize(box.width(), info.sheet.screen.pixels(kTabBarHeight))});
    info.dress({});
}

void describeFilters(Info& info)
{
    QStringList names, titles, values;
    for (const Object& other : info.sheet.objects) {
        // Lists the selections elsewhere on the sheet that have something to sum up. Those inside
        // this container are left out here, since they appear among its assemblies.
        if (!other.isSelection() || other.get("in") == info.object.name || summaryOf(other).isEmpty())
            continue;
        // The three lists must grow together, because a name, its title and its value are matched
        // by their place.
        names << other.name;
        titles << other.get("title", other.name);
        values << summaryOf(other);
    }
    info.addList("assemblies", "assembly", childNamesOf(info));
    info.addList("names", "name", names)
        .addList("titles", "title", titles)
        .addList("values", "value", values);
    info.setDesigned({{"showCurrent", true}, {"viewerCreate", false}})
        .set({{"ratio", info.object.keptText("ratio", "0.4")}});
    info.dressAsCard();
}

// The objects of an embedded sheet are placed on the grid of the outer one.
void describeEmbeddedSheet(Info& info)
{
    QStringList names;
    for (const Object& object : info.sheet.objects) {
        // The dot belongs to the prefix: without it, "Map" would also claim the objects of "Map2".
        // Objects of sheets nested deeper match too, since their names begin the same way.
        if (object.name.startsWith(info.object.name + u'.'))
            names << object.name;
    }
    const QRect& box = info.object.box;
    // The division rounds down, so the extra two cover the remainder and leave some room. If a
    // column were 70 wide, a screen of 1000 would get 14 + 2 = 16.
    const int columns = info.sheet.screen.width / kColumnWidth + 2;
    const int rows = info.sheet.height / kRowHeight + 2;
    info.set({{"primaryCount", names.size() - 1}, {"assemblyCount", names.size()}});
    info.add(element("viewsheetEntry").add(assetEntryOf(info.object.get("path"), info.sheet.user)));
    info.addList("childAssemblies", "childAssembly", names);
    // Writes one size for each column and row, joined by commas, although they are all the same.
    info.addTexts({{"colWidths", QStringList(columns, Word(kColumnWidth)).join(u',')},
                   {"rowHeights", QStringList(rows, Word(kRowHeight)).join(u',')}});
    // The bounds are in whole cells, rounded down. The exact size follows in pixelSize.
    info.add(element("bounds", {{"x", box.x() / kColumnWidth},
                                {"y", box.y() / kRowHeight},
                                {"width", box.width() / kColumnWidth},
                                {"height", box.height() / kRowHeight}}));
    info.add(element("pixelSize", {{"width", box.width()}, {"height", box.height()}}));
    info.dress({});
}

// How one kind is written. The function gets an Info that already has the common properties.
struct Description
{
    // The beginning of the name of its class.
    const char* info;
    void (*describe)(Info&);
};

// A kind that isn't listed here can't be shown, and infoOf throws for it. Related kinds share a
// function, which then tells them apart by the object's kind where it has to. A form goes out
// under the same class as a table.
const std::map<Kind, Description> kDescriptions = {
    {Kind::Text, {"Text", describeText}},
    {Kind::Image, {"Image", describeImage}},
    {Kind::Gauge, {"Gauge", describeMeter}},
    {Kind::Thermometer, {"Thermometer", describeMeter}},
    {Kind::Cylinder, {"Cylinder", describeMeter}},
    {Kind::Scale, {"SlidingScale", describeMeter}},
    {Kind::Rectangle, {"Rectangle", describeShape}},
    {Kind::Oval, {"Oval", describeShape}},
    {Kind::Line, {"Line", describeLine}},
    {Kind::Group, {"GroupContainer", describeGroup}},
    {Kind::Tabs, {"Tab", describeTabs}},
    {Kind::Filters, {"CurrentSelection", describeFilters}},
    {Kind::Sheet, {"Viewsheet", describeEmbeddedSheet}},
    {Kind::Chart, {"Chart", describeChart}},
    {Kind::Table, {"Table", describeTable}},
    {Kind::Form, {"Table", describeTable}},
    {Kind::Embedded, {"EmbeddedTable", describeTable}},
    {Kind::Crosstab, {"Crosstab", describeCrosstab}},
    {Kind::Freehand, {"CalcTable", describeFreehand}},
    {Kind::List, {"SelectionList", describeList}},
    {Kind::Tree, {"SelectionTree", describeTree}},
    {Kind::Range, {"TimeSlider", describeRange}},
    {Kind::Calendar, {"Calendar", describeCalendar}},
    {Kind::Combo, {"ComboBox", describeChoice}},
    {Kind::Radios, {"RadioButton", describeChoice}},
    {Kind::Checks, {"CheckBox", describeChoice}},
    {Kind::Slider, {"Slider", describeNumberInput}},
    {Kind::Spinner, {"Spinner", describeNumberInput}},
    {Kind::Input, {"TextInput", describeTextInput}},
    {Kind::Submit, {"Submit", describeButton}},
    {Kind::Upload, {"Upload", describeButton}},
    {Kind::Note, {"Annotation", describeNote}},
    {Kind::NoteLine, {"AnnotationLine", describeNoteLine}},
    {Kind::NoteBox, {"AnnotationRectangle", describeNoteBox}},
};

}  // namespace

Info::Info(const Sheet& sheet, const Object& object, const QString& kind)
    : Element(element("assemblyInfo",
                      {{"class", u"quorvane.uql.viewsheet.internal.%1VSAssemblyInfo"_s.arg(kind)}})),
      sheet(sheet),
      object(object)
{
    // This comes first, since the format of each part is added to it later.
    add(element("formatInfo", {{"class", "quorvane.uql.viewsheet.FormatInfo"}}));
    // An object of an embedded sheet has a dot in its name: "Map.Total" gives the name "Total",
    // the absolute name "Map.Total" and, below, a true embedded flag.
    addTexts({{"name", object.name.section(u'.', -1)}, {"absoluteName", object.name}});
    add(element("embedded", {{"embedded", object.name.contains(u'.')}}));
    add(textElement("visible", object.isOn("hidden") ? "hide" : "show")
            .set({{"value", !object.isOn("hidden")}}));
    set({{"zIndex",
          std::ranges::find(sheet.objects, object.name, &Object::name) - sheet.objects.begin() + 1}});
    place(object.box);
    if (object.has("script"))
        addTexts({{"script", object.get("script")}});
    if (object.isOn("locked"))
        set({{"islocked", true}});

    // A note points at its object, not the other way round, so the whole sheet is searched for
    // those that name this one.
    QStringList notes;
    for (const Object& note : sheet.objects) {
        if (note.get("on") == object.name)
            notes << note.name;
    }
    addList("annotations", "annotation", notes);
}

// Splits a position into a cell and the pixels left over: with columns 70 wide, an x of 150 is
// cell 2 with an offset of 10. A span is never less than one cell, however small the box.
void Info::place(const QRect& box)
{
    set({{"x", box.x() / kColumnWidth},
         {"y", box.y() / kRowHeight},
         {"width", std::max(1, box.width() / sheet.screen.pixels(kColumnWidth))},
         {"height", std::max(1, box.height() / sheet.screen.pixels(kRowHeight))},
         {"pixelOffX", box.x() % kColumnWidth},
         {"pixelOffY", box.y() % kRowHeight},
         {"pixelWidth", box.width()},
         {"pixelHeight", box.height()}});
    // Annotations follow the data that they belong to, so a layout doesn't contain them. Authors work on the
    // grid instead of a layout.
    if (!object.isOfANote() && !sheet.isEdited)
        set({{"layoutX", box.x()},
             {"layoutY", box.y()},
             {"layoutWidth", box.width()},
             {"layoutHeight", box.height()}});
}

// Adds the format for one part of the object. The object's own formatting is applied to the given
// look only on a designed sheet; otherwise the look goes out unchanged. It relies on formatInfo
// being the first child, so nothing may be put before that.
void Info::dress(const Look& look, const Path& path)
{
    const Look shown = sheet.isDesigned ? object.formatted(look, path) : look;
    children.front().add(element("aFormat").add(path.toXml()).add(shown.toXml(sheet.screen.scale)));
}

void Info::dressAsCard()
{
    const QString title = object.get("title", object.name);
    add(element("titleInfo")
            .setDesigned({{"titleVisible", true}})
            .addTexts({{"title", title}, {"titleValue", title}}));
    // Inside a container other than tabs, a card gets no lines around it unless the sheet is
    // designed. The container is looked up last, only when the object names one.
    const bool isFramed =
        sheet.isDesigned || !object.has("in") || sheet.object(object.get("in")).is(Kind::Tabs);
    dress(isFramed ? kCard : Look{.ground = colour::kPaper});
    dress({.isBold = true,
           .ground = colour::kPaper,
           .lines = object.is(Kind::Calendar) ? Look::None : Look::Below},
          {Path::Title});
}

// The name is kept under "source" for a designed sheet and under "from" for others.
QString Info::sourceOf() const
{
    return object.get(sheet.isDesigned ? "source" : "from");
}

void Info::bind()
{
    // Without a source there is no sourceInfo, but the tip and flyover settings are still written.
    if (const QString source = sourceOf(); !source.isEmpty())
        add(element("sourceInfo", {{"type", 7}}).addTexts({{"prefix", ""}, {"source", source}}));
    setDesigned({{"tipOption", int(object.has("tip"))}, {"flyClick", object.has("flyover")}});
    addTexts({{"tipView", object.get("tip")}, {"tipViewValue", object.get("tip")}});
    addList("flyoverViews", "flyoverView", object.all("flyover"));
    addList("flyoverViewValues", "flyoverViewValue", object.all("flyover"));
}

Element infoOf(const Sheet& sheet, const Object& object)
{
    const auto description = kDescriptions.find(object.kind);
    // Checked before the Info is built, since both its class name and its function come from the
    // entry.
    if (description == kDescriptions.end())
        throw Fault{u"%1 is never shown."_s.arg(object.name)};
    Info info(sheet, object, Word(description->second.info));
    description->second.describe(info);
    // Only the Element part is moved into the result. The references to sheet and object end here,
    // so the caller needn't keep those alive for it.
    return std::move(info);
}

Element viewsheetInfoOf(const Sheet& sheet)
{
    // An interval of 0 or less turns the updates off.
    const int interval = valueOf(sheet.settings, u"update").toInt();
    return element("viewsheetInfo", {{"class", "quorvane.uql.viewsheet.ViewsheetInfo"},
                                     {"scaleToScreen", true},
                                     {"updateFlag", interval > 0},
                                     {"touchInterval", interval},
                                     {"disableFlag", false},
                                     {"warningIfNotHitMV", false}})
        .add(element("VSCSSFormat", {{"class", "quorvane.uql.viewsheet.VSCSSFormat"},
                                     {"bgColor", colour::kGround},
                                     {"backgroundDefined", true},
                                     {"backgroundValueDefined", true},
                                     {"alpha", 100}}));
}

// Carries no more than the class and the title, in contrast to the info of an object.
Element ownInfoOf(const Sheet& sheet)
{
    return element("assemblyInfo", {{"class", "quorvane.uql.viewsheet.internal.ViewsheetVSAssemblyInfo"}})
        .addTexts({{"name", sheet.title()}});
}

}  // namespace sample
