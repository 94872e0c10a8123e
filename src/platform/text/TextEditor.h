#pragma once

#include "platform/display/InputEvents.h"
#include "platform/text/FormattedText.h"

#include <vector>

namespace platform {

class TextField;
enum class KeyboardType : std::uint8_t;
enum class ReturnKey : std::uint8_t;

// What a field needs while its text is edited, selected or scrolled: the caret and selection, the steps that
// can be undone, and what keys, the pointer and the input method do.
class TextEditor
{
public:
    explicit TextEditor(TextField& field) : field_(field) {}

    // The default action of an event that the field was sent.
    void react(Event& event);
    // Inserts text as if it had been typed: reduced to what the field permits, and announced before it goes
    // in.
    void insert(const Text& text);
    void receive(const Text& text);
    void compose(const Text& text, int caret);
    // Commits the text that is being composed as it stands.
    void finishComposing();
    bool isComposing() const { return composed_.isFilled(); }
    // Whether the text that was being composed is ended by something else than a key.
    bool isInterrupted() const { return interrupted_; }
    // Inserts the text that is being composed into what the field shows.
    void addComposed(FormattedText& shown) const;

    void select(int anchor, int caret);
    int begin() const { return std::min(anchor_, caret_); }
    int end() const { return std::max(anchor_, caret_); }
    int caret() const { return caret_; }
    // The index of the caret in what the field shows.
    int shownCaret() const { return composed_.isFilled() ? begin() + composedCaret_ : caret_; }
    // To be called when code has set another text.
    void textReplaced();
    void scrollToCaret();

    struct Rules
    {
        Text permitted;
        int maxLength = 0;
        KeyboardType keyboardType{};
        ReturnKey returnKey{};
    } rules;
    int scrollLine = 0;
    double scrollX = 0;

private:
    struct Step
    {
        int at;
        QString removed;
        QString inserted;
        int caret;
    };

    void press(const PointerEvent& event);
    void drag(const PointerEvent& event);
    void dropDrag();
    void selectWord();

    void key(KeyEvent& event);
    void command(const KeyEvent& event);
    bool moveBy(const KeyEvent& event);
    void moveLines(int lines, bool extend);
    void moveTo(int place, bool extend);
    void enterPressed(KeyEvent& event);
    void enter();
    void erase(bool forward, bool word);
    // Where the last stroke of a character begins that ends here.
    int placeOfTyped(int begin, int end) const;

    QString accepted(const Text& text) const;
    // Makes an edit of the user's, which can be undone.
    void replace(int begin, int end, const QString& with);
    void put(int begin, int end, const QString& with, int caret);
    void record(Step step);
    // False when there is nothing that may be copied.
    bool copy() const;
    void undo();
    void redo();
    // Takes away the text that is being composed, also from the input method.
    void dropComposed();

    TextField& field_;
    int anchor_ = 0;
    int caret_ = 0;
    // The x that moving up and down aims for; NaN after any other step.
    double aimX_ = kNaN;
    Text composed_;
    int composedCaret_ = 0;
    // How many characters behind the caret it hides, which it replaces once it is taken.
    int hidden_ = 0;
    std::vector<Step> steps_;
    // The steps before this index are in the text; those from it on have been undone.
    std::size_t done_ = 0;
    bool typing_ = false;
    bool interrupted_ = false;
};

}  // namespace platform
