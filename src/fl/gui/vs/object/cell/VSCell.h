#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/base/UIComponent2.h"
#include "platform/text/TextFormat.h"

#include <memory>
#include <optional>

namespace platform {
struct FittedText;
struct FormattedText;
struct TextRoom;
}  // namespace platform

namespace fl {

class Image2;
class ToolTip2;
class UITextField2;
class VSCompositeFormat;

// The callbacks for an edit in place. Only `valueChanged` is required.
struct EditListener
{
    Callback<Text> valueChanged = {};
    // Called with the key, press or loss of focus that has ended the editing.
    Callback<Event&> processEvent = {};
    // Gives the text to edit, if it differs from the text that is shown.
    std::function<Text()> getText = {};
};

// The formatted text of any object on a sheet. It can be plain, rich, or replaced by a picture. Its owner
// sets the place, and the size with `setActualSize`.
//
// Tables have thousands of cells, so a plain one has no children and no listeners. It paints its text itself,
// and only lays it out again when the text or the font has changed. While the text is edited or selected, a
// text field covers it.
//
// What doesn't fit ends in "...", and the tip has the whole text.
class VSCell : public UIComponent2
{
    CLASS_NAME(VSCell, UIComponent2, "quorvane.fl.gui.vs.object.VSCell")

public:
    VSCell();
    ~VSCell() override;

    // Initially there is no format. The format isn't copied, so after changing it, the same one has to be set
    // again.
    virtual void setFormat(const Ref<VSCompositeFormat>& format);
    const Ref<VSCompositeFormat>& getFormat() const { return format_; }
    // A text that consists of one html element is always treated as rich text.
    virtual void setText(const Text& text, bool html = false);
    virtual Text getText() const { return content_; }
    bool isUseHtmlText() const { return html_; }
    // Without its content, only the background and the borders are shown.
    bool needContent() const { return needsContent_; }
    void setNeedContent(bool needs);
    // Loads a picture that replaces the text. It gets the present size of the cell. An empty address removes
    // it.
    Ref<Image2> loadImage(const Text& url);

    bool isPaintingBorder() const { return paintsBorder_; }
    void setPaintingBorder(bool paints);
    bool isPaintingBG() const { return paintsBackground_; }
    void setPaintingBG(bool paints);
    // The line styles of the object around the cell, for the sides that the cell touches. The background
    // stays inside these lines.
    void setOuterBorders(const std::optional<Insets>& borders);
    // Keeps the text away from what lies over its left and right end.
    void setIndents(double left, double right);
    // These two lines have the same style. Changes are shown with the next repaint.
    void setHMiddleLineStyle(double style);
    void setVMiddleLineStyle(double style);
    double getMiddleLineStyle() const { return middleLineStyle_; }
    // The position of the range mark, as a share of the text's width, measured from its end; 0 for no mark.
    // It is shown with the next repaint.
    virtual void setRangeRatio(double ratio) { rangeRatio_ = ratio; }

    // The cell sets its own tip, which is the whole text if that doesn't fit. `setOutsideToolTip` replaces it
    // until `setToolTip` is called, or until there is a tip for a link.
    void setToolTip(const Text& tip);
    void setOutsideToolTip(const Text& tip);
    const Text& hyperlinkTip() const { return hyperlinkTip_; }
    void setHyperlinkTip(const Text& tip) { hyperlinkTip_ = tip; }
    // Shows the tip for another component. Under a mouse, it keeps its line breaks.
    void showToolTip(platform::Component& target);
    void hideToolTip(platform::Component& target);

    void setSelectable(bool selectable);
    // Whether a double tap selects the text, so that it can be copied.
    void setCopyEnabled(bool enabled) { copyEnabled_ = enabled; }
    // Whether presses on selected text are passed on to the owner, as tables need it.
    void setPassesPresses(bool passes) { passesPresses_ = passes; }
    // Whether the text may be edited. Taps don't follow links then.
    bool isPermittedEdit() const { return permitsEdit_; }
    void setPermittedEdit(bool permitted) { permitsEdit_ = permitted; }
    void startEditing(const EditListener& listener);
    virtual bool isEditing() const { return bool(editListener_); }

    // The size of the whole text, even if only its beginning is visible; 0 without a text.
    virtual double textWidth() const;
    virtual double textHeight() const;
    // Where its first line begins; 0 without a text.
    double textLeft() const;
    // The same, including the margins of the text.
    platform::Size measuredText() const;
    // The additional margin on each side of a text with a scaled font.
    double sideMargin() const;
    // The height that the text needs in a cell of this width, including its margins.
    double getLineFeedHeight(double width) const;
    // Whether only a part of the text shows.
    bool isCut() const;
    bool isMouseOnText() const;
    // -1 outside the text.
    int getCharIndexAtPoint(double x, double y) const;

    // Releases everything. The cell isn't used again.
    virtual void clear();

    Text shownText() const override;
    void paintContent(platform::Canvas& canvas) override;
    platform::Rect contentBounds() const override;

protected:
    void updateDisplayList(double width, double height) final;
    // Repaints the cell if it has changed. When others draw on the same surface, they have to call
    // `forgetSurface` first.
    virtual void update(double width, double height);
    void forgetSurface() { drawn_.reset(); }
    void defaultAction(Event& event) override;
    bool layoutDependsOn(const DisplayObject&) const override { return false; }

private:
    // Everything that determines what is drawn on the surface.
    struct Ground
    {
        platform::Size size;
        platform::Rect fill;
        std::optional<double> colour;
        double alpha = 1;
        Insets borders;
        Insets borderColours;

        friend bool operator==(const Ground&, const Ground&) = default;
    };

    void changed();
    Ground ground() const;
    void drawGround(const Ground& ground);
    void drawMiddleLines();
    void drawStrikeThrough(double style);
    void placeRangeMark();
    void chooseToolTip();
    void pictureLoaded();

    bool wraps() const;
    bool showsOwnText() const;
    platform::FormattedText formattedText() const;
    const platform::TextFormat& textFormat() const;
    platform::TextRoom room() const;
    // Null without a text.
    const platform::FittedText* fitted() const;
    // The place of the text with its margins.
    platform::Rect textBox() const;

    // These are implemented in VSCellInput.cpp.
    void listenToFingers();
    void showLongPressTip();
    void tapped();
    void doubleTapped();
    void showField();
    void closeField();
    void fieldPressed(Event& event);
    void fieldReleased();
    void cancelSelection();
    void fieldLeft(Event& event);
    void keyPressed(platform::KeyEvent& event);
    void keyReleased(Event& event);
    void pressedAnywhere(Event& event);
    void stopEditing(Event& event, bool commits);

    Text content_;
    // The text that is being edited, with line feeds.
    Text lastHtmlText_;
    Text hyperlinkTip_;
    Ref<VSCompositeFormat> format_;
    std::optional<Insets> outerBorders_;
    std::optional<Ground> drawn_;
    double middleLineStyle_ = kNaN;
    double rangeRatio_ = 0;
    double leftIndent_ = 0;
    double rightIndent_ = 0;

    mutable std::unique_ptr<platform::FittedText> fitted_;
    mutable platform::TextFormat textFormat_;
    platform::Rect textBox_;

    Ref<UITextField2> field_;
    std::unique_ptr<EditListener> editListener_;
    Ref<Image2> picture_;
    Ref<platform::Component> rangeMark_;
    Ref<ToolTip2> tipField_;

    // Whether the format may have changed since `textFormat_` was set.
    mutable bool formatIsNew_ = true;
    // Whether the text has been laid out since the last repaint.
    mutable bool textIsNew_ = false;
    bool html_ = false;
    bool needsContent_ = true;
    bool paintsBorder_ = true;
    bool paintsBackground_ = true;
    bool hasHMiddleLine_ = false;
    bool hasVMiddleLine_ = false;
    bool tipIsFromOutside_ = false;
    bool selectable_ = false;
    bool copyEnabled_ = false;
    bool passesPresses_ = false;
    bool permitsEdit_ = false;
    bool hearsFingers_ = false;
    bool pictureIsLoaded_ = false;
};

}  // namespace fl
