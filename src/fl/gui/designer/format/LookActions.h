/*
 * Declares toolbar actions that plug into FormatAction through its hooks: isSupported takes part
 * in enabling, populateFormat brings the value to the button, and apply takes it back to the
 * format. Alignment keeps its value in the toggle state together with a fixed bit, while colours
 * and borders keep theirs in an editor created by the constructor. The painter overrides the
 * public state methods instead, because being on is its whole function.
 */
#pragma once

#include "fl/ZandleConstants.h"
#include "fl/gui/designer/format/FormatAction.h"

// Alignment, colours and borders, and the brush that carries a whole format from one object to others.
namespace fl {

class BorderSelection;
class ColorEditor;

// Sets the horizontal alignment; the vertical one stays. A button that goes off leaves no horizontal
// alignment.
class AlignmentAction : public FormatAction
{
public:
    bool hasDisabledIcon() const override { return true; }

protected:
    // Passes true for toggle, because apply reads the selected state as the value to set.
    AlignmentAction(AnalyzerContext* context, int bit, const Text& label, const Text& description)
        : FormatAction(context, label, {}, true, description), bit_(bit)
    {}

    bool isSupported(VSObject& object, const FormatContainer& format) const override;
    void populateFormat(const FormatContainer& format) override;
    void apply(FormatContainer& format) override;

private:
    // One of the H_ constants. It is combined with the vertical bits by "or", so it must not
    // overlap V_MASK.
    const int bit_;
};

class LeftAlignmentAction : public AlignmentAction
{
    CLASS_NAME(LeftAlignmentAction, FormatAction, "quorvane.fl.gui.vs.action.LeftAlignmentAction")
public:
    explicit LeftAlignmentAction(AnalyzerContext* context = nullptr)
        : AlignmentAction(context, ZandleConstants::H_LEFT, u"Align Left", u"fl.action.leftAlignmentDes")
    {}
};

// Switching this on doesn't switch the left or right button off. They follow when their own
// populateFormat next reads the changed bits.
class CenterAlignmentAction : public AlignmentAction
{
    CLASS_NAME(CenterAlignmentAction, FormatAction, "quorvane.fl.gui.vs.action.CenterAlignmentAction")
public:
    explicit CenterAlignmentAction(AnalyzerContext* context = nullptr)
        : AlignmentAction(context, ZandleConstants::H_CENTER, u"Center", u"fl.action.centerAlignmentDes")
    {}
};

class RightAlignmentAction : public AlignmentAction
{
    CLASS_NAME(RightAlignmentAction, FormatAction, "quorvane.fl.gui.vs.action.RightAlignmentAction")
public:
    explicit RightAlignmentAction(AnalyzerContext* context = nullptr)
        : AlignmentAction(context, ZandleConstants::H_RIGHT, u"Align Right", u"fl.action.rightAlignmentDes")
    {}
};

class ForegroundAction : public FormatAction
{
    CLASS_NAME(ForegroundAction, FormatAction, "quorvane.fl.gui.vs.action.ForegroundAction")
public:
    explicit ForegroundAction(AnalyzerContext* context = nullptr);

protected:
    bool isSupported(VSObject& object, const FormatContainer& format) const override;
    void populateFormat(const FormatContainer& format) override;
    void apply(FormatContainer& format) override;

private:
    // The base class holds the same editor as a plain drop-down. This reference is there to read
    // and set the colour.
    const Ref<ColorEditor> colour_;
};

// Unlike ForegroundAction it shows an unset value as no colour, and it has no special case for
// groups.
class BackgroundAction : public FormatAction
{
    CLASS_NAME(BackgroundAction, FormatAction, "quorvane.fl.gui.vs.action.BackgroundAction")
public:
    explicit BackgroundAction(AnalyzerContext* context = nullptr);

protected:
    bool isSupported(VSObject& object, const FormatContainer& format) const override;
    void populateFormat(const FormatContainer& format) override;
    void apply(FormatContainer& format) override;

private:
    const Ref<ColorEditor> colour_;
};

class BorderAction : public FormatAction
{
    CLASS_NAME(BorderAction, FormatAction, "quorvane.fl.gui.vs.action.BorderAction")
public:
    explicit BorderAction(AnalyzerContext* context = nullptr);

protected:
    bool isSupported(VSObject& object, const FormatContainer& format) const override;
    void populateFormat(const FormatContainer& format) override;
    void apply(FormatContainer& format) override;

private:
    // Holds the chosen sides as a set of bits, or NaN when the format has no border setting.
    const Ref<BorderSelection> sides_;
};

// While it is on, the views keep the format that was selected and give it to whatever is clicked.
class FormatPainterAction : public FormatAction
{
    CLASS_NAME(FormatPainterAction, FormatAction, "quorvane.fl.gui.vs.action.FormatPainterAction")
public:
    explicit FormatPainterAction(AnalyzerContext* context = nullptr);
    ~FormatPainterAction() override;

    // The selection stays as it is.
    void setSelected(bool selected) override;
    void checkEnabled() override;
    void actionPerformed(Event* event = nullptr) override;

protected:
    // The base version would only drop the selected state. Ending the painting is left to
    // checkEnabled, which also clears what the pane has stored.
    void populateNoFormat() override {}

private:
    // Goes further than setSelected(false): it also clears the pane's selected objects and format
    // providers.
    void stopPainting();

    // The id that Cursors::add returned, or 0 while no brush is shown.
    int cursor_ = 0;
};

}  // namespace fl
