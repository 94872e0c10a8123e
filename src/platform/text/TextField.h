#pragma once

#include "platform/display/Component.h"
#include "platform/display/Keyboard.h"
#include "platform/text/FormattedText.h"
#include "platform/text/TextLayout.h"

#include <memory>

namespace platform {

class TextEditor;

// What the soft keyboard offers beside letters, and what its return key says.
enum class KeyboardType : std::uint8_t { text, url };
enum class ReturnKey : std::uint8_t { standard, next };

// The one light text field for labels, cells and inputs. It either shows a text or takes one, and can change
// between the two at any time. A field without text is never laid out, and what editing and selecting need is
// only made when they begin.
//
// The look comes from the styles, until a format is set that overrides them. Changes by code send no event:
// `change` follows only the user's edits.
class TextField : public Component, public TextReceiver
{
    CLASS_NAME(TextField, Component, "quorvane.TextField")
public:
    // How far inside the field the text stands, and how much larger than its text a measured field is.
    static constexpr double kInset = 2;
    static constexpr Size kAround = {5, 4};

    TextField();
    ~TextField() override;

    // Never none. Line breaks stay as they were set; Enter and markup make a CR.
    const Text& text() const { return content_.text; }
    virtual void setText(const Text& text);
    void setMarkup(const Text& markup);
    const FormattedText& content() const { return content_; }
    // Whether there is neither a text nor one that is being composed.
    bool isBlank() const;
    // Whether a soft keyboard keeps back a word that isn't in the text yet.
    bool isComposing() const;
    // Whether the user does something else than typing now, though it may end a word that is being composed.
    bool isInterrupted() const;
    // Takes the word that is being composed as it stands.
    void finishComposing();
    // What the text would be with a word at the caret.
    Text textWith(const QString& word) const;
    void replaceText(int begin, int end, const Text& with);

    // The format of the whole text, including what comes from the styles.
    TextFormat format() const;
    TextFormat formatAt(int index) const { return content_.formatAt(index).over(format()); }
    // Formats the whole text and all text to come, or only a part. Unset members change nothing.
    void setFormat(const TextFormat& format);
    void setFormat(const TextFormat& format, int begin, int end);

    // Whether the user can change the text.
    bool isEditable() const override { return editable_; }
    virtual void setEditable(bool editable);
    bool isSelectable() const { return selectable_; }
    void setSelectable(bool selectable);
    // Whether Enter and pasted line breaks go into the text.
    bool isMultiline() const { return multiline_; }
    void setMultiline(bool multiline) { multiline_ = multiline; }
    // Whether lines are broken to fit the width.
    bool wraps() const { return wraps_; }
    void setWraps(bool wraps);
    // Whether it shows only one line, ended by "..." where it doesn't fit. So does a field for one line, while
    // it lacks the focus: with it, the text can be scrolled. A text that wraps is never shortened.
    bool shortens() const { return shortens_; }
    void setShortens(bool shortens);
    // Whether a part of the text is replaced by "..." now.
    bool isCut() const;
    // Whether it shows dots. The text then can't be copied and is never read aloud.
    bool isMasked() const { return masked_; }
    void setMasked(bool masked);
    // Whether the padding styles are added to the inset.
    void setPadded(bool padded);
    // Whether a single line stands in the middle of the height.
    void setCentred(bool centred);
    // Takes over the text, selection, format and all rules of another field.
    void copyFrom(const TextField& other);

    // NaN means no background or border.
    void setBackground(double colour);
    void setBorder(double colour);

    // The size of the laid-out text, without margins; 0 without a text.
    double textWidth() const;
    double textHeight() const;
    const std::vector<TextLayout::Line>& lines() const { return layout().lines(); }
    // Points are in the field's coordinates. Where there is no character it is -1, and where there is no link
    // none.
    int characterAt(Point point) const;
    Text linkAt(Point point) const;

    // The selection runs from its anchor to the caret, which may be before or after it. `selectionBegin` is
    // always the lower end.
    int selectionBegin() const;
    int selectionEnd() const;
    int anchor() const { return selectionBegin() + selectionEnd() - caret(); }
    int caret() const;
    Text selectedText() const;
    void select(int anchor, int caret);
    void selectAll() { select(0, int(text().length())); }

    // How far the text is scrolled, in whole lines down and in pixels across, never beyond its end. A text
    // that runs from right to left scrolls to negative pixels.
    int scrollLine() const;
    int maxScrollLine() const;
    void setScrollLine(int line);
    double scrollX() const;
    void setScrollX(double x);

    // The characters that the user may enter, as single ones and ranges, such as "0-9A-F-"; none permits all.
    void setPermitted(const Text& characters);
    // The most characters that the user may enter; 0 is no limit.
    void setMaxLength(int length);

    void setKeyboardType(KeyboardType type);
    void setReturnKey(ReturnKey returnKey);

    void receiveText(const Text& text) override;
    void aimText(int from, int length) override;
    QVariant inputAnswer(Qt::InputMethodQuery query) const override;
    void composeText(const Text& text, int caret) override;
    Rect caretRect() const override;

    double baseline() const override;
    Text shownText() const override { return masked_ ? Text() : text(); }
    bool hits(Point local) const override;
    void setActualSize(double width, double height) override;
    void paintContent(Canvas& canvas) override;
    Rect contentBounds() const override;

protected:
    void measure() override;
    void updateDisplayList(double width, double height) override;
    void styleChanged(Name key) override;
    void defaultAction(Event& event) override;

private:
    friend class TextEditor;

    TextEditor& editor();
    const TextLayout& layout() const;
    bool showsOneLine() const
    {
        return !wraps_ && !hasFocus() && (editable_ ? !multiline_ : shortens_);
    }
    FormattedText shown() const;
    Edges insets() const;
    // The area in which the text shows.
    Rect room() const;
    // The corner of the text, which moves as it scrolls.
    Point origin() const;
    void setContent(FormattedText content);
    void contentChanged(const Text& before);
    void sizeChanged();
    void lookChanged();
    void paintFrame(Canvas& canvas) const;
    void paintSelection(Canvas& canvas, Point at) const;

    FormattedText content_;
    std::unique_ptr<TextFormat> format_;
    std::unique_ptr<TextEditor> editor_;
    mutable std::unique_ptr<TextLayout> layout_;
    float measuredAt_ = 0;
    std::int32_t background_ = -1;
    std::int32_t border_ = -1;
    bool editable_ : 1;
    bool selectable_ : 1;
    bool multiline_ : 1;
    bool wraps_ : 1;
    bool shortens_ : 1;
    bool masked_ : 1;
    bool padded_ : 1;
    bool centred_ : 1;
    mutable bool cut_ : 1;
};

}  // namespace platform
