#pragma once

#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSFloatableObj.h"
#include "fl/gui/vs/object/calendar/CalendarDates.h"
#include "fl/gui/vs/object/selection/FilterTools.h"

#include <array>

namespace fl {

class AbstractCalendar;
class CalendarVSAssemblyInfo;
class Image2;

// Filters the sheet by dates. It has a title above one calendar, or above two that select a range or compare
// two periods. As a drop-down, it only consists of the title, and the calendars open below it.
class VSCalendarObj : public VSFloatableObj, public virtual VSCalendar
{
    CLASS_NAME(VSCalendarObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSCalendarObj")

public:
    VSCalendarObj();

    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void takeBack() override;
    Ref<Object> unapplied() const override;
    void restoreUnapplied(const Ref<Object>& unapplied) override;
    void clear() override;
    Position getPixelPosition() const override;
    double getZIndex() const override;
    Dimension getDisplaySize() const override;

    // The title, as the author has written it.
    Text getTitleText() const override;
    bool isDropDown() const;
    bool isDropDownVisible() const override { return dropVisible_; }
    void setDropDownVisible(bool visible) override;
    bool isDoubleCalendar() const override;
    bool isRangeMode() const override;
    // Whether each tap extends the selection.
    bool isMultiSelect() const { return multiselect_; }
    void changeMultiSelect() override { multiselect_ = !multiselect_; }
    // The other one of two calendars; null when there is only one.
    AbstractCalendar* getAnotherCalendar(const AbstractCalendar& calendar) const;

    // ---- The selection: VSCalendarObjState.cpp.

    // Called when the user has changed the selection of a calendar.
    void calendarChanged(AbstractCalendar& calendar, bool ctrl);
    // Called when the user has turned a page without selecting anything.
    void pageTurned(const AbstractCalendar& calendar);
    // Marks the selection on both calendars, including the range between them.
    void markSelections();
    bool update() override;
    // Sends the selection. Unless it is forced, this only happens for a single calendar that submits each
    // change.
    void applyCalendar(bool force = true);
    void clearCalendar() override;
    void switchYearMonth() override;
    void switchDouble() override;
    void switchPeriod() override;

    // ---- In a designer: VSCalendarObjDesign.cpp.

    // Called when the user has tapped a part with this type of `TableDataPath`.
    void fixFormatProvider(int type, bool offers);
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    bool isPartSelected() const override;
    void clearSelectedCells() override;
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    void drop(const Ref<Transferable>& payload, bool replace = false) override;
    std::vector<platform::Component*> getMoveObject() override;

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void drawBackground(double colour = kNaN) override;
    void thisRollOver(platform::PointerEvent& event) override;
    Actions getActions() override;
    Actions getMobileActions() override;
    void provideAccessibility() override;
    double getMinimumWidth() const override { return 20; }
    double getMinimumHeight() const override { return 18; }

private:
    // The part that has the keyboard focus.
    enum class Keys { nobody, toolbar, periodImage, calendar };

    CalendarVSAssemblyInfo& getInfo() const;
    Ref<VSCompositeFormat> formatOf(int type) const;
    // Whether the dates come from a cube. Such dates can't be compared.
    bool isCubeDate() const;
    bool isTitleShown() const;
    // The height of the title, even if it is hidden.
    double getRealTitleHeight() const;
    double getTitleHeight() const;
    AbstractCalendar& getCalendar(std::size_t index);
    void paintCalendar();
    void paintPeriodImage();
    void paintDropDown();
    void titleTapped();
    bool isPointerOver() const;

    void showPagesOf(const CalendarVSAssemblyInfo& other);
    CalendarTokens datesFor(const AbstractCalendar& calendar) const;
    void distributeDates();
    void storeDates(bool pads);
    bool differsFromApplied() const;
    void syncRangeHighlight(AbstractCalendar& calendar);
    void keepInOrder(AbstractCalendar& moved);
    void storePeriod(const AbstractCalendar& calendar);
    void syncFromFuller();
    void repaintTitleValues();
    void applyCalendar0();
    void showApplied();
    void switchYearMonth0();
    void switchDouble0();
    void keyReleased(platform::KeyEvent& event);

    // These are implemented in VSCalendarObjKeys.cpp.
    void focusGained(platform::FocusEvent& event);
    void focusLeft(platform::FocusEvent& event);
    void navigationKeyDown(platform::KeyEvent& event);
    void giveKeys(Keys holder);
    void navigateCalendars(const platform::KeyEvent& event);

    void offerProvider(int type, bool offers);
    void offerCalendarsProvider();

    const Ref<VSTitleCell> titleCell_;
    Ref<TitleDesign> titleDesign_;
    // The two month calendars, followed by the two year calendars. They are only created once.
    std::array<Ref<AbstractCalendar>, 4> made_;
    // The calendars that are shown, from left to right.
    std::vector<Ref<AbstractCalendar>> calendars_;
    // The button between two calendars that switches from a range to a comparison and back.
    Ref<Image2> periodImage_;
    bool dropVisible_ = false;
    double lastShowType_ = kNaN;
    FrontPlace front_;
    bool multiselect_ = false;

    struct Selected
    {
        List<Text> dates;
        bool isPeriod = false;
    };
    // The selection that was sent last, and the one that the server sent last.
    Selected applied_;
    Selected confirmed_;
    using Pages = std::pair<Text, Text>;
    Pages confirmedPages_;
    // The selection of a single calendar after its last change.
    CalendarTokens lastTokens_;
    // Whether the selection has changed since it was last applied.
    bool changed_ = false;
    // The size before a second calendar was added, and the place to which the object was moved so that it
    // stays on the screen.
    std::optional<Dimension> primeSize_;
    std::optional<double> amendedX_;
    // The width for which `amendedX_` is valid. If the server sends another size, it also sends the place.
    double amendedWidth_ = 0;

    Keys keys_ = Keys::nobody;
    std::size_t focusCalendar_ = 0;
    int focusIndex_ = -1;
};

}  // namespace fl
