/*
 * Builds the nested elements that stand for selection lists, trees, sliders and calendars in a
 * scripted sheet, and reads back what such filters show or send as short strings to compare.
 * Entries come from value() and are wrapped by selectionList(); filter() supplies the frame that
 * list(), tree(), slider() and calendar() extend. The readers walk either the elements of an event
 * or the tree of display objects, so one choice can be checked both as sent and as shown.
 */
#include "tests/sheets/filters/Filters.h"

#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "sample/kit/wire/Coding.h"

using namespace Qt::StringLiterals;

namespace mobile::script {

namespace {

// The recursion ends at a value whose nested list has no entries; its label then gets no brackets.
QString labelsIn(const Element& list)
{
    QStringList labels;
    for (const Element& one : list.child(u"selectionValues").children) {
        const QString below = labelsIn(one.child(u"SelectionList"));
        labels << sample::unescaped(one.child(u"label2").text) +
                      (below.isEmpty() ? QString() : u'(' + below + u')');
    }
    return labels.join(u' ');
}

void addRows(const platform::Component& part, QStringList& rows)
{
    const auto* cell = dynamic_cast<const fl::SelectionListCell*>(&part);
    // A cell that isn't shown adds no row, but its children are still visited below. The "+"
    // follows the icon that is drawn, not the state of the value behind it.
    if (cell && cell->isShown())
        rows << cell->getText().string() + (cell->getIconStyle() == Name(u"selectIcon") ? u"+"_s : QString());
    // Children that aren't components are skipped together with all that is under them.
    for (const Ref<platform::DisplayObject>& child : part.children()) {
        if (const platform::Component* component = platform::componentOf(child.get()))
            addRows(*component, rows);
    }
}

}  // namespace

Element value(const Word& label, int state, int level)
{
    return element("VSValue",
                   {{"class", "quorvane.uql.viewsheet.SelectionValue"}, {"state", state}, {"level", level}})
        .addTexts({{"label2", label}, {"value2", label}});
}

// The nested list is added even when it is empty, which is what sets a node without children apart
// from a plain value.
Element node(const Word& label, const std::vector<Element>& children, int state, int level)
{
    return value(label, state, level)
        .set({{"class", "quorvane.uql.viewsheet.CompositeSelectionValue"}})
        .add(selectionList(children));
}

std::vector<Element> values(const QString& words)
{
    std::vector<Element> made;
    for (const QString& word : words.split(u' ', Qt::SkipEmptyParts)) {
        // The last character decides: "B+" gives label "B" with state 1, "C-" gives "C" with state
        // 4, and "A" stays whole with state 0. A label that itself ends in one of these signs
        // can't be written this way.
        const int state = word.endsWith(u'+') ? 1 : word.endsWith(u'-') ? 4 : 0;
        made.push_back(value(state ? word.chopped(1) : word, state));
    }
    return made;
}

std::vector<Element> values(int count, int first)
{
    std::vector<Element> made;
    // values(3, 2) gives v2, v3 and v4.
    for (int i = first; i < first + count; ++i)
        made.push_back(value(u"v%1"_s.arg(i)));
    return made;
}

Element selectionList(const std::vector<Element>& values, int omitted)
{
    return element("SelectionList", {{"class", "quorvane.uql.viewsheet.SelectionList"}})
        .add({u"selectionValues"_s, {}, values})
        .addTexts({{"omitted", omitted}});
}

// A test that wants a choice to wait sets submitOnChange to false on the result.
Element filter(const Word& kind, const Word& name, const platform::Rect& cells)
{
    return info(kind, name, cells)
        .setDesigned({{"submitOnChange", true}})
        .add(element("titleInfo", {{"class", "quorvane.uql.viewsheet.internal.TitleInfo"}})
                 .addTexts({{"title", name}, {"titleValue", name}}));
}

Element list(const Word& name, const std::vector<Element>& values, const platform::Rect& cells, int omitted)
{
    return filter("SelectionList", name, cells)
        .set({{"ncolumn", 1}, {"listHeight", 4}})
        .add(selectionList(values, omitted));
}

Element tree(const Word& name, const std::vector<Element>& values, const platform::Rect& cells)
{
    // The values hang under a root node with an empty label, not directly under the info.
    return filter("SelectionTree", name, cells).set({{"mode", 1}}).add(node("", values));
}

Element slider(const Word& name, int count, int position, int length, const platform::Rect& cells)
{
    std::vector<Element> ticks;
    // Both ends of the run count, so length 2 at position 3 selects three ticks: 2004, 2005 and
    // 2006. Without the check for a negative position, -1 with length 2 would still select the
    // first two.
    for (int i = 0; i < count; ++i)
        ticks.push_back(value(2001 + i, position >= 0 && i >= position && i <= position + length));
    return filter("TimeSlider", name, cells)
        .setDesigned({{"upperInclusive", true},
                      {"currentVisible", true},
                      {"minVisible", true},
                      {"maxVisible", true},
                      {"tickVisible", true}})
        .add(element("timeInfo")
                 .setDesigned({{"length", length}, {"rangeType", 3}, {"rangeSize", 1}, {"maxSize", 0}}))
        .add(selectionList(ticks));
}

Element calendar(const Word& name, const QStringList& dates, const platform::Rect& cells)
{
    return filter("Calendar", name, cells)
        .setDesigned({{"type", 1}, {"mode", 1}, {"daySelection", true}})
        .set({{"currdate1", "2024-2"}, {"currdate2", "2024-3"}})
        .addList("dates", "date", dates);
}

QString selectedIn(const Sent& event)
{
    return labelsIn(event.object("sList"));
}

QString rowsOf(const fl::VSObject& list)
{
    QStringList rows;
    addRows(list, rows);
    return rows.join(u' ');
}

QString actionsOf(const fl::EVPane& pane)
{
    QStringList labels;
    for (const Ref<fl::AnalyzerAction>& action :
         pane.getMiniToolbar()->getActions().value_or(fl::Actions())) {
        // A missing icon fails the test that called, but the label is collected all the same.
        EXPECT_TRUE(action->getIconResource()) << action->getLabel().utf8();
        labels << action->getLabel().string();
    }
    return labels.join(u", ");
}

platform::DisplayObject& partOf(platform::Harness& harness, const platform::DisplayObject& view,
                                const QString& text)
{
    // The text must match in full, and a disabled component is passed over even if it shows it.
    platform::DisplayObject* part = harness.findWhere([&](platform::DisplayObject& object) {
        const platform::Component* component = platform::componentOf(&object);
        return object.isInside(&view) && component && component->isEnabled() && object.shownText() == text;
    });
    if (!part)
        throw std::runtime_error("nothing shows " + text.toStdString() + "\n" + harness.dump().toStdString());
    return *part;
}

void addChangedForm(ScriptedSheet& sheet)
{
    sheet.sheetKeys.emplace_back(u"formTable"_s, u"true"_s);
    sheet.answer(u"CheckFormDataEvent"_s,
                 {sample::sheetCommand("CheckFormData", {{"changed", "dataChanged"}})});
}

}  // namespace mobile::script
