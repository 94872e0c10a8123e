#pragma once

#include "fl/gui/designer/action/DesignSheetActions.h"
#include "fl/util/ZandleFont.h"

namespace fl {

class DropDownControl;
class FormatContainer;

// Shows and sets one property of the formats of all that is selected. It sends nothing: each view reports the
// change of its own format.
class FormatAction : public DesignAction
{
    CLASS_NAME(FormatAction, AnalyzerAction, "quorvane.fl.gui.vs.action.FormatAction")
public:
    static constexpr char16_t DEFAULT_FONT[] = u"Arial";
    static constexpr double DEFAULT_FONT_SIZE = 11;

    // Whether the text is a colour, and neither an expression nor a variable.
    static bool isColor(const Text& text);

    bool isEnabled() const override;
    void checkEnabled() override;
    // Opens its editor, if it has one.
    void actionPerformed(Event* event = nullptr) override;
    Ref<TitleButton> createTitleButton() override;
    List<Text> getIDs() const override;

protected:
    FormatAction(AnalyzerContext* context, const Text& label, const Text& mnemonic, bool toggle,
                 const Text& description);

    // The format is asked for at each use: buttons follow the selection a little later, and a key must not
    // change what was selected before. None while nothing is selected.
    Ref<FormatContainer> currentFormat() const;
    // The font of the first selected object as the author set it, without the sheet's scale.
    std::optional<ZandleFont> currentFont() const;
    // The editor stands in the button, and each of its changes is applied.
    void setEditor(const Ref<DropDownControl>& editor);

    virtual bool isSupported(VSObject& object, const FormatContainer& format) const;
    virtual void populateFormat(const FormatContainer& format) {}
    virtual void populateNoFormat() { setSelected(false); }
    virtual void apply(FormatContainer& format) {}

    // A group has no text of its own, but its children may.
    static bool isBareGroup(VSObject& object);

private:
    // None while an undo may still bring another one.
    Ref<FormatContainer> formatToChange() const;
    void editorChanged();
    void ensureFont(FormatContainer& format) const;

    Ref<DropDownControl> editor_;
};

class TextFormatAction : public FormatAction
{
    CLASS_NAME(TextFormatAction, FormatAction, "quorvane.fl.gui.vs.action.TextFormatAction")
protected:
    using FormatAction::FormatAction;

    bool isSupported(VSObject& object, const FormatContainer& format) const override;
    // Whether it can format a chart as a whole. The texts in a chart it always can.
    virtual bool isChartSupported() const { return false; }
};

}  // namespace fl
