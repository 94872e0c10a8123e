#pragma once

#include "platform/display/InputEvents.h"
#include "platform/text/FormattedText.h"

#include <vector>

namespace platform {

class TextField;
enum class KeyboardType : std::uint8_t;
enum class ReturnKey : std::uint8_t;

// What a field needs while its text is edited, selected or scrolled: caret and selection, the steps to take
// back, and what keys, pointer and input method do to them.
class TextEditor
{
public:
    explicit TextEditor(TextField& field) : field_(field) {}

    // What follows an event that the field was sent.
    void follow(Event& event);
    // As if typed: held to what the field permits, and announced before it goes in.
    void insert(const Text& text);
    void receive(const Text& text);
    void compose(const Text& text, int caret);
    // What is under composition goes in as it stands.
    void finishComposing();
    bool isComposing() const { return composed_.isFilled(); }
    // Puts the text under composition into what the field shows.
    void addComposed(FormattedText& shown) const;

    void select(int anchor, int caret);
    int begin() const { return std::min(anchor_, caret_); }
    int end() const { return std::max(anchor_, caret_); }
    int caret() const { return caret_; }
    // The place of the caret in what the field shows.
    int shownCaret() const { return composed_.isFilled() ? begin() + composedCaret_ : caret_; }
    // Code has set another text.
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

    void key(const KeyEvent& event);
    void command(const KeyEvent& event);
    bool moveBy(const KeyEvent& event);
    void moveLines(int lines, bool extend);
    void moveTo(int place, bool extend);
    void enter();
    void erase(bool forward, bool word);

    QString accepted(const Text& text) const;
    // The user's edits, which can be taken back.
    void replace(int begin, int end, const QString& with);
    void put(int begin, int end, const QString& with, int caret);
    void record(Step step);
    // False when there is nothing that may be copied.
    bool copy() const;
    void takeBack();
    void doAgain();

    TextField& field_;
    int anchor_ = 0;
    int caret_ = 0;
    // Where moving up and down aims at; NaN after any other step.
    double aimX_ = kNaN;
    Text composed_;
    int composedCaret_ = 0;
    std::vector<Step> steps_;
    // Steps before this one are done, the others were taken back.
    std::size_t done_ = 0;
    bool typing_ = false;
};

}  // namespace platform
