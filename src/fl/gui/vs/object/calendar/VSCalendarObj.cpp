/*
 * Builds and lays out a date filter from a title, one or two calendars and a button between them.
 * processInfoChanged() sets up the title and calls paintCalendar(), which picks the calendars,
 * places them, hands out the dates and ends in paintDropDown(). That last step decides what is
 * visible, and it also runs alone when the drop-down opens or closes. Calendars are kept in made_
 * for reuse, while calendars_ lists those in use. dropVisible_ stays true for an object that isn't
 * a drop-down, so both kinds share the same painting code.
 */
#include "fl/gui/vs/object/calendar/VSCalendarObj.h"

#include "fl/ContextManager.h"
#include "fl/data/AbstractDataRef.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/selection/CalendarVSAssemblyInfo.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/action/selection/CalendarActions.h"
#include "fl/gui/vs/action/selection/SelectionActions.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/calendar/MonthCalendar.h"
#include "fl/gui/vs/object/calendar/YearCalendar.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/util/XSchema.h"
#include "fl/widget/image/Image2.h"
#include "platform/control/DragManager.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::rgb24;

namespace {

constexpr double kLeastTitleHeight = 18;
// The size of one calendar that drops down, before the sheet's font scale.
constexpr Dimension kDropDownSize{210, 144};
constexpr Dimension kPeriodImageSize{25, 9};

void drawPanel(platform::Surface& surface, const Rect& box, double line, double fill, double alpha)
{
    surface.lineStyle({.colour = rgb24(line), .snapped = true});
    surface.fill(rgb24(fill), alpha);
    surface.rect(box.x, box.y, box.width, box.height);
    surface.endFill();
    // Resets the line so that later shapes on this surface don't inherit the border.
    surface.noLine();
}

}  // namespace

VSCalendarObj::VSCalendarObj() : titleCell_(make<VSTitleCell>())
{
    setCanFocus(true);
}

void VSCalendarObj::createChildren()
{
    VSFloatableObj::createChildren();
    addChild(titleCell_);
    titleCell_->listen(on::tap, Handler(this, &VSCalendarObj::titleTapped));
    titleDesign_ = make<TitleDesign>(*this, *titleCell_, u"title_ ");
    // Moving through the calendars by key is limited to the runtime; the other key and focus
    // handlers are always attached.
    if (VSUtil::isRuntime(getAssemblyInfo().get(), getVSContext()))
        listen(on::keyDown, Handler(this, &VSCalendarObj::navigationKeyDown));
    listen(on::keyUp, Handler(this, &VSCalendarObj::keyReleased));
    listen(on::focusIn, Handler(this, &VSCalendarObj::focusGained));
    listen(on::focusOut, Handler(this, &VSCalendarObj::focusLeft));
}

void VSCalendarObj::clear()
{
    // Comes first, so that focusLeft() can't run while the calendars are being removed.
    unlisten(on::focusOut, Handler(this, &VSCalendarObj::focusLeft));
    calendars_.clear();
    for (Ref<AbstractCalendar>& calendar : made_) {
        // Slots are null for calendars that were never needed. The slot is emptied as the child is
        // removed, so getCalendar() creates a new one next time.
        if (calendar)
            removeChild(std::exchange(calendar, {}).get());
    }
    titleCell_->clear();
    VSFloatableObj::clear();
}

// Requires an info of this type. isDropDown() and isDoubleCalendar() check for one and answer
// false without it, so they can be called earlier.
CalendarVSAssemblyInfo& VSCalendarObj::getInfo() const
{
    return *Ref(infoAs<CalendarVSAssemblyInfo>());
}

Ref<VSCompositeFormat> VSCalendarObj::formatOf(int type) const
{
    return getInfo().getFormatInfo()->getFormat(*make<TableDataPath>(-1, type), false);
}

bool VSCalendarObj::isDropDown() const
{
    const auto* info = infoAs<CalendarVSAssemblyInfo>();
    return info && info->getShowType() == CalendarVSAssemblyInfo::DROPDOWN_SHOW_TYPE;
}

bool VSCalendarObj::isDoubleCalendar() const
{
    const auto* info = infoAs<CalendarVSAssemblyInfo>();
    return info && info->getViewMode() == CalendarVSAssemblyInfo::DOUBLE_CALENDAR_MODE;
}

bool VSCalendarObj::isRangeMode() const
{
    // The order matters: without an info the first test is false and getInfo() isn't reached.
    return isDoubleCalendar() && !getInfo().isPeriod();
}

bool VSCalendarObj::isCubeDate() const
{
    const Ref<DataRef>& column = getInfo().getDataRef();
    return column && (column->getRefType() & AbstractDataRef::CUBE) &&
           XSchema::isDateType(column->getDataType());
}

AbstractCalendar* VSCalendarObj::getAnotherCalendar(const AbstractCalendar& calendar) const
{
    return calendars_.size() == 2 ? calendars_[calendars_[0] == &calendar ? 1 : 0].get() : nullptr;
}

// ---- A new info.

void VSCalendarObj::setAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    // Held by a reference of its own, because the base class replaces the info and the old pages
    // are still needed below.
    const auto before = Ref(infoAs<CalendarVSAssemblyInfo>());
    VSFloatableObj::setAssemblyInfo(info);
    auto* next = as<CalendarVSAssemblyInfo>(info);
    if (!next || next == before.get())
        return;
    // A new info from outside counts as both sent and confirmed, so later changes are compared
    // with its dates.
    applied_ = confirmed_ = {next->getDates(), next->isPeriod()};
    // The user may have turned the pages since the server said the same.
    const Pages pages{next->getCurrentDate1(), next->getCurrentDate2()};
    // The exchange stands first so that the new pages are recorded even if the other tests fail.
    // If the server names March twice and the user has turned to May in between, May stays; if it
    // names another month, that one wins.
    if (std::exchange(confirmedPages_, pages) == pages && before &&
        before->isYearView() == next->isYearView())
        showPagesOf(*before);
}

void VSCalendarObj::showPagesOf(const CalendarVSAssemblyInfo& other)
{
    getInfo().setCurrentDate1(other.getCurrentDate1());
    getInfo().setCurrentDate2(other.getCurrentDate2());
}

// The info holds the dates that were selected but not applied.
Ref<Object> VSCalendarObj::unapplied() const
{
    return changed_ && differsFromApplied() ? cloneOf(getAssemblyInfo()) : nullptr;
}

void VSCalendarObj::restoreUnapplied(const Ref<Object>& unapplied)
{
    const auto* before = as<CalendarVSAssemblyInfo>(unapplied);
    CalendarVSAssemblyInfo& info = getInfo();
    // A copy has only the author's values.
    if (!before || before->isYearViewValue() != info.isYearView())
        return;
    info.setDates(before->getDates());
    showPagesOf(*before);
    // Marks the restored dates as not applied, so that unapplied() can hand them on again at the
    // next replacement.
    changed_ = true;
}

void VSCalendarObj::processInfoChanged()
{
    const CalendarVSAssemblyInfo& info = getInfo();
    // A drop-down keeps its open or closed state when its info changes, and starts closed when the
    // show type has changed. lastShowType_ begins as NaN, which differs from every number, so the
    // first info always counts as a change.
    if (!isDropDown() || info.getShowType() != lastShowType_)
        dropVisible_ = !isDropDown();
    lastShowType_ = info.getShowType();
    // The base class places the view, which depends on the height of the title.
    titleCell_->setFormat(formatOf(TableDataPath::TITLE));
    titleCell_->setText(info.getTitle().orElse(u""));
    VSFloatableObj::processInfoChanged();

    // Taken before paintCalendar() rebuilds the list. If the number of calendars differs
    // afterwards, the grid has to measure again.
    const std::size_t count = calendars_.size();
    paintCalendar();
    if (!titleCell_->isSelected() && !isPaintFormat())
        offerCalendarsProvider();
    titleDesign_->renew();
    if (count != calendars_.size() && getVSContext()->getGrid())
        getVSContext()->getGrid()->requestMeasure();
}

// ---- The calendars.

AbstractCalendar& VSCalendarObj::getCalendar(std::size_t index)
{
    // The first two slots hold month calendars and the last two year calendars: index 1 is slot 1
    // in a month view and slot 3 in a year view.
    Ref<AbstractCalendar>& calendar = made_[index + (getInfo().isYearView() ? 2 : 0)];
    if (!calendar) {
        calendar =
            getInfo().isYearView() ? Ref<AbstractCalendar>(make<YearCalendar>()) : make<MonthCalendar>();
        // Calendars lie below the title, and below the veil and the marks of the base class.
        addChild(calendar, childIndex(titleCell_.get()));
    }
    return *calendar;
}

void VSCalendarObj::paintCalendar()
{
    using Side = AbstractCalendar::Side;
    using Unit = CalendarSelection::Unit;
    const CalendarVSAssemblyInfo& info = getInfo();
    const std::size_t count = isDoubleCalendar() ? 2 : 1;
    const double scale = getVSContext()->getRScaleFont();
    // A drop-down has a fixed size per calendar, times the font scale. Otherwise the calendars
    // share the content below the title: a width of 400 gives two calendars 200 each.
    const Dimension size =
        isDropDown() ? Dimension(kDropDownSize.width * scale, kDropDownSize.height * scale)
                     : Dimension(getContentWidth() / double(count), getContentHeight() - getTitleHeight());
    const AbstractCalendar::Formats formats{
        getFormat(), formatOf(TableDataPath::CALENDAR_TITLE),
        formatOf(info.isYearView() ? TableDataPath::YEAR_CALENDAR : TableDataPath::MONTH_CALENDAR)};

    // Hides the previous calendars first, since a change of view or count may leave some of them
    // out of the new list.
    for (const Ref<AbstractCalendar>& calendar : std::exchange(calendars_, {}))
        calendar->setVisible(false);
    for (std::size_t i = 0; i < count; ++i) {
        AbstractCalendar& calendar = *calendars_.emplace_back(&getCalendar(i));
        calendar.setSide(count == 1 ? Side::single : i == 0 ? Side::left : Side::right);
        calendar.setFormats(formats);
        calendar.setSingleSelection(info.isSingleSelection());
        calendar.setRange(info.getRange() ? CalendarRange::parse(info.getRange()->min, info.getRange()->max)
                                          : std::nullopt);
        calendar.selection().setUnit(info.isYearView()       ? Unit::month
                                     : info.isDaySelection() ? Unit::day
                                                             : Unit::week);
        calendar.move(getContentX() + double(i) * size.width, getContentY() + getTitleHeight());
        // The content can be lower than the title, which would give a negative height; such sizes
        // become 0, and paintDropDown() hides an empty calendar.
        calendar.setActualSize(size.width > 0 ? size.width : 0, size.height > 0 ? size.height : 0);
    }
    distributeDates();
    // Has to follow the loop, because it reads the bounds of the calendars to show them and to
    // place the button between them.
    paintDropDown();
}

void VSCalendarObj::paintPeriodImage()
{
    // The button is created when it is first needed and merely hidden afterwards.
    const bool shows = calendars_.size() == 2 && dropVisible_;
    if (shows && !periodImage_) {
        periodImage_ = make<Image2>();
        periodImage_->setSmooth(true);
        periodImage_->listen(on::press, Handler(this, &VSCalendarObj::switchPeriod));
        // Goes directly above the title, and so above the calendars, which lie below the title.
        addChild(periodImage_, childIndex(titleCell_.get()) + 1);
    }
    if (periodImage_)
        periodImage_->setVisible(shows);
    if (!shows)
        return;
    const bool compares = getInfo().isPeriod();
    periodImage_->setSource(style(compares ? Name(u"periodIcon") : Name(u"noneperiodIcon")));
    periodImage_->setToolTip(
        ContextManager::getString(compares ? Text(u"Date Comparison") : Text(u"Date Range")));
    // A shadow without distance surrounds the image as a glow and marks the keyboard focus.
    periodImage_->setFilters(keys_ == Keys::periodImage
                                 ? std::vector<platform::Filter>{platform::DropShadow{.distance = 0}}
                                 : std::vector<platform::Filter>());
    const double scale = markScaleOf(*this);
    periodImage_->setActualSize(kPeriodImageSize.width * scale, kPeriodImageSize.height * scale);
    periodImage_->setHitMargin(6 * scale, 0, 6 * scale, 0);
    // Centres the button on the edge between the calendars, at the height of their headings. With
    // the second calendar at 210 and a width of 25, x is 197.
    periodImage_->move(
        std::trunc(calendars_[1]->x() - periodImage_->width() / 2),
        calendars_[1]->y() + std::trunc((calendars_[1]->headingHeight() - periodImage_->height()) / 2));
}

// ---- The title and the drop-down.

Text VSCalendarObj::getTitleText() const
{
    return getInfo().getTitleValue();
}

bool VSCalendarObj::isTitleShown() const
{
    // Where EDIT isn't permitted, a drop-down shows its title even if the info hides it, as
    // nothing else would be left to open it.
    return (isDropDown() && !isPermitted(EDIT)) || getInfo().isTitleVisible();
}

double VSCalendarObj::getRealTitleHeight() const
{
    // The title of a drop-down fills the whole object. Otherwise the text decides, with a lower
    // limit: at scale 1, a text height of 20.3 gives 21 and one of 12 gives 18.
    return isDropDown()
               ? getPixelSize().height
               : std::max(kLeastTitleHeight * markScaleOf(*this), std::ceil(titleCell_->textHeight()));
}

double VSCalendarObj::getTitleHeight() const
{
    // With EDIT permitted, a hidden title still keeps its space.
    return isTitleShown() || isPermitted(EDIT) ? getRealTitleHeight() : 0;
}

void VSCalendarObj::setDropDownVisible(bool visible)
{
    if (dropVisible_ == visible || !isDropDown() || calendars_.empty())
        return;
    dropVisible_ = visible;
    paintDropDown();
}

void VSCalendarObj::paintDropDown()
{
    // While open, the object is raised to the front, together with a callback that closes it; in
    // any other state its usual place is restored.
    if (isDropDown() && dropVisible_)
        front_.raise(*this, {this, [this] { setDropDownVisible(false); }});
    else
        front_.restore(*this);
    for (const Ref<AbstractCalendar>& calendar : calendars_)
        calendar->setVisible(dropVisible_ && !calendar->bounds().isEmpty());
    paintPeriodImage();
    paintObject();

    // The borders of the title lie on top of those of the object.
    const auto bordersOf = [](const Ref<VSCompositeFormat>& format) {
        return format ? format->getBorders().value_or(Insets()) : Insets();
    };
    const Insets own = bordersOf(titleCell_->getFormat());
    // The title grows over the object's border by at most one pixel, and not past the object's
    // edge when the content starts at 0.
    const double left = own.left ? std::min(getContentX(), 1.0) : 0;
    const double top = own.top ? std::min(getContentY(), 1.0) : 0;
    const double right = own.right && bordersOf(getFormat()).right ? 1 : 0;
    // A closed drop-down ends with its title, which gives up one pixel so that the object's lower
    // border stays visible.
    const double bottom = isDropDown() && !dropVisible_ && bordersOf(getFormat()).bottom ? 1 : 0;
    titleCell_->move(getContentX() - left, getContentY() - top);
    titleCell_->setActualSize(getContentWidth() + left + right, getTitleHeight() + top - bottom);
    showTitle(*this, *titleCell_, isTitleShown());
    if (isDropDown())
        titleCell_->showDropDownAction(checkActionVisible({make<DropDownAction>(this, !dropVisible_)}));
    else
        titleCell_->setActions({});
    repaintTitleValues();
    refreshMobileActions();
}

void VSCalendarObj::titleTapped()
{
    // A tap while the title is being edited belongs to the editor and must not toggle the
    // calendars.
    if (isDropDown() && !titleCell_->isEditing())
        make<DropDownAction>(this, !dropVisible_)->run();
}

bool VSCalendarObj::isPointerOver() const
{
    // The calendars are asked as well, since those of a drop-down lie below the object's own area.
    return mouseIn() ||
           std::ranges::any_of(calendars_, [](const auto& calendar) { return calendar->mouseIn(); });
}

void VSCalendarObj::drawBackground(double colour)
{
    VSFloatableObj::drawBackground(colour);
    const Ref<VSCompositeFormat> format = getFormat() ? getFormat() : make<VSCompositeFormat>();
    const bool hasColour = !std::isnan(format->getBackground());
    if (!isDropDown()) {
        // The default panel is for a format with neither a colour nor borders; setting either one
        // replaces it.
        if (!hasColour && format->getBorders().value_or(Insets()) == Insets())
            drawPanel(surface(), {0, 0, width() - 1, height() - 1}, styleNumber(u"lineColor"),
                      styleNumber(u"calendarBackground"), 1);
    } else if (dropVisible_ && !calendars_.empty()) {
        // One panel lies behind all open calendars, which have equal sizes and touch each other.
        // It starts one pixel outside them: two calendars of 210 at x = 0 give a panel from -1
        // with a width of 421.
        const Rect first = calendars_.front()->bounds();
        drawPanel(surface(),
                  {first.x - 1, first.y - 1, first.width * double(calendars_.size()) + 1, first.height + 1},
                  VSAssemblyInfo::DEFAULT_BORDER_COLOR, hasColour ? format->getBackground() : 0xFFFFFF,
                  std::isnan(format->getAlpha()) ? 1 : format->getAlpha() / 100);
    }
}

void VSCalendarObj::thisRollOver(platform::PointerEvent& event)
{
    if (platform::DragManager::isDragging())
        return;
    VSFloatableObj::thisRollOver(event);
    titleCell_->setToolbarVisible(true);
}

// ---- Its place.

double VSCalendarObj::getZIndex() const
{
    return front_.isRaised() ? kPopupZIndex : VSFloatableObj::getZIndex();
}

// Moves the object down by the height that a hidden title doesn't take up: with a real height of
// 20 and a title height of 0, y grows by 20.
Position VSCalendarObj::getPixelPosition() const
{
    Position place = VSFloatableObj::getPixelPosition();
    if (!infoAs<CalendarVSAssemblyInfo>() || !isInContext())
        return place;
    // The calendars don't move when the title grows.
    place.y += getRealTitleHeight() - getTitleHeight();
    if (amendedX_ && getPixelSize().width == amendedWidth_)
        place.x = *amendedX_;
    return place;
}

Dimension VSCalendarObj::getDisplaySize() const
{
    // The calendars of a drop-down count even while it is closed: a height of 20 with calendars of
    // 144 gives 164.
    if (!isDropDown() || calendars_.empty())
        return VSFloatableObj::getDisplaySize();
    return {std::max(width(), calendars_.back()->bounds().right()), height() + calendars_.back()->height()};
}

// ---- Actions.

Actions VSCalendarObj::getActions()
{
    Actions actions;
    if (!getAssemblyInfo() || !isInteractiveEnabled(true, false))
        return actions;
    // A closed drop-down offers just the action that clears it, as the others concern calendars
    // that can be seen.
    if (dropVisible_) {
        actions.push_back(make<YearMonthCalendarAction>(this));
        actions.push_back(make<DoubleCalendarAction>(this));
    }
    actions.push_back(make<ClearCalendarAction>(this));
    if (dropVisible_ && isDoubleCalendar() && !isCubeDate())
        actions.push_back(make<ComparisonCalendarAction>(this));
    // A single calendar that submits each change needs no button to apply it. Two calendars do,
    // because their selection isn't sent without being forced.
    if (dropVisible_ && (isDoubleCalendar() || !getInfo().isSubmitOnChange()))
        actions.push_back(make<ApplyVSAssemblyInfoAction>(this));
    return actions;
}

Actions VSCalendarObj::getMobileActions()
{
    Actions actions = VSFloatableObj::getMobileActions();
    const bool selectsSeveral = getAssemblyInfo() && !getInfo().isSingleSelection();
    if (const Ref<AnalyzerAction> action = selectsSeveral ? createMultiSelectAction(multiselect_) : nullptr)
        actions.push_back(action);
    return actions;
}

}  // namespace fl
