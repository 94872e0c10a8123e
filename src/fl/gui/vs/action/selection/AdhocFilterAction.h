#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/util/Geometry.h"

namespace fl {

class AssetEntry;
class EVPane;

// Opens a filter for a column of a chart or table next to the pointer. The filter belongs to a
// current-selection container, and returns there when the user presses anywhere else. The server moves the
// filter, and creates it if needed.
class AdhocFilterAction : public ActionOn<EVPane>
{
    CLASS_NAME(AdhocFilterAction, AnalyzerAction, "quorvane.fl.gui.vs.action.AdhocFilterAction")

public:
    // `target` is the name of the chart or table, and `position` is in pixels of the grid. The column is a
    // `DataRef` or a name. Its format consists of a kind such as "DateFormat" and a pattern.
    explicit AdhocFilterAction(EVPane* pane = nullptr, const Text& target = {}, const Position& position = {},
                               const Value& column = {}, const Text& format = {},
                               const Text& formatSpec = {});

    void setPosition(const Position& position) { position_ = position; }
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    Text getColumnName(const VSObject& target) const;
    Ref<VSObject> getFilterFromContainer(const VSObject& container, const VSObject& target) const;
    Ref<AssetEntry> makeEntry(const VSObject& target) const;
    // Whether the column is an aggregate, which is filtered in the result of the target instead of its
    // source.
    bool isAggregate() const;
    Text tableOf(const VSObject& target) const;
    void popUp(VSObject& container, const VSObject& target);

    Text target_;
    Position position_;
    Value column_;
    Text format_;
    Text formatSpec_;
};

}  // namespace fl
