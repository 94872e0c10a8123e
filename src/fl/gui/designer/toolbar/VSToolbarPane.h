#pragma once

#include "fl/gui/action/ToolbarPane.h"

namespace fl {

class FontAction;
class FormatPainterAction;

// The toolbar of the designer. It decides which buttons there are for the sheet and which for its layouts;
// each action decides when its button is enabled.
class VSToolbarPane : public ToolbarPane
{
    CLASS_NAME(VSToolbarPane, ToolbarPane, "quorvane.fl.gui.vs.VSToolbarPane")
public:
    void contextPaneChanged(bool isLayoutMode);
    bool isPaintFormat() const;
    // Called when the server has named its fonts.
    void initFonts();

    // Puts the format painter away.
    void clearTransaction(bool keep = false) override;
    List<Text> getIDs() const override;

protected:
    void addActions() override;

private:
    Ref<platform::Container> createFontRow(AnalyzerContext* context);
    Ref<platform::Container> createStyleRow(AnalyzerContext* context);
    void addSmall(const Ref<AnalyzerAction>& action, platform::Container& row);

    Ref<FontAction> fontAction_;
    Ref<FormatPainterAction> formatPainterAction_;
    std::vector<Ref<TitleButton>> layoutVisibleBtns_;
    std::vector<Ref<TitleButton>> layoutDisableBtns_;
};

}  // namespace fl
