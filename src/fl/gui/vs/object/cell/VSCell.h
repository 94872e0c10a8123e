#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/base/UIComponent2.h"
#include "platform/text/TextFormat.h"

#include <memory>
#include <optional>

namespace platform {
class TextLayout;
struct FormattedText;
}  // namespace platform

namespace fl {

class Image2;
class ToolTip2;
class UITextField2;
class VSCompositeFormat;

// Hears of a text that was edited in place. Only `valueChanged` is needed.
struct EditListener
{
    Callback<Text> valueChanged = {};
    // The key, press or loss of the focus that ended the editing.
    Callback<Event&> processEvent = {};
    // What a title is edited from, where that is not what it shows.
    std::function<Text()> getText = {};
};

// The formatted text of every object on a sheet: plain, rich, or a picture in its place. Its owner moves it
// and gives it its size with `setActualSize`.
//
// Tables hold them by the thousand, so a plain one has no children and no listeners: it paints its text
// itself, and lays it out again only when text or font changed. A field lies over it while the text is edited
// or selected.
class VSCell : public UIComponent2
{
    CLASS_NAME(VSCell, UIComponent2, "quorvane.fl.gui.vs.object.VSCell")

public:
    VSCell();
    ~VSCell() override;

    // There is none at first. The format isn't copied: setting the same one again looks at it anew.
    virtual void setFormat(const Ref<VSCompositeFormat>& format);
    const Ref<VSCompositeFormat>& getFormat() const { return format_; }
    // A text that is one html element is rich without being told so.
    virtual void setText(const Text& text, bool html = false);
    virtual Text getText() const { return content_; }
    bool isUseHtmlText() const { return html_; }
    // When it is off, only background and borders show.
    bool needContent() const { return needsContent_; }
    void setNeedContent(bool needs);
    // Takes the place of the text once it has loaded, in the size that the cell has now. None removes it.
    Ref<Image2> loadImage(const Text& url);

    bool isPaintingBorder() const { return paintsBorder_; }
    void setPaintingBorder(bool paints);
    bool isPaintingBG() const { return paintsBackground_; }
    void setPaintingBG(bool paints);
    // The line styles of the object around the cell, on the sides that the cell touches. The background stays
    // inside them.
    void setOuterBorders(const std::optional<Insets>& borders);
    // Whether a line that doesn't fit ends with "..." in every script. One with parts that run from right to
    // left always does.
    void setShortens(bool shortens);
    // Keeps the text away from signs at its sides.
    void setIndents(double left, double right);
    // Both lines share one style. They show from the next repaint on.
    void setHMiddleLineStyle(double style);
    void setVMiddleLineStyle(double style);
    double getMiddleLineStyle() const { return middleLineStyle_; }
    // Where the range mark stands, as a share of the text's width from its end; 0 for none. From the next
    // repaint on.
    virtual void setRangeRatio(double ratio) { rangeRatio_ = ratio; }

    // The cell keeps its tip itself: the whole text where that doesn't fit. A tip from outside stays until
    // `setToolTip` gives the care back, or a hyperlink tip replaces it.
    void setToolTip(const Text& tip);
    void setOutsideToolTip(const Text& tip);
    const Text& hyperlinkTip() const { return hyperlinkTip_; }
    void setHyperlinkTip(const Text& tip) { hyperlinkTip_ = tip; }
    // The target's tip then keeps its lines under a mouse.
    void showToolTip(platform::Component& target);
    void hideToolTip(platform::Component& target);

    void setSelectable(bool selectable);
    // A double tap selects the text.
    void setCopyEnabled(bool enabled) { copyEnabled_ = enabled; }
    // For cells of tables: a press on selected text still reaches the owner.
    void setPassesPresses(bool passes) { passesPresses_ = passes; }
    // Whether the text may be edited. A tap then follows no link.
    bool isPermittedEdit() const { return permitsEdit_; }
    void setPermittedEdit(bool permitted) { permitsEdit_ = permitted; }
    void startEditing(const EditListener& listener);
    virtual bool isEditing() const { return bool(editListener_); }

    // The size of the whole text, also where only its beginning shows; 0 without one.
    virtual double textWidth() const;
    virtual double textHeight() const;
    // The same with the margin around the text.
    platform::Size measuredText() const;
    // What a scaled font adds to the room on each side of the text.
    double sideMargin() const;
    // The height that the text needs, margin included, in a cell of this width.
    double getLineFeedHeight(double width) const;
    bool isMouseOnText() const;
    // -1 beside the text.
    int getCharIndexAtPoint(double x, double y) const;

    // Ends the cell. It isn't used again.
    virtual void clear();

    Text shownText() const override;
    void paintContent(platform::Canvas& canvas) override;
    platform::Rect contentBounds() const override;

protected:
    void updateDisplayList(double width, double height) final;
    // Repaints the cell. The surface is drawn anew only when it would differ; whoever draws on it too calls
    // `forgetSurface` first.
    virtual void update(double width, double height);
    void forgetSurface() { drawn_.reset(); }
    void defaultAction(Event& event) override;
    bool layoutDependsOn(const DisplayObject&) const override { return false; }

private:
    // All that the surface depends on.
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
    // None without a text.
    const platform::TextLayout* layout() const;
    // Where the text stands with its margin.
    platform::Rect textBox() const;

    // Touches, selecting and editing: VSCellInput.cpp.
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
    // The text with its line feeds, as it is edited.
    Text lastHtmlText_;
    Text hyperlinkTip_;
    Ref<VSCompositeFormat> format_;
    std::optional<Insets> outerBorders_;
    std::optional<Ground> drawn_;
    double middleLineStyle_ = kNaN;
    double rangeRatio_ = 0;
    double leftIndent_ = 0;
    double rightIndent_ = 0;

    mutable std::unique_ptr<platform::TextLayout> layout_;
    mutable platform::TextFormat textFormat_;
    mutable double wrapWidth_ = kNaN;
    mutable double cutWidth_ = kNaN;
    mutable double wholeWidth_ = 0;
    mutable int laidOutLength_ = 0;
    // Whether a line that doesn't fit ends with "...", instead of at the edge of the cell.
    mutable bool cutsToFit_ = false;
    mutable bool isShortened_ = false;
    bool shortens_ = false;
    platform::Rect textBox_;

    Ref<UITextField2> field_;
    std::unique_ptr<EditListener> editListener_;
    Ref<Image2> picture_;
    Ref<platform::Component> rangeMark_;
    Ref<ToolTip2> tipField_;

    // Whether the format may say something else than `textFormat_`.
    mutable bool formatIsNew_ = true;
    // Whether the text was laid out since the last repaint.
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
