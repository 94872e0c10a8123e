/*
 * Draws a cell made of a background, borders and either a text or a picture, with optional
 * strike-through, middle lines and a range mark. Setters store values and ask for a new layout;
 * the work is done in update(), which fits the text, places it, redraws the ground if needed and
 * adds the mark. The fitted text is kept until the content, the text format or the available room
 * changes. paintContent() relies on the position that update() stored, so a change that affects
 * the text has to lead to an update.
 */
#include "fl/gui/vs/object/cell/VSCell.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/object/output/ServerPictures.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/util/Codings.h"
#include "fl/widget/image/Image2.h"
#include "fl/widget/text/UITextField2.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/Icon.h"
#include "platform/display/Canvas.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"
#include "platform/text/FittedText.h"
#include "platform/text/Markup.h"

namespace fl {

using GUITool::getLineWidth;
using platform::FittedText;
using platform::TextLayout;

namespace {

constexpr double kInset = platform::TextField::kInset;
// The size of the range mark beside text of the default size.
constexpr double kRangeMarkSize = 10;

Insets bordersOf(const Ref<VSCompositeFormat>& format)
{
    return format ? format->getBorders().value_or(Insets()) : Insets();
}

Insets borderColoursOf(const VSCompositeFormat& format)
{
    // A side without a colour of its own gets the default one. The order is top, left, bottom,
    // right, as in Insets.
    const BorderColors colours = format.getBorderColors().value_or(BorderColors());
    const auto set = [](double colour) {
        return std::isnan(colour) ? VSAssemblyInfo::DEFAULT_BORDER_COLOR : colour;
    };
    return {set(colours.topColor), set(colours.leftColor), set(colours.bottomColor), set(colours.rightColor)};
}

double strikeStyleOf(const VSCompositeFormat& format)
{
    const std::optional<ZandleFont> font = format.getFont();
    return font ? GUITool::getStrikeStyle(*font) : 0;
}

// More characters than a cell can ever show. The rest of a huge text is never laid out.
double mostCharacters(double width, double height, double fontSize)
{
    // For 200 by 50 at font size 10 this gives 10000 / 20 = 500, so 4500 characters. An empty cell
    // gets 4000, and the upper bound keeps the result small enough for an int.
    const double count = width * height / (0.2 * fontSize * fontSize);
    return 4000 + (count > 0 ? std::min(count, 1e6) : 0);
}

// The text format for cells that have no format, or one without a font.
const platform::TextFormat& plainFormat()
{
    static const platform::TextFormat format{.family = VSFormat::DEFAULT_FONT,
                                             .size = VSFormat::DEFAULT_FONT_SIZE,
                                             .colour = 0,
                                             .bold = false,
                                             .italic = false,
                                             .underline = false,
                                             .align = platform::TextAlign::left};
    return format;
}

}  // namespace

VSCell::VSCell() : UIComponent2(false, false, true)
{
    setHitWhole(true);
}

VSCell::~VSCell() = default;

void VSCell::clear()
{
    // This listener sits on the stage and not on a child, so removing the children wouldn't end
    // it.
    if (isEditing() && stage())
        stage()->unlisten(platform::on::press, Handler(this, &VSCell::pressedAnywhere), true);
    editListener_.reset();
    field_.reset();
    picture_.reset();
    rangeMark_.reset();
    removeAllChildren();
    format_.reset();
    outerBorders_.reset();
    VSCell::setText({});
    requestLayout();
}

// ---- Content.

void VSCell::setFormat(const Ref<VSCompositeFormat>& format)
{
    // The format is just marked as new here; textFormat() converts it when it is next needed.
    // Passing the same object again counts as new too.
    format_ = format;
    formatIsNew_ = true;
    requestLayout();
}

void VSCell::setText(const Text& text, bool html)
{
    // Text wrapped in a whole html element is treated as markup whatever the flag says, and loses
    // its line feeds.
    const bool isElement = text.view().startsWith(u"<html>") && text.view().endsWith(u"</html>");
    const Text content = isElement ? Text(QString(text.string()).remove(u'\n')) : text;
    html = html || isElement;
    if (html)
        lastHtmlText_ = text;
    // Compares the text after the line feeds are gone, so two texts that differ in nothing else
    // count as equal and keep the layout.
    if (content == content_ && html == html_)
        return;

    if (!tipIsFromOutside_)
        setToolTip({});
    // Dropping the fitted text makes fitted() lay it out again. An open field is closed unless
    // someone is editing in it.
    content_ = content;
    html_ = html;
    fitted_.reset();
    if (!VSCell::isEditing())
        closeField();
    changed();
}

void VSCell::setNeedContent(bool needs)
{
    if (std::exchange(needsContent_, needs) != needs)
        changed();
}

void VSCell::setPaintingBorder(bool paints)
{
    if (std::exchange(paintsBorder_, paints) != paints)
        requestLayout();
}

void VSCell::setPaintingBG(bool paints)
{
    if (std::exchange(paintsBackground_, paints) != paints)
        requestLayout();
}

void VSCell::setOuterBorders(const std::optional<Insets>& borders)
{
    if (std::exchange(outerBorders_, borders) != borders)
        requestLayout();
}

// Both middle lines share one style, so the later of the two calls decides for both.
void VSCell::setHMiddleLineStyle(double style)
{
    middleLineStyle_ = style;
    hasHMiddleLine_ = true;
}

void VSCell::setVMiddleLineStyle(double style)
{
    middleLineStyle_ = style;
    hasVMiddleLine_ = true;
}

void VSCell::changed()
{
    surfaceChanged();
    requestLayout();
}

Ref<Image2> VSCell::loadImage(const Text& url)
{
    // An empty address takes the picture away. The listener goes first, so that a picture that
    // completes late can't mark the cell as showing one.
    if (url.isNone()) {
        if (picture_) {
            picture_->unlisten(platform::on::complete, Handler(this, &VSCell::pictureLoaded));
            removeChild(std::exchange(picture_, {}).get());
            pictureIsLoaded_ = false;
            changed();
        }
        return {};
    }

    // The picture is made once and reused for later addresses. It stays hidden until it is
    // complete, and lets the pointer through to the cell.
    if (!picture_) {
        picture_ = make<Image2>();
        picture_->setVisible(false);
        picture_->setTakesPointer(false);
        picture_->setChildrenTakePointer(false);
        picture_->listen(platform::on::complete, Handler(this, &VSCell::pictureLoaded));
        // The text takes the place of the picture, which may show an older value.
        picture_->listen(platform::on::failed, Handler(this, u"failed", [this] {
                             // This listener isn't removed along with the picture, so a late
                             // failure can arrive after it is gone.
                             if (!picture_)
                                 return;
                             pictureIsLoaded_ = false;
                             picture_->setVisible(false);
                             // A text that is already there is kept; the message is for cells that
                             // would otherwise be blank.
                             if (!content_.isFilled())
                                 VSCell::setText(ContextManager::getString(kPictureNotLoaded));
                             changed();
                         }));
        addChild(picture_);
    }
    const Insets outer = outerBorders_.value_or(Insets());
    // Without outer borders one unit is left free at the left and the top.
    const double left = outerBorders_ ? getLineWidth(outer.left) : 1;
    const double top = outerBorders_ ? getLineWidth(outer.top) : 1;
    picture_->move(left, top);
    picture_->setActualSize(width() - left - getLineWidth(outer.right),
                            height() - top - getLineWidth(outer.bottom));
    // Comes after the listeners and the size, so even a picture that completes at once is handled.
    picture_->setSource(url);
    return picture_;
}

void VSCell::pictureLoaded()
{
    // Remains set while a next address loads, so the text stays hidden during that time. A failure
    // or an empty address resets it.
    pictureIsLoaded_ = true;
    picture_->setVisible(!VSCell::isEditing());
    changed();
}

// ---- The text.

bool VSCell::wraps() const
{
    return format_ && format_->isWrapping();
}

bool VSCell::showsOwnText() const
{
    // Text gives way to a loaded picture and to a field, which shows the text itself.
    return needsContent_ && content_.isFilled() && !pictureIsLoaded_ && !field_;
}

platform::FormattedText VSCell::formattedText() const
{
    return html_ ? platform::readMarkup(content_)
                 : platform::FormattedText{Tool::convertHTMLSymbol(content_).orElse(u""), {}};
}

const platform::TextFormat& VSCell::textFormat() const
{
    // Converts a new format at most once. The fitted text is dropped only if the result differs,
    // so setting an equal format costs no new layout.
    if (std::exchange(formatIsNew_, false)) {
        platform::TextFormat now = plainFormat();
        if (format_)
            VSUtil::setTextFormat(now, *format_);
        if (now != textFormat_) {
            textFormat_ = std::move(now);
            fitted_.reset();
        }
    }
    return textFormat_;
}

platform::TextRoom VSCell::room() const
{
    constexpr double kEndless = std::numeric_limits<double>::infinity();
    // A cell that has no width yet gets endless room, which lets its text be measured at its
    // natural size.
    if (width() <= 0)
        return {.width = kEndless};
    const Insets borders = bordersOf(format_);
    const double width = this->width() - getLineWidth(borders.left) - getLineWidth(borders.right) + 1 -
                         2 * (kInset + sideMargin()) - leftIndent_ - rightIndent_;
    const double height = this->height() - getLineWidth(borders.top) - kInset;
    return {std::max(width, 0.0), height, wraps()};
}

const FittedText* VSCell::fitted() const
{
    if (!content_.isFilled())
        return nullptr;
    // Has to come before the test of fitted_, because a new format can drop the fitted text.
    const platform::TextFormat& format = textFormat();
    const platform::TextRoom room = this->room();
    if (!fitted_ || fitted_->room != room) {
        platform::FormattedText text = formattedText();
        // The limit follows the size of the cell, and the cut is made on the copy, leaving the
        // content whole.
        const int longest = int(mostCharacters(width(), height(), format.size));
        if (text.text.length() > longest)
            text.replace(longest, int(text.text.length()), u"");
        fitted_ = std::make_unique<FittedText>(FittedText::cached(text, format, room));
        // Endless room has no right edge to align to.
        if (width() > 0)
            fitted_->layout.alignIn(room.width);
        textIsNew_ = true;
    }
    return fitted_.get();
}

void VSCell::setIndents(double left, double right)
{
    if (left == leftIndent_ && right == rightIndent_)
        return;
    leftIndent_ = left;
    rightIndent_ = right;
    changed();
}

double VSCell::sideMargin() const
{
    // Widens the inset at the sides as the font scale grows: a scale of 1.5 adds half of kInset,
    // cut to a whole number. At 1 or below nothing is added.
    const double scale = format_ ? format_->getRScaleFont() : 1;
    return scale > 1 ? std::trunc(kInset * (scale - 1)) : 0;
}

Rect VSCell::textBox() const
{
    const Insets borders = bordersOf(format_);
    const double left = getLineWidth(borders.left) + sideMargin() + leftIndent_;
    const double w = std::trunc(width());
    const double h = std::trunc(height());
    // Reads the fitted text as it stands, without fitting it, so callers run fitted() first to get
    // the right height.
    const double spare = h - (fitted_ ? fitted_->layout.height() : 0) - 2 * kInset;
    const double alignment = format_ ? format_->getAlignment() : kNaN;
    // Without an alignment the text stands at the top, and so does wrapped text while it is being
    // edited.
    const bool isTop = std::isnan(alignment) || (VSCell::isEditing() && wraps());

    double top = 0;
    switch (isTop ? ZandleConstants::V_TOP : platform::toInt32(alignment) & ZandleConstants::V_MASK) {
        case ZandleConstants::V_TOP:
            top = getLineWidth(borders.top);
            break;
        case ZandleConstants::V_CENTER:
            // With a height of 30, a text of 20 and an inset of 2, the spare room is 6 and the box
            // starts at 3. The bound of minus two insets lets a tight text use up the insets; one
            // that is larger still starts at the top border, so that its beginning shows.
            top = spare > -2 * kInset ? spare / 2 : getLineWidth(borders.top);
            break;
        case ZandleConstants::V_BOTTOM:
            top = spare > -2 * kInset
                      ? std::max(std::trunc(spare - getLineWidth(borders.bottom) - getLineWidth(borders.top)),
                                 -kInset)
                      : getLineWidth(borders.top);
            break;
    }
    return {left, top, w - left - getLineWidth(borders.right) - sideMargin() - rightIndent_ + 1, h + 1 - top};
}

double VSCell::textWidth() const
{
    return fitted() ? fitted_->whole.width : 0;
}

double VSCell::textHeight() const
{
    return fitted() ? fitted_->whole.height : 0;
}

double VSCell::textLeft() const
{
    return fitted() ? textBox().x + kInset + fitted_->layout.lines().front().x : 0;
}

platform::Size VSCell::measuredText() const
{
    // The size the cell would need to show the whole text, taken from the unshortened measure.
    return {textWidth() + platform::TextField::kAround.width + 2 * sideMargin(),
            textHeight() + platform::TextField::kAround.height};
}

double VSCell::getLineFeedHeight(double width) const
{
    // Lays the text out anew for the given width instead of the cell's own, and leaves the fitted
    // text alone. NaN stands for no wrapping. An empty text still has the height of the space
    // around it.
    const TextLayout text(formattedText(), textFormat(),
                          wraps() ? width - 2 * (kInset + sideMargin()) : kNaN);
    return (content_.isFilled() ? text.height() : 0) + platform::TextField::kAround.height;
}

bool VSCell::isCut() const
{
    // An overhang of up to two units isn't counted as cut.
    return !pictureIsLoaded_ && fitted() && (fitted_->isCut || fitted_->whole.height > height() + 2);
}

int VSCell::getCharIndexAtPoint(double x, double y) const
{
    if (!fitted())
        return -1;
    const Rect box = textBox();
    // Turns a point in the cell into one in the layout, which starts inside the box by one inset.
    return fitted_->layout.characterAt({x - box.x - kInset, y - box.y - kInset});
}

bool VSCell::isMouseOnText() const
{
    if (!stage())
        return false;
    const platform::Point pointer = stage()->pointer().placeIn(*this);
    return getCharIndexAtPoint(pointer.x, pointer.y) >= 0;
}

Text VSCell::shownText() const
{
    return showsOwnText() ? formattedText().text : Text();
}

Rect VSCell::contentBounds() const
{
    return showsOwnText() ? Rect{0, 0, width(), height()} : Rect();
}

void VSCell::paintContent(platform::Canvas& canvas)
{
    if (!showsOwnText() || !fitted_)
        return;
    const TextLayout& layout = fitted_->layout;
    const platform::Point at{textBox_.x + kInset, textBox_.y + kInset};
    // The last two values are the top and bottom of the cell as seen from the text's own origin.
    const auto paintText = [&] { layout.paint(canvas, at, -at.y, height() - at.y); };
    // Clipping is slow, so it is only done when the text is larger than its room.
    if (layout.width() > textBox_.width - 2 * kInset || at.y + layout.height() > height())
        canvas.clipped({at.x - 1, 0, textBox_.width - 2 * kInset + 1, height()}, paintText);
    else
        paintText();
}

// ---- The repaint.

void VSCell::updateDisplayList(double width, double height)
{
    update(width, height);
}

void VSCell::update(double, double)
{
    // Must come before textBox(), which needs the height of the fitted text. The box is stored
    // next, because the lines, the mark and paintContent() start from it.
    fitted();
    const Rect box = textBox();
    const bool hasMoved = std::exchange(textBox_, box) != box;
    // The exchange stands first so that the flag is reset even when the box has moved as well.
    if (std::exchange(textIsNew_, false) || hasMoved)
        surfaceChanged();
    if (selectable_ || field_)
        showField();
    if (!VSCell::isEditing())
        chooseToolTip();

    const Ground now = ground();
    const double strikeStyle = fitted_ && format_ ? strikeStyleOf(*format_) : 0;
    const bool hasLines = strikeStyle != 0 || (format_ && (hasHMiddleLine_ || hasVMiddleLine_));
    // The lines share the surface with the ground, so with lines it is cleared and drawn anew each
    // time. Without them it is drawn only when something in it has changed.
    if (hasLines || drawn_ != now)
        drawGround(now);
    if (hasLines) {
        drawStrikeThrough(strikeStyle);
        drawMiddleLines();
        forgetSurface();
    }
    placeRangeMark();
}

// Gathers all that the ground depends on into one value, which update() can compare with what was
// drawn last. An unset colour means no background.
VSCell::Ground VSCell::ground() const
{
    Ground ground{.size = {width(), height()}};
    if (!format_)
        return ground;
    if (paintsBorder_) {
        ground.borders = bordersOf(format_);
        // Colours are filled in only for existing borders, so a new colour for borders that aren't
        // there causes no redraw.
        if (ground.borders != Insets())
            ground.borderColours = borderColoursOf(*format_);
    }

    const double colour = paintsBackground_ ? format_->getBackground() : kNaN;
    if (std::isnan(colour))
        return ground;
    // If the object already paints the same translucent background, painting it again would make it too
    // strong.
    const double alpha = format_->getAlpha();
    const Ref<VSCompositeFormat> object = VSUtil::getVSObjectFormat(*this);
    if (object && object->getBackground() == colour && platform::sameNumber(object->getAlpha(), alpha))
        return ground;

    const Insets outer = outerBorders_.value_or(Insets());
    const double left = getLineWidth(outer.left);
    const double top = getLineWidth(outer.top);
    ground.colour = colour;
    // Alpha is a percentage here: 40 becomes 0.4, and a missing one means opaque.
    ground.alpha = std::isnan(alpha) ? 1 : alpha / 100;
    // The fill starts after the full left and top lines, but reaches under half of the right and
    // bottom ones, rounded in their favour: a line of 3 takes 2 off.
    ground.fill = {left, top, std::trunc(width()) - left - std::ceil(getLineWidth(outer.right) / 2.0),
                   std::trunc(height()) - top - std::ceil(getLineWidth(outer.bottom) / 2.0)};
    return ground;
}

void VSCell::drawGround(const Ground& ground)
{
    drawn_ = ground;
    // Asks for an existing surface first, so a cell with nothing to draw doesn't get one just to
    // have it cleared.
    if (surfaceIfAny())
        surface().clear();
    if (ground.colour)
        GUITool::drawBackground(surface(), ground.fill.x, ground.fill.y, ground.fill.width,
                                ground.fill.height, *ground.colour, ground.alpha);
    if (ground.borders != Insets())
        GUITool::drawBorders(surface(), 0, 0, width(), height(), ground.borders, ground.borderColours);
}

void VSCell::drawMiddleLines()
{
    // Draws a box 3 high from the middle down with a style for its top side alone, which leaves a
    // single line. The vertical one does the same with the left side.
    if (hasHMiddleLine_)
        GUITool::drawBorders(surface(), 0, height() / 2, width(), 3, Insets(middleLineStyle_, 0, 0, 0),
                             borderColoursOf(*format_));
    if (hasVMiddleLine_)
        GUITool::drawBorders(surface(), width() / 2, 0, 3, height(), Insets(0, middleLineStyle_, 0, 0),
                             borderColoursOf(*format_));
}

void VSCell::drawStrikeThrough(double style)
{
    if (style == 0 || !needsContent_ || pictureIsLoaded_)
        return;
    for (const TextLayout::Line& line : fitted_->layout.lines()) {
        const double x = textBox_.x + kInset + line.x;
        const double y = textBox_.y + kInset + line.y + line.height / 2;
        // Lines run from top to bottom, so once one is below the cell, the rest are too.
        if (y >= height() - 1)
            break;
        GUITool::drawHBorder(surface(), y, x, std::min(x + line.width, width()), style, textFormat_.colour);
    }
}

void VSCell::placeRangeMark()
{
    // The mark is made when it is first needed, and afterwards hidden instead of removed.
    const bool shows = rangeRatio_ > 0 && fitted_;
    if (shows && !rangeMark_) {
        rangeMark_ = make<platform::Icon>(style(u"rangeIcon"));
        rangeMark_->setTakesPointer(false);
        addChild(rangeMark_);
    }
    if (!rangeMark_)
        return;
    rangeMark_->setVisible(shows);
    if (!shows)
        return;
    const TextLayout::Line& line = fitted_->layout.lines().front();
    const double middle = textBox_.x + kInset + line.x + line.width * (1 - rangeRatio_);
    // Grows with the text but doesn't shrink below its plain size: at twice the default font size
    // it is 20.
    const double size = kRangeMarkSize * std::max(textFormat_.size / VSFormat::DEFAULT_FONT_SIZE, 1.0);
    rangeMark_->setStyle(u"color", textFormat_.colour);
    rangeMark_->move(std::max(middle - size / 2, 0.0), textBox_.y + kInset + (line.height - size) / 2);
    rangeMark_->setActualSize(size, size);
}

// ---- Tips.

void VSCell::setToolTip(const Text& tip)
{
    tipIsFromOutside_ = false;
    Component::setToolTip(Tool::convertHTMLSymbol(tip));
}

void VSCell::setOutsideToolTip(const Text& tip)
{
    // Marks the tip as given by the owner, so setText() doesn't clear it and chooseToolTip()
    // doesn't replace it with the cut text.
    tipIsFromOutside_ = true;
    Component::setToolTip(tip);
}

void VSCell::chooseToolTip()
{
    // The tip of a link goes before all others. It is set through setToolTip(), which also ends
    // the hold of a tip from outside.
    if (hyperlinkTip_.isFilled())
        return setToolTip(hyperlinkTip_);
    if (tipIsFromOutside_)
        return;
    // Tips are read as markup, so plain text has to be escaped.
    Component::setToolTip(!isCut() ? Text() : html_ ? content_ : Tool::escapeHtmlText(formattedText().text));
}

void VSCell::showToolTip(platform::Component& target)
{
    // The listener hangs on the same component that it captures by reference. Its name lets
    // hideToolTip() remove it with an empty handler.
    target.listen(platform::on::tipCreate, Handler(&target, u"cellTip", [&target](Event& event) {
                      ToolTip2::createCustomTip(dynamic_cast<platform::TipEvent&>(event),
                                                {.name = target.toolTip(), .isNameMultiline = true});
                  }));
}

void VSCell::hideToolTip(platform::Component& target)
{
    target.unlisten(platform::on::tipCreate, Handler(&target, u"cellTip", [] {}));
}

}  // namespace fl
