#pragma once

#include "mobile/action/MobileAnalyzerAction.h"

namespace fl {
class EVPane;
}

// Actions on objects that only the touch client has.
namespace mobile {

class MiniToolbar;

// Adds these actions to the `ActionCatalog`, where the views find them.
void addObjectActions();

// Shows the actions that didn't fit on the toolbar.
class MobileExpandAction : public MobileAnalyzerAction
{
    CLASS_NAME(MobileExpandAction, MobileAnalyzerAction, "quorvane.mobile.action.MobileExpandAction")

public:
    explicit MobileExpandAction(MiniToolbar* toolbar);

    bool isEnabled() const override { return true; }
    void actionPerformed(Event* event = nullptr) override;

private:
    Weak<MiniToolbar> toolbar_;
};

// Stands in for the Ctrl key: while it is on, each tap adds to the selection.
class MobileMultiSelectionAction : public MobileAnalyzerAction
{
    CLASS_NAME(MobileMultiSelectionAction, MobileAnalyzerAction,
               "quorvane.mobile.action.MobileMultiSelectionAction")

public:
    explicit MobileMultiSelectionAction(fl::VSObject* view);

    // Leaves running the action to the button around it, which can then show the new state.
    Ref<ImageButton> createImageButton() override;
    bool isEnabled() const override { return true; }
    void actionPerformed(Event* event = nullptr) override;

private:
    Weak<fl::VSObject> view_;
};

// Sorts an axis of a chart by a field. Its icon shows the operation that the server has offered for the axis.
class MobileChartSortAction : public MobileAnalyzerAction
{
    CLASS_NAME(MobileChartSortAction, MobileAnalyzerAction, "quorvane.mobile.action.MobileChartSortAction")

public:
    MobileChartSortAction(const Text& chart, const Text& operation, const Text& field, fl::EVPane* pane);

    Value getIconResource() const override { return getStyle(u"sort" + operation_ + u"Icon"); }
    bool isEnabled() const override { return true; }
    void actionPerformed(Event* event = nullptr) override;

private:
    Text chart_;
    Text operation_;
    Text field_;
    Weak<fl::EVPane> pane_;
};

}  // namespace mobile
