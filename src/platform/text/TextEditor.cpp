#include "platform/text/TextEditor.h"

#include "platform/base/Clock.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/store/Clipboard.h"
#include "platform/text/Emoji.h"
#include "platform/text/Paragraphs.h"
#include "platform/text/TextField.h"

#include <QGuiApplication>
#include <QInputMethod>
#include <QTextBoundaryFinder>

namespace platform {

namespace {

constexpr std::size_t kMaxSteps = 200;

bool isIn(QStringView set, QChar character)
{
    for (qsizetype i = 0; i < set.size(); ++i) {
        const bool isRange = i + 2 < set.size() && set[i + 1] == u'-';
        if (isRange ? set[i] <= character && character <= set[i + 2] : set[i] == character)
            return true;
        if (isRange)
            i += 2;
    }
    return false;
}

// Makes each line break one CR. For a single line, breaks become blanks, or nothing at the end.
QString withBreaksFor(bool multiline, QString text)
{
    text.replace(QLatin1String("\r\n"), QLatin1String("\r")).replace(u'\n', u'\r');
    if (multiline)
        return text;
    while (text.endsWith(u'\r'))
        text.chop(1);
    return text.replace(u'\r', u' ');
}

class NoComposing : public QObject
{
    bool eventFilter(QObject*, QEvent* event) override { return event->type() == QEvent::InputMethod; }
};

constexpr double kLateCommit = 200;  // milliseconds

// What an input method was last told to forget. Some commit it a moment later all the same, when another
// field may have the focus.
struct Forgotten
{
    Text text;
    double time = 0;
} forgotten;

}  // namespace

void TextEditor::react(Event& event)
{
    if (event.type == on::press)
        press(dynamic_cast<PointerEvent&>(event));
    else if (event.type == on::doubleTap)
        selectWord();
    else if (event.type == on::dragTaken)
        dropDrag();
    else if (event.type == on::keyDown)
        key(dynamic_cast<KeyEvent&>(event));
    else if (event.type == on::focusIn && dynamic_cast<FocusEvent&>(event).byKey && !field_.isMultiline())
        field_.selectAll();
    else if (event.type == on::focusIn)
        scrollToCaret();
    else if (event.type == on::focusOut)
        field_.setScrollX(0);  // a long text is read from its beginning
}

// ---- Selection.

void TextEditor::select(int anchor, int caret)
{
    const int length = int(field_.text().length());
    anchor = std::clamp(anchor, 0, length);
    caret = std::clamp(caret, 0, length);
    aimX_ = kNaN;
    typing_ = false;
    if (anchor_ == anchor && caret_ == caret)
        return;
    anchor_ = anchor;
    caret_ = caret;
    hidden_ = 0;
    scrollToCaret();
    field_.surfaceChanged();
}

void TextEditor::moveTo(int place, bool extend)
{
    select(extend ? anchor_ : place, place);
}

void TextEditor::textReplaced()
{
    const int length = int(field_.text().length());
    anchor_ = std::min(anchor_, length);
    caret_ = std::min(caret_, length);
    hidden_ = 0;
    if (composed_.isFilled())
        dropComposed();
    steps_.clear();
    done_ = 0;
    typing_ = false;
}

void TextEditor::scrollToCaret()
{
    const Rect room = field_.room();
    // A text that is cut shows its beginning until the field has the focus.
    if (room.width < 1 || field_.isCut())
        return;
    const TextLayout& layout = field_.layout();
    const Rect caret = layout.caret(shownCaret());
    // The caret itself takes up a pixel at the end.
    const double x = std::clamp(scrollX, caret.x - room.width + 1, caret.x);
    field_.setScrollX(x);

    const int line = layout.lineOf(shownCaret());
    int first = std::min(scrollLine, line);
    while (first < line && caret.y + caret.height > layout.lines()[std::size_t(first)].y + room.height)
        ++first;
    field_.setScrollLine(first);
}

// ---- Pointer.

void TextEditor::press(const PointerEvent& event)
{
    Stage* stage = field_.stage();
    if (stage && stage->pointer().isThirdPress())
        return field_.selectAll();
    moveTo(field_.layout().placeAt(event.local() - field_.origin()), event.shift);
    if (stage)
        stage->pointer().follow(field_, Handler(&field_, u"drag", [this](Event& move) {
                                    drag(dynamic_cast<PointerEvent&>(move));
                                }));
}

void TextEditor::drag(const PointerEvent& event)
{
    moveTo(field_.layout().placeAt(event.local() - field_.origin()), true);
}

// The finger wanted to scroll, not to select. The field may have gone under it.
void TextEditor::dropDrag()
{
    if (Stage* stage = field_.stage())
        stage->pointer().unfollow(field_);
    select(anchor_, anchor_);
}

void TextEditor::selectWord()
{
    // In a masked text, not even the ends of words may be seen.
    if (field_.isMasked()) {
        field_.selectAll();
        return;
    }
    QTextBoundaryFinder finder(QTextBoundaryFinder::Word, field_.text().string());
    finder.setPosition(caret_);
    const int begin = finder.isAtBoundary() && finder.boundaryReasons() & QTextBoundaryFinder::StartOfItem
                          ? caret_
                          : int(finder.toPreviousBoundary());
    finder.setPosition(std::max(begin, 0));
    const int end = int(finder.toNextBoundary());
    select(std::max(begin, 0), end < 0 ? int(field_.text().length()) : end);
}

// ---- Keys.

void TextEditor::key(KeyEvent& event)
{
    if (moveBy(event))
        return;
    const bool erases = event.code == key::backspace || event.code == key::del;
    if (erases && field_.isEditable())
        erase(event.code == key::del, event.ctrl);
    else if (event.ctrl && !event.alt)
        command(event);
    else if (event.code == key::enter)
        enterPressed(event);
    else if (event.character >= u' ')
        insert(Text(QString(QChar(event.character))));
}

bool TextEditor::moveBy(const KeyEvent& event)
{
    const TextLayout& layout = field_.layout();
    const int line = layout.lineOf(caret_);
    const int length = int(field_.text().length());
    const bool leaves = !event.shift && !event.ctrl && anchor_ != caret_;
    // The arrows point along the screen, not along the text.
    if (event.code == (runsFromRight(field_.text().view(), caret_) ? key::right : key::left)) {
        moveTo(leaves       ? begin()
               : event.ctrl ? layout.wordBefore(caret_)
                            : layout.placeBefore(caret_),
               event.shift);
        return true;
    }
    switch (event.code) {
        case key::left:
        case key::right:
            moveTo(leaves       ? end()
                   : event.ctrl ? layout.wordAfter(caret_)
                                : layout.placeAfter(caret_),
                   event.shift);
            return true;
        case key::home:
            moveTo(event.ctrl ? 0 : layout.lines()[std::size_t(line)].begin, event.shift);
            return true;
        case key::end:
            moveTo(event.ctrl ? length : layout.lineEnd(line), event.shift);
            return true;
        case key::up:
            moveLines(-1, event.shift);
            return true;
        case key::down:
            moveLines(1, event.shift);
            return true;
        case key::pageUp:
        case key::pageDown: {
            const double height = layout.lines()[std::size_t(line)].height;
            const int page = std::max(1, int(field_.room().height / height) - 1);
            moveLines(event.code == key::pageUp ? -page : page, event.shift);
            return true;
        }
        default:
            return false;
    }
}

// Moves straight up or down, keeping its x across shorter lines. Beyond the first and last lines it goes to
// the end.
void TextEditor::moveLines(int lines, bool extend)
{
    const TextLayout& layout = field_.layout();
    const Rect from = layout.caret(caret_);
    const double x = std::isnan(aimX_) ? from.x : aimX_;
    const int line = layout.lineOf(caret_) + lines;
    const int last = int(layout.lines().size()) - 1;
    if (line < 0 && layout.lineOf(caret_) == 0)
        moveTo(0, extend);
    else if (line > last && layout.lineOf(caret_) == last)
        moveTo(int(field_.text().length()), extend);
    else
        moveTo(layout.placeAt({x, layout.lines()[std::size_t(std::clamp(line, 0, last))].y}), extend);
    aimX_ = x;
}

void TextEditor::command(const KeyEvent& event)
{
    switch (event.code) {
        case 'A':
            field_.selectAll();
            break;
        case 'C':
            copy();
            break;
        case 'X':
            if (copy() && field_.isEditable())
                replace(begin(), end(), {});
            break;
        case 'V':
            insert(Clipboard::current().text());
            break;
        case 'Z':
            event.shift ? redo() : undo();
            break;
        case 'Y':
            redo();
            break;
        default:
            break;
    }
}

bool TextEditor::copy() const
{
    if (field_.isMasked() || begin() == end())
        return false;
    Clipboard::current().setText(field_.selectedText());
    return true;
}

// A new line is all that the key does: it closes no dialog.
void TextEditor::enterPressed(KeyEvent& event)
{
    if (field_.isMultiline() && field_.isEditable())
        event.take(field_);
    enter();
}

void TextEditor::enter()
{
    if (!field_.isEditable())
        return;
    if (field_.isMultiline())
        insert(u"\r");
    else
        field_.send(make<Event>(on::enterKey, true));
}

void TextEditor::erase(bool forward, bool word)
{
    const TextLayout& layout = field_.layout();
    int from = begin();
    int to = end();
    if (from == to && forward)
        to = word ? layout.wordAfter(to) : layout.placeAfter(to);
    else if (from == to)
        from = word ? layout.wordBefore(from) : placeOfTyped(layout.placeBefore(from), from);
    if (from < to)
        replace(from, to, {});
}

// Of a letter that was typed in several strokes, such as one with a vowel sign, the last one is taken back.
// In a password nobody would see that.
int TextEditor::placeOfTyped(int begin, int end) const
{
    const QStringView character = field_.text().view().sliced(begin, end - begin);
    const bool isWhole = field_.isMasked() || character.endsWith(u'\n') || !Emoji(character).parts().empty();
    return isWhole || character.size() < 2 ? begin : end - (character.back().isLowSurrogate() ? 2 : 1);
}

// ---- Text.

QString TextEditor::accepted(const Text& text) const
{
    QString result = withBreaksFor(field_.isMultiline(), text.string());
    // Digits of any script count as digits, wide characters as narrow ones, and what Japanese input methods
    // make of a hyphen as one.
    for (QChar& c : result) {
        if (!rules.permitted || isIn(rules.permitted.view(), c))
            continue;
        if (c.isDigit())
            c = QChar(u'0' + c.digitValue());
        else if (c.decompositionTag() == QChar::Wide)
            c = c.decomposition().front();
        else if (c == u'\u2212' || c == u'\u30FC')
            c = u'-';
    }
    result.removeIf([&](QChar c) {
        const bool isBreak = c == u'\r';
        const bool isControl = c < u' ' && c != u'\t' && !isBreak;
        return isControl || (rules.permitted && !isBreak && !isIn(rules.permitted.view(), c));
    });
    if (rules.maxLength > 0) {
        const qsizetype kept = field_.text().length() - (end() - begin());
        const qsizetype room = std::max<qsizetype>(rules.maxLength - kept, 0);
        if (result.size() > room) {
            QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, result);
            characters.setPosition(room);
            result.truncate(Emoji(result).before(
                int(characters.isAtBoundary() ? room : characters.toPreviousBoundary())));
        }
    }
    return result;
}

void TextEditor::insert(const Text& text)
{
    if (!field_.isEditable())
        return;
    const QString with = accepted(text);
    if (with.isEmpty())
        return;
    const Ref<TextInputEvent> event = make<TextInputEvent>();
    event->text = Text(with);
    event->offered = text;
    event->anchor = anchor_;
    event->active = caret_;
    if (field_.send(event))
        replace(begin(), end(), with);
}

void TextEditor::receive(const Text& text)
{
    const Forgotten last = std::exchange(forgotten, {});
    // What it has taken up anew meanwhile, it commits for good.
    if (last.text.isFilled() && text == last.text && text != composed_ &&
        Clock::now() - last.time < kLateCommit)
        return;
    compose(u"", 0);
    insert(text);
    // A soft keyboard may send its return key as text.
    if (!field_.isMultiline() && (text.view().endsWith(u'\n') || text.view().endsWith(u'\r')))
        enter();
}

void TextEditor::compose(const Text& text, int caret)
{
    // What is composed takes the place of the selection, also when it is erased again. Where it may be
    // refused, that is only hidden until something is taken.
    if (text.isFilled() && begin() < end()) {
        if (rules.permitted) {
            const int length = end() - begin();
            select(begin(), begin());
            hidden_ = length;
        } else {
            replace(begin(), end(), {});
        }
    }
    if (composed_.string() == text.string() && composedCaret_ == caret)
        return;
    const Text before = std::exchange(composed_, text);
    composedCaret_ = std::clamp(caret, 0, int(text.length()));
    field_.lookChanged();
    scrollToCaret();
    field_.tellChange(u"composedText", before, text);
    if (before.isNoneOrEmpty() == text.isNoneOrEmpty())
        return;
    if (text.isNoneOrEmpty() && hidden_ > 0)
        select(caret_, caret_ + std::exchange(hidden_, 0));
    // Whatever is pressed or scrolled next, hears a key that ends the edit or moves the caret, or that the
    // focus has left, must read the text as the user sees it. So must a list that such a press closes. When
    // another window gets the focus, some input methods drop the word.
    const Handler finish(&field_, u"finishComposing", [this](Event& event) {
        const auto* key = as<KeyEvent>(&event);
        interrupted_ = !key;
        if (!key || key->code == key::enter || key->code == key::tab ||
            (key::pageUp <= key->code && key->code <= key::down))
            finishComposing();
        interrupted_ = false;
    });
    const auto change = [&](Object* object, Name type) {
        if (object && text.isFilled())
            object->listen(type, finish, {.capture = true, .priority = 1});
        else if (object)
            object->unlisten(type, finish, true);
    };
    for (const Name type : {on::press, on::contextMenu, on::wheel, on::keyDown, on::lostFocus})
        change(Stage::current(), type);
    change(&field_, on::focusOut);
}

void TextEditor::finishComposing()
{
    if (composed_.isNoneOrEmpty())
        return;
    const Text text = composed_;
    dropComposed();
    insert(text);
}

void TextEditor::dropComposed()
{
    // On some systems the input method commits its text when it is told to forget it.
    NoComposing filter;
    qGuiApp->installEventFilter(&filter);
    forgotten = {composed_, Clock::now()};
    compose(u"", 0);
    QGuiApplication::inputMethod()->reset();
}

void TextEditor::addComposed(FormattedText& shown) const
{
    if (composed_.isNoneOrEmpty())
        return;
    TextFormat format;
    format.underline = true;
    shown.replace(begin(), end() + hidden_, composed_.view());
    shown.format(begin(), begin() + int(composed_.length()), format);
}

void TextEditor::replace(int begin, int end, const QString& with)
{
    record({begin, field_.text().string().mid(begin, end - begin), with, caret_});
    put(begin, end, with, begin + int(with.size()));
}

void TextEditor::put(int begin, int end, const QString& with, int caret)
{
    const Text before = field_.text();
    field_.content_.replace(begin, end, with);
    anchor_ = caret_ = caret;
    aimX_ = kNaN;
    field_.contentChanged(before);
    scrollToCaret();
    field_.send(make<Event>(on::change, true));
}

// Characters that are typed in a row are undone together.
void TextEditor::record(Step step)
{
    steps_.resize(done_);
    const bool isTyped = step.removed.isEmpty() && step.inserted.size() == 1;
    Step* last = steps_.empty() ? nullptr : &steps_.back();
    if (isTyped && typing_ && last && last->at + last->inserted.size() == step.at) {
        last->inserted += step.inserted;
        return;
    }
    typing_ = isTyped;
    steps_.push_back(std::move(step));
    if (steps_.size() > kMaxSteps)
        steps_.erase(steps_.begin());
    done_ = steps_.size();
}

void TextEditor::undo()
{
    if (done_ == 0 || !field_.isEditable())
        return;
    typing_ = false;
    const Step step = steps_[--done_];
    put(step.at, step.at + int(step.inserted.size()), step.removed, step.caret);
}

void TextEditor::redo()
{
    if (done_ == steps_.size() || !field_.isEditable())
        return;
    const Step step = steps_[done_++];
    put(step.at, step.at + int(step.removed.size()), step.inserted, step.at + int(step.inserted.size()));
}

}  // namespace platform
