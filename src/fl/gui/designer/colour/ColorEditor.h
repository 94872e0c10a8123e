/*
 * Declares the colour swatch and its two variants with a picture above a colour bar. Palette,
 * history and colour live in the ColorFieldPane that each editor owns, and most accessors just
 * pass through to it. The variants change the look only, through colourBox() and placeMark(),
 * which paint() calls.
 */
#pragma once

#include "fl/gui/designer/colour/ColorFieldPane.h"
#include "fl/gui/designer/toolbar/DropDownControl.h"

namespace fl {

// A swatch from which a palette drops down. It sends `change` for each choice; NaN is no colour.
class ColorEditor : public DropDownControl
{
    CLASS_NAME(ColorEditor, DropDownControl, "quorvane.fl.widget.ColorEditor")
public:
    explicit ColorEditor(bool mouseConsumed = false, bool keysConsumed = false, bool transparent = false);

    double color() const { return pane_->color(); }
    // Only the low 24 bits count.
    void setColor(double colour);
    bool transparentEnabled() const { return pane_->transparentEnabled(); }
    // Passed straight to the pane, which then has an extra cell for no colour.
    void setTransparentEnabled(bool enabled) { pane_->setTransparentEnabled(enabled); }
    bool backgroundPalette() const { return pane_->backgroundPalette(); }
    void setBackgroundPalette(bool pale) { pane_->setBackgroundPalette(pale); }
    ColorFieldPane::Palette colors() const { return pane_->colors(); }
    void setColors(const ColorFieldPane::Palette& colours) { pane_->setColors(colours); }
    void setHistoryID(const Text& id) { pane_->setHistoryID(id); }

    bool editable() const { return editable_; }
    void setEditable(bool editable);
    bool isDialogOpen() const { return pane_->open(); }

    void setFocusIndex(double index) override;
    List<Text> getIDs() const override { return pane_->getIDs(); }

protected:
    // The pane exists from construction on, so colours and settings can be given before it is
    // first opened.
    Ref<platform::Component> createPane() override { return pane_; }
    // Both are needed: an editor that is enabled but not editable shows its colour without
    // opening.
    bool canOpen() const override { return editable_ && isEnabled(); }
    void opened() override;
    void pressedOutside() override;

    void constructed() override;
    void measure() override { setMeasured(kSize, kSize); }
    void paint() override;
    // Where the colour shows, and where the cross for none.
    virtual platform::Rect colourBox() const { return {0, 0, kSize - 1, kSize - 1}; }
    virtual void placeMark(platform::Icon& mark);

private:
    // The plain box is one less, 15 by 15, so that its right and bottom lines still fall inside
    // the control.
    static constexpr double kSize = 16;

    void chosen();

    const Ref<ColorFieldPane> pane_;
    const Ref<platform::Icon> mark_;
    bool editable_ = true;
};

// A picture of what is coloured, above a bar of the colour.
class ColorBarEditor : public ColorEditor
{
protected:
    ColorBarEditor(const Text& historyID, Name iconStyle, double barHeight);

    // The bar lies along the bottom edge; at a height of 16 and a bar of 5 it starts at 11.
    platform::Rect colourBox() const override { return {0, height() - barHeight_, width(), barHeight_}; }
    void placeMark(platform::Icon& mark) override;

private:
    const Name iconStyle_;
    const double barHeight_;
};

// Its history ID differs from that of BackgroundEditor, so each remembers a last colour of its
// own.
class ForegroundEditor : public ColorBarEditor
{
    CLASS_NAME(ForegroundEditor, ColorEditor, "quorvane.fl.widget.ForegroundEditor")
public:
    static constexpr double HEIGHT = 5;
    ForegroundEditor() : ColorBarEditor(u"fg", u"foregroundIcon", HEIGHT) {}
};

class BackgroundEditor : public ColorBarEditor
{
    // ColorBarEditor has no CLASS_NAME, so ColorEditor is given as the nearest base that has one.
    CLASS_NAME(BackgroundEditor, ColorEditor, "quorvane.fl.widget.BackgroundEditor")
public:
    static constexpr double HEIGHT = 4;
    BackgroundEditor() : ColorBarEditor(u"bg", u"backgroundIcon", HEIGHT) {}
};

}  // namespace fl
