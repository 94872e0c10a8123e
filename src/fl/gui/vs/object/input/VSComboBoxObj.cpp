#include "fl/gui/vs/object/input/VSComboBoxObj.h"

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/vs/input/ListInputVSAssemblyInfo.h"
#include "fl/gui/vs/object/cell/editor/ChoiceCellEditors.h"
#include "fl/gui/vs/object/input/InputViews.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/util/Boxed.h"
#include "fl/util/XSchema.h"
#include "fl/util/ZandleDates.h"
#include "fl/widget/date/DateText.h"
#include "fl/widget/date/DatetimeMC.h"
#include "fl/widget/tools/LineStyles.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/text/TextField.h"

namespace fl {

namespace {

Text maskOf(const Text& type)
{
    if (type == XSchema::DATE)
        return u"yyyy-MM-dd";
    if (type == XSchema::TIME_INSTANT)
        return u"yyyy-MM-dd HH:mm:ss AM[PM]";
    return type == XSchema::TIME ? Text(u"HH:mm:ss AM[PM]") : Text();
}

Value dateOf(const Text& text, const Text& type)
{
    if (!text)
        return {};
    if (type == XSchema::DATE)
        return boxed(ZandleDate::parseDateString(text));
    return type == XSchema::TIME ? boxed(ZandleTime::parseTimeString(text))
                                 : boxed(ZandleDateTime::parseDateTimeString(text));
}

Text dateText(const Value& value)
{
    if (const auto* date = unboxed<ZandleDate>(value))
        return date->toString2();
    if (const auto* time = unboxed<ZandleTime>(value))
        return time->toString2();
    const auto* both = unboxed<ZandleDateTime>(value);
    return both ? both->toString2() : Text();
}

}  // namespace

void VSComboBoxObj::createChildren()
{
    VSFloatableObj::createChildren();
    listen(on::focusOut, Handler(this, &VSComboBoxObj::focusLeft));
    listen(on::keyDown, Handler(this, u"read", [this](Event& event) {
               if (GUITool::isActionableKeyEvent(dynamic_cast<platform::KeyEvent&>(event)))
                   provideAccessibility();
           }));
}

void VSComboBoxObj::clear()
{
    close();
    VSFloatableObj::clear();
}

// ---- Showing the info.

bool VSComboBoxObj::showsCalendar() const
{
    return calendar_ && calendar_->isVisible();
}

platform::Component* VSComboBoxObj::editor() const
{
    if (showsCalendar())
        return calendar_.get();
    return combo_.get();
}

void VSComboBoxObj::showEditor(bool isCalendar)
{
    const auto adopt = [this](platform::Component& editor) {
        editor.setTabStop(false);
        editor.listen(on::focusIn, Handler(this, &VSComboBoxObj::focusGained));
        // Typing sends the same event from inside the editor, but chooses nothing yet.
        editor.listen(on::change, Handler(this, u"chosen", [this, &editor](Event& event) {
                          if (event.target.get() == &editor)
                              checkEdit();
                      }));
        addChild(&editor, 0);
    };
    if (isCalendar && !calendar_) {
        adopt(*(calendar_ = make<DatetimeMC>()));
        calendar_->setStyle(u"dayFormat", DateText::PLACEHOLDER);
    }
    if (!isCalendar && !combo_) {
        adopt(*(combo_ = make<ComboBox2>()));
        // A list that typing opens would lie over the next field, and take the press that goes on to it.
        combo_->setOpensOnInput(false);
    }
    if (calendar_)
        calendar_->setVisible(isCalendar);
    if (combo_)
        combo_->setVisible(!isCalendar);
}

void VSComboBoxObj::processInfoChanged()
{
    const auto& info = *infoAs<ComboBoxVSAssemblyInfo>();
    showEditor(info.isCalendar() && XSchema::isDateType(info.getDataType()) &&
               info.getSourceType() != ComboBoxVSAssemblyInfo::BOUND_SOURCE);
    populate();
    if (showsCalendar())
        platform::validateNow(*calendar_);
    VSFloatableObj::processInfoChanged();
    requestLayout();
    if (hasFocus())
        provideAccessibility();
}

void VSComboBoxObj::populate()
{
    const auto* info = infoAs<ComboBoxVSAssemblyInfo>();
    if (!info)
        return;
    platform::TextField* field = combo_ && combo_->textField() ? &combo_->textField()->field() : nullptr;
    const Text before = field ? field->text() : Text();
    const int anchor = field ? field->anchor() : 0, caret = field ? field->caret() : 0;
    const bool isSelected = field && before.isFilled() && field->selectedText() == before;
    dressField(*editor(), *this);
    editor()->setEnabled(isInteractiveEnabled(true, false));
    if (showsCalendar())
        populateDate(*info);
    else
        populateCombo(*info);
    lastText_ = currentValue();
    // The user may be about to change a part of the text, or to type over all of it.
    if (field && field->text() == before)
        field->select(anchor, caret);
    else if (isSelected)
        field->select(int(field->text().length()), 0);
}

void VSComboBoxObj::populateCombo(const ComboBoxVSAssemblyInfo& info)
{
    labels_ = info.getLabels();
    values_ = info.getValues();
    combo_->setItems(choicesOf(labels_, values_));
    combo_->setRowCount(std::max(1, std::min(values_->size(), platform::toInt32(info.getRowCount()))));
    combo_->setEditable(info.isTextEditable());
    combo_->setInputFireEvent(!info.isTextEditable() || !info.isVariable());

    const Text selected = info.getSelectedObject();
    const int index = values_->indexOf(selected);
    const bool isEmpty = !selected.isFilled() || selected == u"null";
    Text& chosenFrom = getVSContext()->inputs().chosenFrom(getName());
    const bool hadChoice = chosenFrom.isFilled();
    if (!isEmpty || !values_->isEmpty())
        chosenFrom = u"list";
    showsMask_ = false;
    if (!info.isTextEditable())
        needMask_ = true;
    if (index >= 0) {
        combo_->setSelectedIndex(index);
        needMask_ = needMask_ && !info.isVariable();
    } else if (info.isTextEditable()) {
        const Text mask = info.isVariable() && needMask_ ? maskOf(info.getDataType()) : Text();
        showsMask_ = isEmpty && mask;
        combo_->setSelectedIndex(-1);
        combo_->setText(isEmpty ? mask.orElse(u"") : selected);
    } else if (isEmpty && !hadChoice && !values_->isEmpty()) {
        combo_->setSelectedIndex(0);
        lastText_ = u"";
        checkEdit(true);
    } else {
        combo_->setSelectedIndex(-1);
        combo_->setText(isEmpty ? Text(u"") : selected);
    }
}

void VSComboBoxObj::populateDate(const ComboBoxVSAssemblyInfo& info)
{
    calendar_->localize();
    calendar_->setEditable(info.isTextEditable());
    calendar_->setType(info.getDataType());
    calendar_->setData(dateOf(info.getSelectedObject(), info.getDataType()));
}

Dimension VSComboBoxObj::getPixelSize() const
{
    Dimension size = VSFloatableObj::getPixelSize();
    if (!showsCalendar())
        return size;
    const Insets borders = getFormat() ? getFormat()->getBorders().value_or(Insets()) : Insets();
    const double frame = GUITool::getLineWidth(borders.left) + GUITool::getLineWidth(borders.right);
    size.width = std::max(size.width, std::ceil(calendar_->measuredWidth()) + frame);
    return size;
}

void VSComboBoxObj::updateDisplayList(double width, double height)
{
    VSFloatableObj::updateDisplayList(width, height);
    if (platform::Component* editor = this->editor()) {
        const platform::Rect content = getContentBounds();
        editor->move(content.x, content.y);
        editor->setActualSize(content.width, content.height);
    }
}

// ---- Changes.

Text VSComboBoxObj::currentValue() const
{
    if (showsCalendar())
        return dateText(calendar_->getValue());
    int index = combo_->selectedIndex();
    if (index < 0 && combo_->isEditable())
        index = labels_->indexOf(combo_->text());
    return index >= 0 && index < values_->size() ? values_->at(index) : combo_->text().orElse(u"");
}

bool VSComboBoxObj::isTyping() const
{
    if (!editor() || !hasFocus() || showsMask_ || isPermitted(EDIT))
        return false;
    const auto* field = as<platform::TextField>(platform::FocusManager::focused());
    return (field && field->isComposing()) || (combo_ && combo_->hasProposal()) ||
           currentValue() != lastText_;
}

// What was typed into a date field may be no date.
bool VSComboBoxObj::refusesDate()
{
    const Text typed = showsCalendar() ? calendar_->getDatelist() : Text();
    if (typed.isNoneOrEmpty() || DateText::dayOf(typed).isValid())
        return false;
    populate();
    AlertManager::alert(DateColumnOption().getErrorMessage0(typed), u"Error", u"error");
    return true;
}

void VSComboBoxObj::checkEdit(bool isDefault)
{
    if (refusesDate())
        return;
    const Text value = currentValue();
    if (std::exchange(lastText_, value) == value)
        return;
    const auto commit = [this, value, isDefault] {
        if (auto* info = infoAs<ComboBoxVSAssemblyInfo>()) {
            info->setSelectedObject(value);
            sendInputValues(*this, listOf<Value>({value}), isDefault);
        }
    };
    VSUtil::checkFormData(*this, {this, commit}, {this, &VSComboBoxObj::populate});
}

void VSComboBoxObj::focusGained(platform::FocusEvent& event)
{
    if (std::exchange(showsMask_, false)) {
        combo_->setText(u"");
        needMask_ = false;
    }
    if (event.target != focusPart())
        provideAccessibility();
}

// Wheels and calendars take the focus only while they are open, and report their choice themselves.
void VSComboBoxObj::focusLeft(platform::FocusEvent& event)
{
    const bool isBorrowed = showsCalendar() ? calendar_->dateChooserPopped() : isComboOpened();
    if (editor() && !isBorrowed && !(event.other && event.other->isInside(this)))
        checkEdit();
}

platform::Component* VSComboBoxObj::focusPart()
{
    return editor() && isEnabled() && !isPermitted(EDIT) ? editor()->focusPart() : this;
}

void VSComboBoxObj::setFocus()
{
    if (editor() && VSUtil::isRuntime(getAssemblyInfo().get(), getVSContext()))
        editor()->setFocus();
    else
        VSFloatableObj::setFocus();
}

bool VSComboBoxObj::isComboOpened() const
{
    return combo_ && combo_->isOpen();
}

void VSComboBoxObj::close()
{
    if (combo_)
        combo_->close();
}

void VSComboBoxObj::provideAccessibility()
{
    if (showsCalendar()) {
        const EntryReading reading = calendar_->getAccessibilityProperties();
        screenRead(getName() + u" " + reading.type + u" " + sentence(u"Combobox"),
                   reading.value + reading.name + reading.description);
    } else if (combo_) {
        screenRead(getName() + u" " + sentence(u"Combobox"),
                   combo_->text() + u" " + sentence(u"Selected") +
                       sentence(u"viewer.viewsheet.acc.comboUpDown") +
                       (combo_->isEditable() ? sentence(u"viewer.viewsheet.acc.comboEnter") : Text()));
    }
}

// ---- In a designer.

void VSComboBoxObj::startMove()
{
    close();
    VSFloatableObj::startMove();
}

void VSComboBoxObj::changeFormat(const FormatChange& change)
{
    ensureBackground(change);
    VSFloatableObj::changeFormat(change);
}

}  // namespace fl
