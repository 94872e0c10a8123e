#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/object/calendar/AbstractCalendar.h"
#include "fl/gui/vs/object/calendar/MonthCalendarCell.h"
#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/ws/table/CellComponent.h"
#include "fl/widget/text/UITextField2.h"
#include "tests/sheets/filters/Filters.h"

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
