#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

namespace fl {

class ComboBox2;
class ComboBoxVSAssemblyInfo;
class DatetimeMC;

// An input for one value. It is chosen from a list, or typed if the author allows it. Dates and times are
// chosen in a calendar.
class VSComboBoxObj : public VSFloatableObj, public virtual VSComboBox
{
    CLASS_NAME(VSComboBoxObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSComboBoxObj")
public:
    List<Text> getLabels() const override { return labels_; }
    List<Text> getValues() const override { return values_; }
    void close() override;
    bool isComboOpened() const;

    void setFocus() override;
    platform::Component* focusPart() override;
    bool isTyping() const override;
    // With a calendar, the object is as wide as that needs to be.
    Dimension getPixelSize() const override;
    void clear() override;

    std::vector<platform::Component*> getMoveObject() override { return {this}; }
    void startMove() override;
    void changeFormat(const FormatChange& change) override;

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void updateDisplayList(double width, double height) override;
    void provideAccessibility() override;
    double getMinimumWidth() const override { return 10; }
    double getMinimumHeight() const override { return 12; }
    bool isCubeMeasureAccepted() const override { return true; }
    bool needFireEventToViewsheet() const override { return false; }

private:
    // The visible control; null before the first info.
    platform::Component* editor() const;
    bool showsCalendar() const;
    void showEditor(bool isCalendar);
    void populate();
    void populateCombo(const ComboBoxVSAssemblyInfo& info);
    void populateDate(const ComboBoxVSAssemblyInfo& info);
    // The value in the form in which it is sent.
    Text currentValue() const;

    bool refusesDate();
    void checkEdit(bool isDefault = false);
    void focusGained(platform::FocusEvent& event);
    void focusLeft(platform::FocusEvent& event);

    // These are created when an info first needs them.
    Ref<ComboBox2> combo_;
    Ref<DatetimeMC> calendar_;
    List<Text> labels_;
    List<Text> values_;
    // The last known value. Any other one counts as a change.
    Text lastText_ = u"";
    // Whether the empty field of a variable shows the date pattern. It does until the user has entered the
    // field.
    bool needMask_ = true;
    bool showsMask_ = false;
};

}  // namespace fl
