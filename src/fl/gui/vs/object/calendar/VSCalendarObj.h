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

// Filters the sheet by dates: a title above one calendar, or above two that mark a range or compare two
// periods. As a drop-down the object is its title alone, and the calendars hang below it.
class VSCalendarObj : public VSFloatableObj, public virtual VSCalendar
{
    CLASS_NAME(VSCalendarObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSCalendarObj")

public:
    VSCalendarObj();
    ~VSCalendarObj() override;

    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void takeBack() override;
    Ref<Object> unapplied() const override;
    void restoreUnapplied(const Ref<Object>& unapplied) override;
    void clear() override;
    Position getPixelPosition() const override;
    double getZIndex() const override;
    Dimension getDisplaySize() const override;

    // The title as the author wrote it.
    Text getTitleText() const override;
    bool isDropDown() const;
    bool isDropDownVisible() const override { return dropVisible_; }
    void setDropDownVisible(bool visible) override;
    bool isDoubleCalendar() const override;
    bool isRangeMode() const override;
    // Whether a tap adds to the selection.
    bool isMultiSelect() const { return multiselect_; }
    void changeMultiSelect() override { multiselect_ = !multiselect_; }
    // The other one of two calendars; none for a single one.
    AbstractCalendar* getAnotherCalendar(const AbstractCalendar& calendar) const;

    // ---- The selection: VSCalendarObjState.cpp.

    // Called when the user has changed what one of the calendars selects.
    void calendarChanged(AbstractCalendar& calendar, bool ctrl);
    // Called when one that selects nothing shows another page.
    void pageTurned(const AbstractCalendar& calendar);
    // Marks the selection on both calendars, with the range between them.
    void markSelections();
    bool update() override;
    // When not forced, only a single calendar sends, and only one that submits on change.
    void applyCalendar(bool force = true);
    void clearCalendar() override;
    void switchYearMonth() override;
    void switchDouble() override;
    void switchPeriod() override;

    // ---- In a designer: VSCalendarObjDesign.cpp.

    // Called when the user has tapped a part of this type of `TableDataPath`.
    void fixFormatProvider(int type, bool offers);
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    bool isPartSelected() const override;
    void clearSelectedCells() override;
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    void drop(const Ref<Transferable>& payload, bool replace = false) override;
    std::vector<platform::Component*> getMoveObject() override;
    Ref<AnalyzerAction> createPropertyAction() override;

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
    // Which part has the keys.
    enum class Keys { nobody, toolbar, periodImage, calendar };

    CalendarVSAssemblyInfo& getInfo() const;
    Ref<VSCompositeFormat> formatOf(int type) const;
    // Such dates can't be compared.
    bool isCubeDate() const;
    bool isTitleShown() const;
    // The height of the title, also when it is hidden.
    double getRealTitleHeight() const;
    double getTitleHeight() const;
    AbstractCalendar& getCalendar(std::size_t index);
    void paintCalendar();
    void paintPeriodImage();
    void paintDropDown();
    void titlePressed();
    bool isPointerOver() const;

    void showPagesOf(const CalendarVSAssemblyInfo& other);
    void distributeDates();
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

    // VSCalendarObjKeys.cpp
    void focusGained(platform::FocusEvent& event);
    void focusLeft(platform::FocusEvent& event);
    void navigationKeyDown(platform::KeyEvent& event);
    void giveKeys(Keys holder);
    void navigateCalendars(const platform::KeyEvent& event);

    void offerProvider(int type, bool offers);
    void offerCalendarsProvider();

    const Ref<VSTitleCell> titleCell_;
    Ref<TitleDesign> titleDesign_;
    // Made once: those of months, then those of years.
    std::array<Ref<AbstractCalendar>, 4> made_;
    // The one or two in use, left first.
    std::vector<Ref<AbstractCalendar>> calendars_;
    // The switch between range and comparison, which stands between two calendars.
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
    // What was sent last, and what the server has said last.
    Selected applied_;
    Selected confirmed_;
    using Pages = std::pair<Text, Text>;
    Pages confirmedPages_;
    // What a single calendar had selected at its last change.
    CalendarTokens lastTokens_;
    // Whether anything has changed since the selection was applied.
    bool changed_ = false;
    // The size before it was doubled, and where that has moved it to stay on the screen.
    std::optional<Dimension> primeSize_;
    std::optional<double> amendedX_;
    // The width for which `amendedX_` holds: a server that sends another size sends the place, too.
    double amendedWidth_ = 0;

    Keys keys_ = Keys::nobody;
    std::size_t focusCalendar_ = 0;
    int focusIndex_ = -1;
};

}  // namespace fl
