#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

namespace fl {

class ComboBox2;
class ComboBoxVSAssemblyInfo;
class DatetimeMC;

// One value: chosen from a list, typed where the author allows it, or a date or time from a calendar.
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
    bool isBeingEdited() const override;
    // A calendar makes it as wide as it needs.
    Dimension getPixelSize() const override;
    void clear() override;

    Ref<AnalyzerAction> createPropertyAction() override;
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
    // The control that shows; none before the first info.
    platform::Component* editor() const;
    bool showsCalendar() const;
    void showEditor(bool isCalendar);
    void populate();
    void populateCombo(const ComboBoxVSAssemblyInfo& info);
    void populateDate(const ComboBoxVSAssemblyInfo& info);

    // The value as it goes to the server.
    Text currentValue() const;
    void checkEdit(bool isDefault = false);
    void commit();
    void focusGained(platform::FocusEvent& event);
    void focusLeft(platform::FocusEvent& event);

    // Each is made when an info first needs it.
    Ref<ComboBox2> combo_;
    Ref<DatetimeMC> calendar_;
    List<Text> labels_;
    List<Text> values_;
    // What the view knew last; another value is a change.
    Text lastText_ = u"";
    // The change that waits for the question about forms.
    Text pending_;
    bool isPendingDefault_ = false;
    // The empty field of a variable shows the pattern of its dates, until the user was in it.
    bool needMask_ = true;
    bool showsMask_ = false;
};

}  // namespace fl
