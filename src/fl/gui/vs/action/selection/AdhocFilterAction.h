#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/util/Geometry.h"

namespace fl {

class AssetEntry;
class EVPane;

// Pops up a filter for a column of a chart or a table, at the pointer. The filter belongs to a
// current-selection container, to which a press anywhere else sends it back; the server moves it, and makes
// one where there is none.
class AdhocFilterAction : public ActionOn<EVPane>
{
    CLASS_NAME(AdhocFilterAction, AnalyzerAction, "quorvane.fl.gui.vs.action.AdhocFilterAction")

public:
    // `target` names the chart or the table, and `position` is in pixels of the grid. The column is a
    // `DataRef` or a name; its format is a kind such as "DateFormat" with a pattern.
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
    // An aggregate is filtered in what the target itself puts out.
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
