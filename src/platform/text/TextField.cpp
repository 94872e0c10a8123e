#include "platform/text/TextField.h"

#include "platform/data/Numbers.h"
#include "platform/display/Canvas.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/text/Emoji.h"
#include "platform/text/FittedText.h"
#include "platform/text/Markup.h"
#include "platform/text/TextEditor.h"

#include <QTextBoundaryFinder>
#include <QVariant>

namespace platform {

namespace {

const Name kFamily = u"fontFamily";
const Name kSize = u"fontSize";
const Name kWeight = u"fontWeight";
const Name kPosture = u"fontStyle";
const Name kDecoration = u"textDecoration";
const Name kColour = u"color";
const Name kAlign = u"textAlign";
const Name kLeading = u"leading";
const Name kPaddings[] = {u"paddingLeft", u"paddingTop", u"paddingRight", u"paddingBottom"};
const Name kSelectionColour = u"selectionColor";
const Name kText = u"text";
const Name kScrollLine = u"scrollLine";
const Name kScrollX = u"scrollX";
const Name kSpelling = u"spelling";

constexpr double kPlainSelection = 0xB4D5FE;
constexpr QChar kDot(u'\u2022');
// A character without a width that joins the one before it.
constexpr QChar kJoined(u'\u034F');

std::int32_t colourOrNone(double colour)
{
    return std::isnan(colour) ? -1 : std::int32_t(rgb24(colour));
}

// One dot for each visible character. Indexes stay those of the text.
Text dotsFor(const QString& text)
{
    QString dots(text.size(), kJoined);
    QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, text);
    for (qsizetype at = 0; at >= 0 && at < text.size(); at = characters.toNextBoundary())
        dots[at] = kDot;
    const Emoji emoji(text);
    for (const Emoji::Part& part : emoji.parts())
        std::fill(dots.begin() + part.begin + 1, dots.begin() + part.end, kJoined);
    return Text(dots);
}

}  // namespace

TextField::TextField()
    : editable_(false),
      selectable_(false),
      multiline_(false),
      wraps_(false),
      shortens_(false),
      masked_(false),
      padded_(false),
      centred_(false),
      cut_(false)
{
    content_.text = u"";
}

TextField::~TextField() = default;

TextEditor& TextField::editor()
{
    if (!editor_)
        editor_ = std::make_unique<TextEditor>(*this);
    return *editor_;
}

// ---- Content.

void TextField::setText(const Text& text)
{
    if (content_.runs.empty() && content_.text.string() == text.string())
        return;
    setContent({text.orElse(u""), {}});
}

void TextField::setMarkup(const Text& markup)
{
    setContent(readMarkup(markup));
}

void TextField::replaceText(int begin, int end, const Text& with)
{
    const int length = int(text().length());
    begin = std::clamp(begin, 0, length);
    end = std::clamp(end, begin, length);
    FormattedText content = content_;
    content.replace(begin, end, with.view());
    setContent(std::move(content));
}

void TextField::setContent(FormattedText content)
{
    // What was selected as a whole is to be typed over, however long it is now.
    const bool isSelected = selectionBegin() == 0 && selectionEnd() > 0 && selectionEnd() == text().length();
    const Text before = std::exchange(content_, std::move(content)).text;
    if (editor_)
        editor_->textReplaced();
    contentChanged(before);
    if (isSelected)
        select(int(text().length()), 0);
}

void TextField::contentChanged(const Text& before)
{
    sizeChanged();
    if (text() != before)
        tellChange(kText, before, text());
}

void TextField::sizeChanged()
{
    lookChanged();
    requestMeasure();
}

void TextField::lookChanged()
{
    layout_.reset();
    surfaceChanged();
}

// ---- Format.

TextFormat TextField::format() const
{
    TextFormat format = format_ ? *format_ : TextFormat();
    const auto flag = [&](std::optional<bool>& member, Name key, QStringView on) {
        if (!member)
            member = style(key).text() == on;
    };
    if (format.family.isNone())
        format.family = styleText(kFamily);
    if (std::isnan(format.size))
        format.size = styleNumber(kSize);
    if (std::isnan(format.colour))
        format.colour = styleNumber(kColour);
    if (std::isnan(format.leading))
        format.leading = styleNumber(kLeading);
    flag(format.bold, kWeight, u"bold");
    flag(format.italic, kPosture, u"italic");
    flag(format.underline, kDecoration, u"underline");
    flag(format.strikeThrough, kDecoration, u"line-through");
    if (!format.align) {
        const Text align = styleText(kAlign);
        format.align = align == u"center"  ? TextAlign::center
                       : align == u"right" ? TextAlign::right
                                           : TextAlign::left;
    }
    return format;
}

void TextField::setFormat(const TextFormat& format)
{
    const TextFormat now = format.over(format_ ? *format_ : TextFormat());
    const std::vector<TextRun> runs = content_.runs;
    for (TextRun& run : content_.runs)
        run.format = format.over(run.format);
    if (format_ && *format_ == now && content_.runs == runs)
        return;
    format_ = std::make_unique<TextFormat>(now);
    sizeChanged();
}

void TextField::setFormat(const TextFormat& format, int begin, int end)
{
    const std::vector<TextRun> before = content_.runs;
    content_.format(begin, end, format);
    if (content_.runs != before)
        sizeChanged();
}

void TextField::styleChanged(Name key)
{
    Component::styleChanged(key);
    lookChanged();
}

// ---- Modes.

void TextField::setEditable(bool editable)
{
    if (editable_ == editable)
        return;
    finishComposing();
    editable_ = editable;
    setCanFocus(editable_ || selectable_);
    lookChanged();
    if (hasFocus())
        Keyboard::updateSoftKeyboard();
}

void TextField::setSelectable(bool selectable)
{
    if (selectable_ == selectable)
        return;
    selectable_ = selectable;
    setCanFocus(editable_ || selectable_);
}

void TextField::setWraps(bool wraps)
{
    if (wraps_ == wraps)
        return;
    wraps_ = wraps;
    sizeChanged();
}

void TextField::setShortens(bool shortens)
{
    if (shortens_ == shortens)
        return;
    shortens_ = shortens;
    sizeChanged();
}

void TextField::setMasked(bool masked)
{
    if (masked_ == masked)
        return;
    masked_ = masked;
    sizeChanged();
}

void TextField::setPadded(bool padded)
{
    if (padded_ == padded)
        return;
    padded_ = padded;
    sizeChanged();
}

void TextField::setCentred(bool centred)
{
    if (centred_ == centred)
        return;
    centred_ = centred;
    surfaceChanged();
}

void TextField::copyFrom(const TextField& other)
{
    if (other.format_)
        setFormat(*other.format_);
    setSelectable(other.selectable_);
    setMultiline(other.multiline_);
    setWraps(other.wraps_);
    setMasked(other.masked_);
    setContent(other.content_);
    setEditable(other.editable_);
    setEnabled(other.isEnabled());
    if (const Value spelling = other.ownStyle(kSpelling))
        setStyle(kSpelling, spelling);
    if (!other.editor_)
        return;
    editor().rules = other.editor_->rules;
    select(other.anchor(), other.caret());
}

void TextField::setBackground(double colour)
{
    const std::int32_t now = colourOrNone(colour);
    if (background_ == now)
        return;
    background_ = now;
    surfaceChanged();
}

void TextField::setBorder(double colour)
{
    const std::int32_t now = colourOrNone(colour);
    if (border_ == now)
        return;
    border_ = now;
    surfaceChanged();
}

// ---- Layout.

Edges TextField::insets() const
{
    Edges insets{kInset, kInset, kInset, kInset};
    if (!padded_)
        return insets;
    insets.left += styleNumber(kPaddings[0], 0);
    insets.top += styleNumber(kPaddings[1], 0);
    insets.right += styleNumber(kPaddings[2], 0);
    insets.bottom += styleNumber(kPaddings[3], 0);
    return insets;
}

Rect TextField::room() const
{
    const Edges insets = this->insets();
    return {insets.left, insets.top, std::max(width() - insets.left - insets.right, 0.0),
            std::max(height() - insets.top - insets.bottom, 0.0)};
}

FormattedText TextField::shown() const
{
    FormattedText shown = content_;
    if (editor_)
        editor_->addComposed(shown);
    if (masked_)
        shown.text = dotsFor(shown.text.string());
    return shown;
}

const TextLayout& TextField::layout() const
{
    if (layout_)
        return *layout_;
    const double room = this->room().width;
    const TextFormat format = this->format();
    const FormattedText shown = this->shown();
    // Before the field has a width, the whole text counts.
    const bool isPlaced = width() > 0;
    cut_ = false;
    if (showsOneLine() && isPlaced) {
        const FittedText fitted(shown, format, {.width = room, .height = 0});
        cut_ = fitted.isCut;
        layout_ = std::make_unique<TextLayout>(fitted.layout);
    } else {
        // A text that can be edited is shown in full.
        const int longest = editable_ ? std::numeric_limits<int>::max() : TextLayout::kLongestText;
        layout_ = std::make_unique<TextLayout>(shown, format, wraps_ && isPlaced ? room : kNaN, longest);
    }
    layout_->alignIn(room);
    return *layout_;
}

bool TextField::isCut() const
{
    return showsOneLine() && !text().isEmpty() && (layout(), cut_);
}

Point TextField::origin() const
{
    const Rect room = this->room();
    const double spare = centred_ && !multiline_ ? std::max((room.height - layout().height()) / 2, 0.0) : 0;
    if (!editor_)
        return {room.x, room.y + spare};
    return {room.x - scrollX(), room.y + spare - lines()[std::size_t(scrollLine())].y};
}

double TextField::textWidth() const
{
    return text().isEmpty() ? 0 : layout().width();
}

double TextField::textHeight() const
{
    return text().isEmpty() ? 0 : layout().height();
}

int TextField::characterAt(Point point) const
{
    return text().isEmpty() ? -1 : layout().characterAt(point - origin());
}

Text TextField::linkAt(Point point) const
{
    const int index = characterAt(point);
    return index < 0 ? Text() : content_.formatAt(index).link;
}

double TextField::baseline() const
{
    return text().isEmpty() ? kNaN : origin().y + lines().front().ascent;
}

void TextField::setActualSize(double width, double height)
{
    const double before = this->width();
    Component::setActualSize(width, height);
    if (!layout_ || before == this->width())
        return;
    if (wraps_ || showsOneLine())
        layout_.reset();
    else
        layout_->alignIn(room().width);
}

void TextField::measure()
{
    const Edges insets = this->insets();
    const double aroundWidth = insets.left + insets.right + kAround.width - 2 * kInset;
    const double aroundHeight = insets.top + insets.bottom + kAround.height - 2 * kInset;
    measuredAt_ = float(width());
    Size size{textWidth(), textHeight()};
    // A text that is cut off or takes several lines may now want another size.
    if ((wraps_ || showsOneLine()) && !text().isEmpty() && (cut_ || lines().size() > 1)) {
        const TextLayout whole(shown(), format());
        size.width = whole.width();
        size.height = wraps_ ? size.height : whole.lines().front().height;
    }
    setMeasured(size.width + aroundWidth, size.height + aroundHeight);
}

void TextField::updateDisplayList(double width, double)
{
    // The height depends on the width that the layout gave it.
    if (wraps_ && measuredAt_ != float(width))
        requestMeasure();
}

// ---- Selection and scrolling.

int TextField::selectionBegin() const
{
    return editor_ ? editor_->begin() : 0;
}

int TextField::selectionEnd() const
{
    return editor_ ? editor_->end() : 0;
}

int TextField::caret() const
{
    return editor_ ? editor_->caret() : 0;
}

bool TextField::isBlank() const
{
    return text().isEmpty() && !(editor_ && editor_->isComposing());
}

bool TextField::isComposing() const
{
    return editor_ && editor_->isComposing();
}

bool TextField::isInterrupted() const
{
    return (editor_ && editor_->isInterrupted()) || Stage::current()->pointer().isDown();
}

void TextField::finishComposing()
{
    if (editor_)
        editor_->finishComposing();
}

Text TextField::textWith(const QString& word) const
{
    return Text(QString(text().string()).insert(caret(), word));
}

Text TextField::selectedText() const
{
    return Text(text().view().mid(selectionBegin(), selectionEnd() - selectionBegin()));
}

void TextField::select(int anchor, int caret)
{
    editor().select(anchor, caret);
}

int TextField::maxScrollLine() const
{
    if (text().isEmpty())
        return 0;
    const double hidden = layout().height() - room().height;
    int line = 0;
    while (line + 1 < int(lines().size()) && lines()[std::size_t(line)].y < hidden)
        ++line;
    return line;
}

int TextField::scrollLine() const
{
    return editor_ && editor_->scrollLine > 0 ? std::min(editor_->scrollLine, maxScrollLine()) : 0;
}

void TextField::setScrollLine(int line)
{
    const int before = scrollLine();
    line = std::clamp(line, 0, maxScrollLine());
    if (line == before)
        return;
    editor().scrollLine = line;
    tellChange(kScrollLine, before, line);
    surfaceChanged();
}

double TextField::scrollX() const
{
    if (!editor_ || editor_->scrollX == 0)
        return 0;
    // Leaves room for the caret after the last character.
    const double hidden = std::max(layout().width() + 1 - room().width, 0.0);
    return layout().isFromRight() ? std::clamp(editor_->scrollX, -hidden, 0.0)
                                  : std::clamp(editor_->scrollX, 0.0, hidden);
}

void TextField::setScrollX(double x)
{
    const double before = scrollX();
    editor().scrollX = x;
    if (scrollX() == before)
        return;
    tellChange(kScrollX, before, scrollX());
    surfaceChanged();
}

void TextField::setPermitted(const Text& characters)
{
    editor().rules.permitted = characters;
}

void TextField::setMaxLength(int length)
{
    editor().rules.maxLength = length;
}

void TextField::setKeyboardType(KeyboardType type)
{
    editor().rules.keyboardType = type;
}

void TextField::setReturnKey(ReturnKey returnKey)
{
    editor().rules.returnKey = returnKey;
}

void TextField::aimText(int from, int length)
{
    // An input method isn't told what is selected in a password, but its user means that.
    if (!masked_ || anchor() == caret())
        select(caret() + from, caret() + from + length);
}

QVariant TextField::inputAnswer(Qt::InputMethodQuery query) const
{
    switch (query) {
        case Qt::ImHints: {
            Qt::InputMethodHints hints = multiline_ ? Qt::ImhMultiLine : Qt::ImhNone;
            if (masked_)
                hints |= Qt::ImhHiddenText | Qt::ImhSensitiveData | Qt::ImhNoPredictiveText;
            if (editor_ && editor_->rules.keyboardType == KeyboardType::url)
                hints |= Qt::ImhUrlCharactersOnly | Qt::ImhNoPredictiveText;
            // What is no word, such as the name of an account, is neither corrected nor begun with a capital.
            if (style(kSpelling) == Value(false))
                hints |= Qt::ImhNoPredictiveText | Qt::ImhNoAutoUppercase;
            return int(hints);
        }
        case Qt::ImEnterKeyType:
            return int(editor_ && editor_->rules.returnKey == ReturnKey::next ? Qt::EnterKeyNext
                                                                              : Qt::EnterKeyDefault);
        case Qt::ImSurroundingText:
            return masked_ ? QString() : text().string();
        case Qt::ImCurrentSelection:
            return masked_ ? QString() : selectedText().string();
        case Qt::ImCursorPosition:
            return masked_ ? 0 : caret();
        case Qt::ImAnchorPosition:
            return masked_ ? 0 : anchor();
        // A soft keyboard erases only what it is told of.
        case Qt::ImTextBeforeCursor:
            return masked_ ? QVariant(QString(caret(), u'*')) : QVariant();
        case Qt::ImTextAfterCursor:
            return masked_ ? QVariant(QString()) : QVariant();
        default:
            return {};
    }
}

void TextField::receiveText(const Text& text)
{
    editor().receive(text);
}

void TextField::composeText(const Text& text, int caret)
{
    editor().compose(text, caret);
}

Rect TextField::caretRect() const
{
    const Rect caret = layout().caret(editor_ ? editor_->shownCaret() : 0);
    const Point at = origin();
    return {at.x + caret.x, at.y + caret.y, caret.width, caret.height};
}

void TextField::defaultAction(Event& event)
{
    if (event.type == on::focusIn || event.type == on::focusOut)
        lookChanged();
    if (isEnabled() && (editable_ || selectable_))
        editor().react(event);
}

// ---- Painting.

bool TextField::hits(Point local) const
{
    return Rect{0, 0, width(), height()}.contains(local);
}

Rect TextField::contentBounds() const
{
    const bool isBare = text().isEmpty() && background_ < 0 && border_ < 0 && !hasFocus();
    return isBare ? Rect() : Rect{0, 0, width(), height()};
}

void TextField::paintContent(Canvas& canvas)
{
    paintFrame(canvas);
    const bool isEdited = editor_ && hasFocus();
    if (text().isEmpty() && !isEdited)
        return;

    const TextLayout& layout = this->layout();
    const Rect room = this->room();
    const Point at = origin();
    const auto paintText = [&] {
        if (isEdited)
            paintSelection(canvas, at);
        layout.paint(canvas, at, -at.y, height() - at.y);
    };
    // Clipping is expensive, so it is done only when needed. The lowest pixel of a line is always empty.
    if (layout.width() > room.width || at.y < 0 || at.y + layout.height() > height() + 1)
        canvas.clipped({room.x - 1, 0, room.width + 2, height()}, paintText);
    else
        paintText();
}

void TextField::paintFrame(Canvas& canvas) const
{
    const double w = width();
    const double h = height();
    if (background_ >= 0)
        canvas.fill(Rect{0, 0, w, h}, opaque(background_));
    if (border_ < 0)
        return;
    for (const Rect& side :
         {Rect{0, 0, w, 1}, Rect{0, h - 1, w, 1}, Rect{0, 1, 1, h - 2}, Rect{w - 1, 1, 1, h - 2}})
        canvas.fill(side, opaque(border_));
}

void TextField::paintSelection(Canvas& canvas, Point at) const
{
    if (selectionBegin() < selectionEnd()) {
        const QRgb colour = opaque(styleNumber(kSelectionColour, kPlainSelection));
        for (const Rect& box : layout().boxes(selectionBegin(), selectionEnd(), -at.y, height() - at.y))
            canvas.fill(Rect{at.x + box.x, at.y + box.y, box.width, box.height}, colour);
    } else if (editable_) {
        const Rect caret = caretRect();
        const double thickness = std::max(1.0, nearest(densityScale()));
        canvas.fill(Rect{std::floor(caret.x), caret.y, thickness, caret.height}, opaque(format().colour));
    }
}

}  // namespace platform
