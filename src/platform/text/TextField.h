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

// The one light field for labels, cells and inputs. It shows a text or takes one, and changes between the two
// in place. A field without text costs no layout; what editing and selecting need is made at first need.
//
// The look comes from the styles until a format is set; what that says holds from then on. Setting anything
// by code is silent: `change` follows a user's edit only.
class TextField : public Component, public TextReceiver
{
    CLASS_NAME(TextField, Component, "quorvane.TextField")
public:
    // The text stands this far inside the field; a measured field is this much larger than its text.
    static constexpr double kInset = 2;
    static constexpr Size kAround = {5, 4};

    TextField();
    ~TextField() override;

    // Never none. Breaks read back as they were set; Enter and markup make a CR.
    const Text& text() const { return content_.text; }
    virtual void setText(const Text& text);
    void setMarkup(const Text& markup);
    const FormattedText& content() const { return content_; }
    // Neither a text nor one under composition.
    bool isBlank() const;
    void replaceText(int begin, int end, const Text& with);

    // What the whole text looks like, the styles included.
    TextFormat format() const;
    TextFormat formatAt(int index) const { return content_.formatAt(index).over(format()); }
    // For the whole text and all that comes; unset members change nothing.
    void setFormat(const TextFormat& format);
    void setFormat(const TextFormat& format, int begin, int end);

    // Takes text from the user.
    bool isEditable() const override { return editable_; }
    virtual void setEditable(bool editable);
    bool isSelectable() const { return selectable_; }
    void setSelectable(bool selectable);
    // Enter and pasted breaks go into the text.
    bool isMultiline() const { return multiline_; }
    void setMultiline(bool multiline) { multiline_ = multiline; }
    // Breaks lines to fit the width.
    bool wraps() const { return wraps_; }
    void setWraps(bool wraps);
    // Shows one line, and ends it in "..." where it doesn't fit; a text that wraps shows whole.
    bool shortens() const { return shortens_; }
    void setShortens(bool shortens);
    // Whether "..." stands for a part of the text now.
    bool isCut() const;
    // Shows dots; the text is never copied nor read aloud.
    bool isMasked() const { return masked_; }
    void setMasked(bool masked);
    // Adds the padding styles to the inset.
    void setPadded(bool padded);
    // Puts a single line in the middle of the height.
    void setCentred(bool centred);
    // Text, selection, own format and all rules of another field.
    void takeOver(const TextField& other);

    // NaN paints none.
    void setBackground(double colour);
    void setBorder(double colour);

    // The laid-out text, without margins; 0 when there is none.
    double textWidth() const;
    double textHeight() const;
    const std::vector<TextLayout::Line>& lines() const { return layout().lines(); }
    // Points are the field's own; -1 and none where there is nothing.
    int characterAt(Point point) const;
    Text linkAt(Point point) const;

    // The selection runs from its anchor to the caret; reading gives the lower and the higher end.
    int selectionBegin() const;
    int selectionEnd() const;
    int anchor() const { return selectionBegin() + selectionEnd() - caret(); }
    int caret() const;
    Text selectedText() const;
    void select(int anchor, int caret);
    void selectAll() { select(0, int(text().length())); }

    // Lines down and pixels across, held to what there is. A text from right to left goes on at negative
    // ones.
    int scrollLine() const;
    int maxScrollLine() const;
    void setScrollLine(int line);
    double scrollX() const;
    void setScrollX(double x);

    // Characters and ranges, such as "0-9A-F-"; none permits all. Both hold for what the user enters.
    void setPermitted(const Text& characters);
    // 0 is without end.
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
    bool showsOneLine() const { return shortens_ && !wraps_; }
    FormattedText shown() const;
    Edges insets() const;
    // Where the text is seen.
    Rect room() const;
    // Where it begins, which scrolling moves.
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
