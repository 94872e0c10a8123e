#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/object/calendar/AbstractCalendar.h"
#include "fl/gui/vs/object/calendar/MonthCalendarCell.h"
#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/container/VSTabBar.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/ws/table/CellComponent.h"
#include "fl/widget/text/UITextField2.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/sheets/inputs/Inputs.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;

namespace {

// Where an object shows a text that can't be scrolled.
struct Place
{
    QString name;
    Ref<platform::Component> whole;
    std::function<void(const Text&)> show;
    std::function<bool()> isCut;
    std::function<platform::TextFormat()> format;
};

Place cellOf(const QString& name, const Ref<fl::VSCell>& cell, const Ref<platform::Component>& whole)
{
    return {name, whole, [cell](const Text& text) { cell->setText(text); }, [cell] { return cell->isCut(); },
            [] { return platform::TextFormat{.family = u"Arial", .size = 11}; }};
}

// As tables, crosstabs, totals and texts have it.
Place formatted(const QString& name, double fontSize, double alignment, bool wraps = false)
{
    const auto format = make<fl::VSCompositeFormat>();
    fl::VSFormat& look = *format->getUserDefinedFormat();
    look.setFont(fl::ZandleFont(u"Arial", fontSize));
    look.setAlignment(alignment);
    look.setWrapping(wraps);
    look.setBorders(fl::Insets(0, 0, 0, fl::ZandleConstants::THIN_LINE));
    const auto cell = make<fl::VSCell>();
    cell->setFormat(format);
    Place place = cellOf(name, cell, cell);
    place.format = [fontSize] { return platform::TextFormat{.family = u"Arial", .size = fontSize}; };
    return place;
}

template <class Cell>
Place worksheetCell(const QString& name)
{
    const auto cell = make<Cell>();
    const auto field = [cell]() -> platform::TextField& {
        if (auto* own = dynamic_cast<platform::TextField*>(cell.get()))
            return *own;
        return dynamic_cast<platform::TextField&>(*cell->children().front());
    };
    return {name, cell, [cell](const Text& text) { cell->show({.text = text, .bordered = true}); },
            [field] { return field().isCut(); }, [field] { return field().format(); }};
}

// One object of each kind below the other, with texts that are easily mistaken.
std::vector<Element> allKinds(double width, double dp)
{
    const QString number = u"60435609765"_s;
    const QStringList labels{u"Store 20245"_s, u"2024-12-31"_s};
    const Words range{{"min", 0}, {"max", number}, {"increment", number}, {"value", number}};
    double top = 0;
    const auto below = [&](double height) {
        const platform::Rect place{10 * dp, top * dp, width * dp, height * dp};
        top += height + 6;
        return place;
    };
    const auto cells = [&](double rows) {
        const platform::Rect place = below(18 * rows);
        return platform::Rect{0, std::ceil(place.y / 18), std::ceil(place.width / 70), rows * dp};
    };
    const Element measured = value("Store 20245").set({{"mvalue", 0.5}}).addTexts({{"mlabel", 7}});
    return {infoAt("Text", "Text", below(20)).addTexts({{"text", number}}),
            listInput("CheckBox", "CheckBox", below(40), labels),
            listInput("RadioButton", "RadioButton", below(40), labels),
            listInput("ComboBox", "ComboBox", below(20), labels).addTexts({{"selectedObject", "2024-12-31"}}),
            listInput("ComboBox", "Editable", below(20), labels)
                .set({{"textEditable", true}})
                .addTexts({{"selectedObject", "2024-12-31"}}),
            infoAt("Slider", "Slider", below(50)).set(range).set({{"currentVisible", true}}),
            infoAt("Spinner", "Spinner", below(20)).set(range),
            infoAt("TextInput", "TextInput", below(20)).addTexts({{"value", number}}),
            infoAt("TextInput", "Day", below(20)).addTexts({{"value", "2024-12-31"}}).add(option("Date")),
            infoAt("Submit", "Submit", below(20)).addTexts({{"labelName", "Store 20245"}}),
            infoAt("Tab", "Tab", below(20)).addList("assemblies", "assembly", {number, u"B"_s}),
            list("2024-12-31", {measured}, cells(3)).setDesigned({{"showText", true}, {"showBar", true}}),
            tree("Store 20245", {node("Store 20245", {measured})}, cells(3)),
            slider("2024-12-31 ", 3, 0, 2, cells(3)),
            filter("CurrentSelection", "Box", cells(3))
                .set({{"showCurrent", true}})
                .addList("names", "name", labels)
                .addList("titles", "title", labels)
                .addList("values", "value", labels)};
}

void expectWholeOrCut(platform::DisplayObject& part)
{
    const auto* field = dynamic_cast<const platform::TextField*>(&part);
    const auto* cell = dynamic_cast<const fl::VSCell*>(&part);
    if (!field && !cell)
        return;
    if (!(field ? field->isCut() : cell->isCut()))
        EXPECT_LE(field ? field->textWidth() : cell->textWidth(), part.width() - 3);
    // The arrows of tabs lie over their end.
    const auto* tabs = platform::findAncestor<fl::VSTabBar>(&part);
    for (std::size_t i = 1; tabs && i < tabs->children().size(); ++i) {
        if (const platform::DisplayObject& arrow = *tabs->children()[i]; arrow.isVisible())
            EXPECT_LE(part.localToStage({part.width(), 0}).x, arrow.localToStage({}).x);
    }
}

}  // namespace

TEST(WidthsTest, NoNumberDateOrNameReadsAsAnotherOne)
{
    ScriptedSheet sheet;
    Element measured =
        list("L", {value("Name").set({{"mvalue", 0.5}}).addTexts({{"mlabel", 7}})}, {0, 0, 4, 8})
            .setDesigned({{"showText", true}, {"showBar", true}});
    measured.set({{"barSize", 10}, {"textSize", -1}}).addTexts({{"measure", "Sum"}});
    sheet.open({measured});
    const Ref<platform::Component> row = sheet.harness.find<fl::SelectionListCell>();
    const Ref<fl::VSCell> label = dynamic_cast<fl::VSCell*>(sheet.harness.find(u"Name"_s));

    const auto ground = make<platform::Component>();
    std::vector<Place> places{formatted(u"text"_s, 11, fl::ZandleConstants::H_LEFT),
                              formatted(u"number on a dense screen"_s, 33, fl::ZandleConstants::H_RIGHT),
                              formatted(u"wrapped"_s, 11, fl::ZandleConstants::H_LEFT, true),
                              worksheetCell<fl::LightDataCellComponent>(u"rows behind an object"_s),
                              worksheetCell<fl::DataCellComponent>(u"embedded table"_s)};
    for (const Place& place : places)
        ground->addChild(place.whole);
    sheet.harness.show(ground);
    places.push_back(cellOf(u"list with a measure"_s, label, row));

    for (const Place& place : places) {
        const double height = place.format().size > 20 ? 44 : 18;
        const auto show = [&](const Text& text) {
            place.show(text);
            sheet.harness.settle();
        };
        for (const Text& text : {Text(u"272586820052"), Text(u"60435609765.5"), Text(u"1,234,567.89"),
                                 Text(u"2024-12-31"), Text(u"Dec 31, 2024"), Text(u"Store 20245")}) {
            for (double width = 20; width <= 300; width += 10) {
                SCOPED_TRACE(u"%1: %2 in %3"_s.arg(place.name, text.string()).arg(width).toStdString());
                place.whole->setActualSize(width, height);
                show(text);
                if (!place.isCut()) {
                    EXPECT_LT(platform::measureText(text, place.format()).width, width);
                    break;
                }
                EXPECT_LT(width, 300);
                // It looks as a beginning of the text would that ends in dots.
                const QImage seen = sheet.harness.picture(*place.whole);
                bool endsInDots = false;
                for (int kept = int(text.length()) - 1; kept >= 0 && !endsInDots; --kept) {
                    show(Text(text.view().left(kept)) + u"...");
                    endsInDots = (kept == 0 || !place.isCut()) && sheet.harness.picture(*place.whole) == seen;
                }
                EXPECT_TRUE(endsInDots);
            }
        }
    }
}

// The other objects show their texts in the same cells and fields. What matters is that each has its room, and
// that nothing lies over its end.
TEST(WidthsTest, EveryKindOfObjectShowsATextWholeOrCutsIt)
{
    for (const double dp : {1, 3}) {
        ScriptedSheet sheet(400 * dp, 900 * dp, int(160 * dp));
        sheet.gridKeys = {{u"_rscaleFont_"_s, QString::number(dp)}};
        sheet.open();
        for (double width = 20; width <= 300; width += 20) {
            std::vector<Element> kinds = allKinds(width, dp);
            for (Element& kind : kinds)
                sheet.run({add(withLook(kind, {}, {sample::Path::Whole}, dp))});
            sheet.harness.save(u"widths-%1-%2"_s.arg(dp).arg(width));
            sheet.harness.findWhere([&](platform::DisplayObject& part) {
                if (part.isShown() && part.width() > 3 && part.shownText().isFilled()) {
                    SCOPED_TRACE(part.shownText().utf8() + " in " + std::to_string(width));
                    expectWholeOrCut(part);
                }
                return false;
            });
            for (const Element& kind : kinds)
                sheet.run({script::remove(kind.child(u"name").text)});
        }
    }
}

TEST(WidthsTest, TheDaysOfANarrowCalendarAreWhole)
{
    for (const bool isYear : {false, true}) {
        ScriptedSheet sheet;
        sheet.open({calendar("Date", {}, {0, 0, 4, 10}).setDesigned({{"month", isYear}})});
        auto& page = *sheet.harness.find<fl::AbstractCalendar>();
        for (double width = 60; width <= 300; width += 20) {
            page.setActualSize(width, 160);
            page.paintCalendar();
            sheet.harness.settle();
            sheet.harness.save(u"calendar-%1-%2"_s.arg(isYear).arg(width));
            for (const Ref<platform::DisplayObject>& child : page.children()) {
                const auto* day = dynamic_cast<fl::MonthCalendarCell*>(child.get());
                EXPECT_FALSE(day && day->text().view().front().isDigit() && day->text().length() < 3 &&
                             day->isCut())
                    << day->text().utf8() << " in " << width;
            }
        }
    }
}

}  // namespace mobile
