#pragma once

#include "fl/gui/designer/binding/FieldEditPane.h"
#include "fl/gui/vs/command/ChartCommands.h"
#include "platform/control/DragTrigger.h"

namespace fl {
class CubeTree;
}

namespace host {

using platform::Ref;
using platform::Value;

// Edits the binding of a chart, for which a real server would supply a pane. It lists the fields, which can
// be dragged onto the axes and the plot.
class ChartPane : public fl::FieldEditPane, public fl::ChartEditPane
{
    CLASS_NAME(ChartPane, fl::FieldEditPane, "quorvane.sample.ChartPane")
public:
    ChartPane();

    using FieldEditPane::setVSObject;
    void setVSObject(const Ref<fl::VSObject>& chart) override;
    Ref<fl::VSObject> getVSObject() const override { return FieldEditPane::getVSObject(); }
    void notify(const fl::Text& name, const Value& body) override;

    // Changes of the chart don't affect anything that this pane shows.
    void refreshTreePane() override {}
    void refreshAestheticPane() override {}
    void refreshDataPane() override {}
    void updateHelper() override {}
    fl::ChartHelper* getChartHelper() const override { return nullptr; }
    void setGrayedOutFields(const Ref<fl::ValueList>& fields) override {}

protected:
    void askForTree(fl::EVPane& sheet, const fl::Text& name) override;
    void endEditing(fl::VSObject& view, fl::AnalyzerContext& context) override;

private:
    explicit ChartPane(const Ref<fl::CubeTree>& fields);
    void pressed(platform::PointerEvent& event);
    void startDrag();

    const Ref<fl::CubeTree> fields_;
    const Ref<platform::DragTrigger> dragTrigger_ =
        platform::make<platform::DragTrigger>(platform::Callback<>(this, &ChartPane::startDrag));
};

}  // namespace host
