/*
 * Declares the toolbar actions for the name, the size and the style of a font. They share one
 * path: populateFormat() brings the control up to date with the selection, and apply() turns the
 * state of the control into a FontSetting for applySetting(). The name and the size work through
 * combo boxes, while bold, italic and underline are toggles that differ only in a style bit and
 * their labels.
 */
#pragma once

#include "fl/gui/designer/format/FormatAction.h"

namespace fl {

class ComboBox2;
// Declared only, which is enough to name it as a parameter by value. Code that calls
// applySetting() needs the full type.
struct FontSetting;

// Gives all that is selected the font of the first object, with one change.
class FontSettingAction : public TextFormatAction
{
protected:
    using TextFormatAction::TextFormatAction;

    bool isSupported(VSObject& object, const FormatContainer& format) const override;
    bool isChartSupported() const override { return true; }
    // Replaces the `font` member of the setting, so callers leave it empty.
    void applySetting(FormatContainer& format, FontSetting setting) const;
};

// Its list has the font of the selection and those that were chosen last above all the others.
class FontAction : public FontSettingAction
{
    CLASS_NAME(FontAction, FormatAction, "quorvane.fl.gui.vs.action.FontAction")
public:
    // The limit for the remembered names. A current font that isn't one of them stands above them,
    // so up to four names can precede the full list.
    static constexpr int MAX_FONTS = 3;

    explicit FontAction(AnalyzerContext* context = nullptr);

    const Ref<ComboBox2>& fontCB() const { return fontCB_; }
    void initFonts();
    // How many names stand above the full list.
    int fontListIndex() const;
    // Remembers it as one of the last.
    void selectFont(const Text& name);

protected:
    void constructed() override;
    void populateFormat(const FormatContainer& format) override;
    // Leaves currFont_ as it was, so the order of the list doesn't change.
    void populateNoFormat() override { showFont(DEFAULT_FONT); }
    void apply(FormatContainer& format) override;

private:
    void showFont(const Text& name);

    // Made in the constructor, but only set up and filled in constructed().
    const Ref<ComboBox2> fontCB_;
    // The newest first.
    std::vector<Text> lastFonts_;
    // Empty until a format is populated or a font is chosen. Till then fontListIndex() is 0, and
    // the last fonts aren't put on top.
    Text currFont_;
};

class FontSizeAction : public FontSettingAction
{
    CLASS_NAME(FontSizeAction, FormatAction, "quorvane.fl.gui.vs.action.FontSizeAction")
public:
    // Makes no box yet; createBox() has to be called for that.
    explicit FontSizeAction(AnalyzerContext* context = nullptr)
        : FontSettingAction(context, u"Font Size", {}, false, u"fl.action.fontSizeDescription")
    {}

    // Its component, which takes digits.
    Ref<ComboBox2> createBox();
    // Reacts to no key but Enter.
    void actionPerformed(Event* event = nullptr) override;
    List<Text> getIDs() const override;

protected:
    void populateFormat(const FormatContainer& format) override;
    void apply(FormatContainer& format) override;
};

// Switches one bit of the font style. Subclasses supply the bit and the texts, and need no code of
// their own.
class FontStyleAction : public FontSettingAction
{
public:
    bool hasDisabledIcon() const override { return true; }
    void actionPerformed(Event* event = nullptr) override;

protected:
    FontStyleAction(AnalyzerContext* context, int bit, const Text& label, const Text& mnemonic,
                    const Text& description)
        : FontSettingAction(context, label, mnemonic, true, description), bit_(bit)
    {}

    // Goes by the current font, not by the format that is passed in.
    void populateFormat(const FormatContainer&) override { setSelected(hasStyle()); }
    void apply(FormatContainer& format) override;

private:
    bool hasStyle() const;

    const int bit_;
};

class BoldAction : public FontStyleAction
{
    CLASS_NAME(BoldAction, FormatAction, "quorvane.fl.gui.vs.action.BoldAction")
public:
    explicit BoldAction(AnalyzerContext* context = nullptr)
        : FontStyleAction(context, ZandleFont::BOLD, u"Bold", u"Ctrl+B", u"fl.action.boldDescription")
    {}
};

class ItalicAction : public FontStyleAction
{
    CLASS_NAME(ItalicAction, FormatAction, "quorvane.fl.gui.vs.action.ItalicAction")
public:
    explicit ItalicAction(AnalyzerContext* context = nullptr)
        : FontStyleAction(context, ZandleFont::ITALIC, u"Italic", u"Ctrl+I", u"fl.action.italicDescription")
    {}
};

class UnderlineAction : public FontStyleAction
{
    CLASS_NAME(UnderlineAction, FormatAction, "quorvane.fl.gui.vs.action.UnderlineAction")
public:
    explicit UnderlineAction(AnalyzerContext* context = nullptr)
        : FontStyleAction(context, ZandleFont::UNDERLINE, u"Underline", u"Ctrl+U", u"fl.action.underlineDes")
    {}
};

}  // namespace fl
