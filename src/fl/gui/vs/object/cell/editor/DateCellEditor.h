#pragma once

#include "fl/data/vs/input/ColumnOption.h"
#include "fl/gui/vs/object/cell/editor/CellEditor.h"
#include "fl/util/Boxed.h"
#include "fl/widget/date/DateText.h"
#include "fl/widget/date/DatetimeMC.h"
#include "fl/widget/image/Image2.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Surface.h"

#include <QScopedValueRollback>

namespace fl {

// The settings of a date editor, however it lets the user choose a day.
class DateCellEditing : public CellEditor, public EnterListeners
{
public:
    void setEvent(const Text& name) { report_.event = name; }
    // Sets the size of the icon.
    virtual void setDimension(double width, double height) = 0;
    // With the flag, the editor leaves some room on its right, and covers what lies below it.
    virtual void setFlag(bool flag = false) = 0;
    // Whether the editor takes the focus at each layout.
    void setNeedFocus(bool needs) { needsFocus_ = needs; }

protected:
    // A date as "yyyy-MM-dd"; empty for anything else.
    static Text dayText(const Value& date);

    bool needsFocus_ = false;
};

// Turns a `DateField` into a cell editor. Its values are boxed dates, but it also accepts texts, and reports
// its value as a text. Choosing a day finishes the edit, but the editor stays open.
template <class Field>
class DateEditor : public Field, public DateCellEditing
{
public:
    platform::TextControl* getTextInput() const override { return &this->datelist(); }
    Value getValue() const override { return Field::getValue(); }
    void setValue(const Value& value) override;
    bool isUntouched() const override { return this->getDatelist() == startText_; }
    bool validate() override;
    void setOption(const Ref<ColumnOption>& option) override;

    void requestFocus(bool selectAll = true) override;
    void showCellEditor() override { this->setVisible(true); }
    void hideCellEditor() override;
    void stopEditing(bool navigate = false, bool right = false) override;
    void setDimension(double width, double height) override;
    void setFlag(bool flag = false) override;

protected:
    // The first and last day that can be chosen. Each of them may be missing.
    virtual void setRange(const std::optional<ZandleDate>& first, const std::optional<ZandleDate>& last) = 0;
    void constructed() override;
    void measure() override { this->setMeasured(70, 18); }
    void updateDisplayList(double width, double height) override;

private:
    bool commit(bool navigate, bool right);
    void discardEdit();
    void leavingByKey(platform::FocusEvent& event);
    void focusLeft(platform::FocusEvent& event);

    Ref<ColumnOption> option_;
    Text oldValue_;
    // The text in the field before the edit.
    Text startText_;
    Dimension icon_{14, 14};
    bool leavesRoom_ = false;
    // Set while the editor hides, and while it tells the user that a date was refused.
    bool ignoresFocusLoss_ = false;
};

// A date editor with a calendar that drops down.
class DateCellEditor : public DateEditor<DatetimeMC>
{
    CLASS_NAME(DateCellEditor, DatetimeMC, "quorvane.fl.gui.vs.object.DateCellEditor")
public:
    DateCellEditor() { setNeedFocus(true); }

protected:
    void setRange(const std::optional<ZandleDate>& first, const std::optional<ZandleDate>& last) override;
    void dateListKeyDown(platform::KeyEvent& event) override;
};

template <class Field>
void DateEditor<Field>::constructed()
{
    namespace on = platform::on;
    Field::constructed();
    this->setType(u"date");
    // Otherwise a press on its icon would give the focus to a table around it, and so end the edit.
    this->setCanFocus(true);
    addEnterListener({this, [this] { stopEditing(true, false); }});
    this->datelist().listen(on::enterKey, Handler(this, u"enter", [this] { enterHeard(); }));
    this->listen(on::keyFocusChange, Handler(this, &DateEditor::leavingByKey));
    this->datelist().listen(on::focusOut, Handler(this, &DateEditor::focusLeft));
    this->listen(on::change, Handler(this, u"picked", [this] { commit(true, false); }));
}

template <class Field>
void DateEditor<Field>::setValue(const Value& value)
{
    const Value date = value.isText() ? boxed(ZandleDate::parseDateString(value.text())) : value;
    oldValue_ = dayText(date);
    this->setData(date);
    startText_ = this->getDatelist();
}

template <class Field>
void DateEditor<Field>::setOption(const Ref<ColumnOption>& option)
{
    option_ = option;
    if (const auto* dates = as<DateColumnOption>(option))
        setRange(dates->getMinimum(), dates->getMaximum());
}

template <class Field>
bool DateEditor<Field>::validate()
{
    this->datelist().field().finishComposing();
    const Text typed = this->getDatelist();
    if (!option_ || isUntouched())
        return true;
    const bool isDay = typed.isNoneOrEmpty() || DateText::dayOf(typed).isValid();
    const Text error = isDay ? option_->validate(getValue()) : option_->getErrorMessage0(typed);
    if (!error)
        return true;
    ignoresFocusLoss_ = true;
    refuse(error, {this, &DateEditor::discardEdit});
    return false;
}

template <class Field>
void DateEditor<Field>::discardEdit()
{
    if (isInTextInput()) {
        this->datelist().setText(startText_);
        if (this->isShown())
            requestFocus();
    } else {
        hideCellEditor();
    }
    ignoresFocusLoss_ = false;
}

template <class Field>
bool DateEditor<Field>::commit(bool navigate, bool right)
{
    if (!validate())
        return false;
    const Ref<Object> kept(this);
    const QScopedValueRollback ignoring(ignoresFocusLoss_, true);
    report_.tell(oldValue_, dayText(getValue()).orElse(u""), navigate, right);
    startText_ = this->getDatelist();
    return true;
}

template <class Field>
void DateEditor<Field>::stopEditing(bool navigate, bool right)
{
    const Ref<Object> kept(this);
    if (commit(navigate, right) && report_.autoHide)
        hideCellEditor();
}

template <class Field>
void DateEditor<Field>::requestFocus(bool selectAll)
{
    this->setVisible(true);
    this->initFocus();
    if (selectAll)
        this->datelist().field().selectAll();
}

template <class Field>
void DateEditor<Field>::hideCellEditor()
{
    const QScopedValueRollback ignoring(ignoresFocusLoss_, true);
    platform::FocusManager::passOut(*this);
    this->setVisible(false);
}

template <class Field>
void DateEditor<Field>::leavingByKey(platform::FocusEvent& event)
{
    const bool isTab = event.keyCode == platform::key::tab;
    // The next cell or the table gets the focus.
    if (!isInTextInput())
        event.cancel();
    stopEditing(isTab, isTab);
}

// The calendar or the wheels only borrow the focus.
template <class Field>
void DateEditor<Field>::focusLeft(platform::FocusEvent& event)
{
    const bool staysHere = event.other && event.other->isInside(this);
    if (!ignoresFocusLoss_ && !staysHere && this->isVisible() && !this->dateChooserPopped())
        stopEditing();
}

template <class Field>
void DateEditor<Field>::setDimension(double width, double height)
{
    icon_ = {width, height};
    this->requestLayout();
}

template <class Field>
void DateEditor<Field>::setFlag(bool flag)
{
    leavesRoom_ = flag;
    this->requestLayout();
}

template <class Field>
void DateEditor<Field>::updateDisplayList(double width, double height)
{
    constexpr double kRoom = 12;
    this->dateBtn().setExplicitSize(icon_.width, std::min(icon_.height, height));
    this->placeDatelist(leavesRoom_ ? width - kRoom : width, height);
    platform::Surface& surface = this->surface();
    surface.clear();
    if (leavesRoom_) {
        surface.fill(0xFFFFFF);
        surface.rect(0, 0, width, height);
        surface.endFill();
    }
    if (needsFocus_ && this->isShown() && !this->dateChooserPopped())
        this->initFocus();
}

}  // namespace fl
