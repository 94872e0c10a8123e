/*
 * Holds what the views of inputs have in common: their registration, the way their values leave
 * for the server and the look of their fields. A changed value becomes an event that is either
 * fired at once or put into the pane's queue for a submit button. The look combines the author's
 * format with a scale taken from the font, so that margins and marks grow with the text.
 */
#include "fl/gui/vs/object/input/InputViews.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/input/ButtonObjs.h"
#include "fl/gui/vs/object/input/NumberInputObjs.h"
#include "fl/gui/vs/object/input/VSComboBoxObj.h"
#include "fl/gui/vs/object/input/VSCompoundObj.h"
#include "fl/gui/vs/object/input/VSTextInputObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/util/Names.h"

namespace fl {

void addInputViews()
{
    VSModule::addViews<VSCheckBoxObj, VSComboBoxObj, VSRadioButtonObj, VSSliderObj, VSSpinnerObj, VSSubmitObj,
                       VSTextInputObj, VSUploadObj>();
    // Keys that the views look up by name, for alerts and for the screen reader.
    VSModule::addTexts(u"Button", u"Cell", u"CheckBox", u"Checked", u"Combobox", u"Input data is not valid",
                       u"No Value Set", u"Radio Button", u"Selected", u"Slider", u"Space to Activate",
                       u"Space to Select", u"Spinner", u"This was not sent:", u"Value",
                       u"mobile.upload.disabled", u"viewer.viewsheet.acc.arrowKeyNavigate",
                       u"viewer.viewsheet.acc.checkBoxCheck", u"viewer.viewsheet.acc.checkBoxUncheck",
                       u"viewer.viewsheet.acc.comboEnter", u"viewer.viewsheet.acc.comboUpDown",
                       u"viewer.viewsheet.acc.dateEnter", u"viewer.viewsheet.acc.leftRightChange",
                       u"viewer.viewsheet.acc.typeValue", u"viewer.viewsheet.acc.upDownChange",
                       u"viewer.viewsheet.formDataChanged");
}

void sendInputValues(VSObject& input, const Ref<ValueList>& values, bool isDefault)
{
    EVPane* pane = input.getVSContext();
    const auto* info = input.infoAs<InputVSAssemblyInfo>();
    // A default value skips the test for being on the sheet, while a user's value from a view that
    // isn't there is dropped without a message.
    if (!pane || !info || (!isDefault && !input.isOnSheet()))
        return;
    const auto event = make<SetInputObjectValueEvent>(input.getName(), values);
    if (isDefault)
        event->putFlag(u"default_event", true);
    // Asked before the event is fired or queued, so the answer doesn't depend on the event itself.
    event->isKnown = pane->inputs().isConfirmed(*event);
    const SheetChanges* account = pane->changes();
    // Submitting on change goes before the queue. Otherwise the value waits, and one that is
    // entered while changes are going on is kept apart as late.
    if (info->isSubmitOnChange())
        pane->fireAssetEvent(event);
    else if (account && account->isGoingOn())
        pane->inputs().addLate(event);
    else
        pane->inputs().add(event);
    // The field may keep the focus.
    pane->editEnded();
}

void ensureBackground(const FormatChange& change)
{
    const Ref<VSFormat> own = change.format ? change.format->getUserDefinedFormat() : nullptr;
    if (!own || !own->isBackgroundValueDefined())
        return;
    const Text ground = own->getBackgroundValue();
    // A dynamic value needn't read as a number, so it is spared. The format in the change is
    // altered in place, so call this before the change is applied.
    if (std::isnan(platform::readInt(ground)) && !Tool::isDynamicValue(ground))
        own->setBackgroundValue(u"0xffffff");
}

double fieldScaleOf(const VSObject& input)
{
    const Ref<VSCompositeFormat> format = input.getFormat();
    const std::optional<ZandleFont> font = format ? format->getFont() : std::nullopt;
    const double least = markScaleOf(input);
    const double scale = font ? font->getSize() / VSFormat::DEFAULT_FONT_SIZE : kNaN;
    // Keeps the scale between the least one and twice that. With a least scale of 1, a font of 1.5
    // times the default size gives 1.5, one of 3 times gives 2 and one of 0.8 times gives 1.
    // Without a font the scale is NaN, the comparison fails and the least one is used.
    return scale > least ? std::min(scale, 2 * least) : least;
}

bool hasOwnBorders(const VSObject& input)
{
    const Ref<VSCompositeFormat> format = input.getFormat();
    // Missing borders and borders equal to the empty insets both count as none.
    return format && format->getBorders().value_or(Insets()) != Insets();
}

void dressField(platform::Component& control, const VSObject& input)
{
    const Ref<VSCompositeFormat> format = input.getFormat();
    const bool hasBorders = hasOwnBorders(input);
    const bool hasGround = format && !std::isnan(format->getBackground());
    const double scale = fieldScaleOf(input);
    VSUtil::applyFormat(&control, format.get(), false);
    // These styles come after the general format so that they have the last word. Both cases set a
    // value, so a field whose author removes the frame or the background doesn't keep the former
    // setting.
    control.setStyle(u"borderVisible", !hasBorders);
    control.setStyle(u"borderColor", hasBorders ? Value(kNaN) : Value());
    control.setStyle(u"fillColor", hasGround ? Value(kNaN) : Value());
    control.setStyle(u"contentBackgroundAlpha", hasGround ? Value(0) : Value());
    control.setStyle(u"markScale", scale);
    // A scale of 1.5 makes the margin 6.
    control.setStyle(u"paddingLeft", kFieldPadding * scale);
}

Text sentence(const Text& key)
{
    // The space at the end lets callers join sentences directly.
    return ContextManager::getString(key) + u". ";
}

}  // namespace fl
