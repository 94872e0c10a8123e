/*
 * Moves alignment, colours and borders between the selected format and the buttons or editors that
 * show them, and runs the format painter. The small converters at the top translate between editor
 * values and format values, with NaN on the editor side standing for "not set". populateFormat
 * uses them in one direction and apply in the other. Borders are the exception in apply, as they
 * are written to the formats of all providers and not just to the current one. The painter writes
 * no property itself; it manages its selected state, a cursor and the pane's selection.
 */
#include "fl/gui/designer/format/LookActions.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/gui/designer/colour/ColorEditor.h"
#include "fl/gui/designer/format/BorderSelection.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "platform/control/Cursors.h"
#include "platform/display/Style.h"

namespace fl {

namespace {

// The reverse of colourOf: an editor without a colour gives an empty text and not "0", which would
// be black.
Text valueOf(const ColorEditor& editor)
{
    return std::isnan(editor.color()) ? Text() : platform::numberText(editor.color());
}

// NaN when the text isn't a number.
double colourOf(const Text& value)
{
    return value.isFilled() ? platform::readWhole(value) : kNaN;
}

// NaN gives no insets at all, while 0 gives insets with NO_BORDER on the four sides. TOP | LEFT
// gives thin lines at the top and left and none at the bottom and right.
std::optional<Insets> bordersOf(double sides)
{
    if (std::isnan(sides))
        return {};

    const auto line = [&](int side) {
        return platform::toInt32(sides) & side ? ZandleConstants::THIN_LINE : ZandleConstants::NO_BORDER;
    };

    return Insets(line(BorderSelection::TOP), line(BorderSelection::LEFT), line(BorderSelection::BOTTOM),
                  line(BorderSelection::RIGHT));
}

double sidesOf(const std::optional<Insets>& borders)
{
    if (!borders)
        return kNaN;

    // Any line but NO_BORDER counts as set, so the style is lost here: a different line that goes
    // through sidesOf and bordersOf comes back as THIN_LINE.
    const auto bit = [](int line, int side) { return line == ZandleConstants::NO_BORDER ? 0 : side; };
    return bit(borders->top, BorderSelection::TOP) | bit(borders->left, BorderSelection::LEFT) |
           bit(borders->bottom, BorderSelection::BOTTOM) | bit(borders->right, BorderSelection::RIGHT);
}

}  // namespace

// ---- Alignment.

bool AlignmentAction::isSupported(VSObject& object, const FormatContainer& format) const
{
    // A group is judged by whether a child is selected, and the format's own alignment flag is
    // then not asked.
    return FormatAction::isSupported(object, format) &&
           (as<VSGroupContainer>(&object) ? !isBareGroup(object) : format.isHAlignmentEnabled());
}

void AlignmentAction::populateFormat(const FormatContainer& format)
{
    setSelected(platform::toInt32(format.getAlignmentValue()) & bit_);
}

void AlignmentAction::apply(FormatContainer& format)
{
    const double old = format.getAlignmentValue();
    // The two alignments share one number, so the vertical bits are cut out and put back. With
    // H_LEFT and some vertical bits set, switching Center on gives H_CENTER with the same vertical
    // bits. An unset value gets V_TOP.
    const int vertical =
        std::isnan(old) ? ZandleConstants::V_TOP : platform::toInt32(old) & ZandleConstants::V_MASK;
    format.setAlignmentValue((isSelected() ? bit_ : 0) | vertical);
}

// ---- Colours.

ForegroundAction::ForegroundAction(AnalyzerContext* context)
    : FormatAction(context, u"Font Color", {}, false, u"fl.action.foregroundDes"),
      colour_(make<ForegroundEditor>())
{
    colour_->setColor(0);
    setEditor(colour_);
}

bool ForegroundAction::isSupported(VSObject& object, const FormatContainer& format) const
{
    if (as<VSGroupContainer>(&object))
        return !isBareGroup(object);

    return FormatAction::isSupported(object, format) && format.isForegroundColorEnabled();
}

void ForegroundAction::populateFormat(const FormatContainer& format)
{
    const Text value = format.getForegroundValue();
    // An expression, a variable or an unset value can't be shown as a colour, so the editor falls
    // back to 0, black.
    colour_->setColor(value && isColor(value) ? colourOf(value) : 0);
}

void ForegroundAction::apply(FormatContainer& format)
{
    format.setForegroundValue(valueOf(*colour_));
}

BackgroundAction::BackgroundAction(AnalyzerContext* context)
    : FormatAction(context, u"Fill Color", {}, false, u"fl.action.backgroundDes"),
      colour_(make<BackgroundEditor>())
{
    colour_->setBackgroundPalette(true);
    setEditor(colour_);
}

bool BackgroundAction::isSupported(VSObject& object, const FormatContainer& format) const
{
    return FormatAction::isSupported(object, format) && format.isBackgroundColorEnabled();
}

void BackgroundAction::populateFormat(const FormatContainer& format)
{
    colour_->setColor(colourOf(format.getBackgroundValue()));
}

void BackgroundAction::apply(FormatContainer& format)
{
    format.setBackgroundValue(valueOf(*colour_));
    // Choosing a fill also replaces whatever alpha the format had.
    format.setAlpha(100);
}

// ---- Borders.

BorderAction::BorderAction(AnalyzerContext* context)
    : FormatAction(context, u"Borders", u"Ctrl+D", false, u"fl.action.borderDescription"),
      sides_(make<BorderSelection>())
{
    setEditor(sides_);
}

bool BorderAction::isSupported(VSObject& object, const FormatContainer& format) const
{
    // The reverse of the text actions: a chart can have borders as a whole, but not while areas in
    // it are selected.
    if (const auto* chart = as<VSChart>(&object))
        return !chart->hasSelectedAreas();

    return FormatAction::isSupported(object, format) && format.isBorderEnabled();
}

void BorderAction::populateFormat(const FormatContainer& format)
{
    sides_->setBorder(sidesOf(format.getBorders()));
}

// Only changes the lines. Each format keeps the colours of its borders. Only the last step is reported.
void BorderAction::apply(FormatContainer& format)
{
    constexpr double kGrey = VSAssemblyInfo::DEFAULT_BORDER_COLOR;
    const std::optional<Insets> borders = bordersOf(sides_->border());

    for (const Ref<FormatProvider>& provider : pane()->formats().all()) {
        if (!provider->format)
            continue;

        const Ref<VSFormat> user = provider->format->getUserDefinedFormat();
        user->setBorders(borders);

        // Asks the combined format and not only the user's part, so colours that come from
        // elsewhere aren't covered by grey.
        if (!provider->format->getBorderColors()) {
            user->setBorderColors(BorderColors{kGrey, kGrey, kGrey, kGrey});
            user->setBorderColorsValue(user->getBorderColors());
        }
    }

    // Has to stay after the loop, so that lines and colours are in place in all the formats when
    // the change is reported.
    format.setBordersValue(borders);
}

// ---- The painter.

FormatPainterAction::FormatPainterAction(AnalyzerContext* context)
    : FormatAction(context, u"Format Painter", {}, true, u"fl.action.formatPainterDes")
{}

FormatPainterAction::~FormatPainterAction()
{
    Cursors::remove(cursor_);
}

void FormatPainterAction::setSelected(bool selected)
{
    // The old cursor goes first, so calling this twice with true replaces the brush and doesn't
    // leave a second one behind.
    Cursors::remove(std::exchange(cursor_, 0));
    setSelected0(selected);

    if (selected)
        cursor_ = Cursors::add(platform::StyleSheet::declared(u".Cursors", u"Brush"),
                               Cursors::Priority::medium, {0, -10});
}

void FormatPainterAction::checkEnabled()
{
    // Has to come before the base check, which then works on the cleared selection.
    if (isSelected() && !isEnabled())
        stopPainting();

    FormatAction::checkEnabled();
}

void FormatPainterAction::actionPerformed(Event* event)
{
    FormatAction::actionPerformed(event);
    // Setting true again looks redundant, but it is this class's setSelected that puts up the
    // cursor.
    isSelected() ? setSelected(true) : stopPainting();
}

void FormatPainterAction::stopPainting()
{
    setSelected(false);

    // Without this the pane would keep the copied format after the brush is gone. Without a pane
    // only the state and the cursor change.
    if (EVPane* sheet = pane()) {
        sheet->clearSelectedObjects();
        sheet->clearFormatProviders();
    }
}

}  // namespace fl
