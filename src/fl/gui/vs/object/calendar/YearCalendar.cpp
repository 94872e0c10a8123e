/*
 * Builds and lays out a page of twelve month tiles under a row with the year and two paging
 * buttons. The tiles and buttons are made once, in constructed(), and their order matters, since
 * later code finds them by index. paintPage() then reads the year from the selection's period,
 * sizes the top row from the height of the title's text, and divides what is left among the tiles.
 * Months count from 0 in periods and cell indexes, and from 1 in the numbers shown.
 */
#include "fl/gui/vs/object/calendar/YearCalendar.h"

#include "fl/data/TableDataPath.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/object/calendar/MonthCalendarCell.h"

namespace fl {

namespace {

constexpr double kLeastTitleHeight = 20;
// In a tile of the plain height, the number of the month is this many times as large as its font.
constexpr double kNumberScale = 4.5;
constexpr double kPlainTileHeight = 160;

}  // namespace

YearCalendar::YearCalendar() : AbstractCalendar(CalendarSelection::Unit::month) {}

void YearCalendar::constructed()
{
    AbstractCalendar::constructed();
    for (int month = 0; month < 12; ++month) {
        addCell(make<MonthTile>());
        cells_.back()->setText(textOf(month + 1));
    }
    addTitle();
    // Buttons page by months, so a year is 12. The one that goes back is added first, because
    // layOutTopRow places button 0 on the left.
    addButton(-12, u"rightIcon", u"Last Year", u"Previous Year");
    addButton(12, u"leftIcon", u"Next Year", u"Next Year");
}

int YearCalendar::itemsPathType() const
{
    return TableDataPath::YEAR_CALENDAR;
}

void YearCalendar::paintPage()
{
    const int year = selection_.period().year;
    // Set before the title's height is read, as the top row depends on it.
    title_->setText(textOf(year));
    const double titleHeight = std::max(kLeastTitleHeight * scale(), std::ceil(title_->textHeight()));
    layOutTopRow(titleHeight);

    const double border = BORDER_GAP * scale();
    const double gap = INNER_GAP * scale();
    // Four tiles share the width left by two borders and three gaps: at scale 1, a width of 201
    // leaves 180, or 45 for each tile. The lower bound of 0 guards against negative sizes in a
    // very small object.
    const double tileWidth = std::max((width() - 2 * border - 3 * gap) / 4, 0.0);
    const double tileHeight = std::max((height() - titleHeight - 5 * gap) / 3, 0.0);
    // Tiles grow with the font scale of the sheet, so the number isn't scaled again.
    const std::optional<ZandleFont> font = formats_.items->getOriginalFont();
    const double fontSize = font ? font->getSize() : 18;
    // The shorter side of the tile counts. With a font of 18 and a side of 80 the number is 18 *
    // 4.5 * 80 / 160 = 40.5, and it doesn't go below the scaled font size.
    platform::TextFormat look{
        .size = std::max(fontSize * scale(),
                         fontSize * kNumberScale * std::min(tileHeight, tileWidth) / kPlainTileHeight),
        .bold = true,
        .align = platform::TextAlign::center};
    // Fitting the two-digit 12 once gives all the tiles the same size.
    look.size = cells_.front()->sizeFor(u"12", tileWidth, *formats_.items, look);
    for (int month = 0; month < 12; ++month) {
        MonthCalendarCell& tile = *cells_[std::size_t(month)];
        const CalendarPeriod period{year, month};
        // Both ends of the range are included. Without a range every month is enabled.
        tile.setEnabled(!range_ || (period >= range_->min.period && period <= range_->max.period));
        look.colour = tile.isEnabled() ? kNaN : styleNumber(u"otherColor");
        tile.setVSFormat(*formats_.items, look);
        tile.setStyle(u"lineWidth", platform::nearest(scale()));
        // Month 5, which shows as 6, lands in column 1 of row 1.
        tile.move(border + month % 4 * (tileWidth + gap), titleHeight + gap + month / 4 * (tileHeight + gap));
        tile.setActualSize(tileWidth, tileHeight);
    }
}

void YearCalendar::layOutTopRow(double titleHeight)
{
    // The button that switches the object's view stands between the two calendars.
    const double left = side() == Side::right ? 13 * scale() : 0;
    // Thirteen units stay free on the side facing the other calendar. The title gets what remains
    // between the two square buttons.
    const double right = side() == Side::left ? width() - 13 * scale() : width();
    const double size = titleHeight - 1;
    title_->move(left + size, 0);
    title_->setActualSize(std::max(right - left - 2 * size, 0.0), titleHeight);
    placeButton(0, left, size, {side() == Side::right ? 0.0 : 15.0, 15, 25, 5});
    placeButton(1, right - size, size, {25, 15, side() == Side::left ? 0.0 : 15.0, 5});
}

}  // namespace fl
