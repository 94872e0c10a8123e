#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"

namespace fl {

class ChartArea;
class SourceInfo;

// A chart, as panes and commands see it.
class VSChart : public virtual VSFloatable, public virtual VSDynamicBindable
{
public:
    virtual Ref<SourceInfo> getSourceInfo() const = 0;
    // A code of `GraphTypes`; -1 without a binding.
    virtual int getChartType() const = 0;
    // Whether a script has changed the chart. Many actions aren't offered then.
    virtual bool isChangedByScript() const = 0;
    virtual bool isAdhocEnabled() const = 0;

    // Shows these areas, and ends the waiting.
    virtual void setChartArea(const Ref<ChartArea>& area) = 0;
    // Asks the server for the areas. With `force`, it does so even if the chart is only refreshed manually.
    virtual void refreshChart(bool force = false, bool mask = false) = 0;
    virtual bool isAutoRefresh() const = 0;
    virtual void setAutoRefresh(bool refreshes) = 0;
    virtual void resetPlot() = 0;
    virtual void resetActions() = 0;
    virtual void refreshDataAnnotation() = 0;

    virtual bool hasSelectedAreas() const = 0;
    virtual bool isRangeSelection() const = 0;
    virtual bool isBrushable() const = 0;

    virtual bool isShowDetail() const = 0;
    virtual void setShowDetail(bool shows) = 0;
    virtual void resetShowDetail() = 0;

    // Whether the binding is being edited in the designer.
    virtual bool isEditing() const = 0;
    virtual void setEditing(bool editing) = 0;
};

}  // namespace fl
