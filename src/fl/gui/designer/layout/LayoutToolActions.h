#pragma once

#include "fl/gui/designer/toolbar/ButtonMenu.h"

// The buttons of the designer's toolbar that are about where things stand.
namespace fl {

class AnalyzerContext;
class DefaultAnalyzerContext;

// Drops down what can be done with the selected objects, on the sheet or in the layout that is edited.
class LayoutAlignAction : public ButtonMenuAction
{
    CLASS_NAME(LayoutAlignAction, AnalyzerAction, "quorvane.fl.gui.vs.action.LayoutAlignAction")
public:
    explicit LayoutAlignAction(AnalyzerContext* context = nullptr);
    bool isEnabled() const override;

private:
    const Weak<AnalyzerContext> context_;
};

// One of those commands. Objects are aligned with the one that was selected first.
class LayoutAlignObjectAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(LayoutAlignObjectAction, AnalyzerAction, "quorvane.fl.gui.vs.action.LayoutAlignObjectAction")
public:
    static constexpr char16_t UP[] = u"Align Top";
    static constexpr char16_t MIDDLE[] = u"Align Middle";
    static constexpr char16_t DOWN[] = u"Align Bottom";
    static constexpr char16_t LEFT[] = u"Align Left";
    static constexpr char16_t CENTER[] = u"Align Center";
    static constexpr char16_t RIGHT[] = u"Align Right";
    static constexpr char16_t DIST_H[] = u"Distribute Horizontally";
    static constexpr char16_t DIST_V[] = u"Distribute Vertically";
    static constexpr char16_t SIZE_MAXW[] = u"Resize Max Width";
    static constexpr char16_t SIZE_MINW[] = u"Resize Min Width";
    static constexpr char16_t SIZE_MAXH[] = u"Resize Max Height";
    static constexpr char16_t SIZE_MINH[] = u"Resize Min Height";

    explicit LayoutAlignObjectAction(AnalyzerContext* context = nullptr, const Text& type = UP);
    void actionPerformed(Event* event = nullptr) override;
};

// Chooses the shape of the screen that is drawn over a device layout.
class LayoutGuidesAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(LayoutGuidesAction, AnalyzerAction, "quorvane.fl.gui.vs.action.LayoutGuidesAction")
public:
    explicit LayoutGuidesAction(AnalyzerContext* context = nullptr);

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
    Ref<TitleButton> createTitleButton() override;
    List<Text> getIDs() const override;
};

// Says which region of a page is edited, and offers the others.
class EditPrintRegionAction : public ButtonMenuAction
{
    CLASS_NAME(EditPrintRegionAction, AnalyzerAction, "quorvane.fl.gui.vs.action.EditPrintRegionAction")
public:
    explicit EditPrintRegionAction(DefaultAnalyzerContext* context = nullptr);

    Text getLabel() const override;
    bool isEnabled() const override;
    void checkEnabled() override;

private:
    int region() const;

    const Weak<DefaultAnalyzerContext> context_;
};

class SetPrintRegionAction : public ActionOn<DefaultAnalyzerContext>
{
    CLASS_NAME(SetPrintRegionAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SetPrintRegionAction")
public:
    explicit SetPrintRegionAction(DefaultAnalyzerContext* context = nullptr, int region = 0);
    void actionPerformed(Event* event = nullptr) override;

private:
    const int region_;
};

}  // namespace fl
