#pragma once

#include "fl/graph/region/DefaultArea.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/util/Geometry.h"
#include "fl/widget/base/UIComponent2.h"
#include "platform/display/Pointer.h"

#include <unordered_set>

namespace fl {

class ChartContainer;
class ChartTiles;
class ToolTip2;
class VSChartObj;

// A part of a chart. It consists of the server's picture of an area, and of marks for the areas inside it
// that are selected or under the pointer. The picture, the marks and hit tests all use the coordinates of the
// areas, which may be scrolled.
class ChartUIComponent : public UIComponent2
{
    CLASS_NAME(ChartUIComponent, UIComponent2, "quorvane.fl.gui.vs.object.ChartUIComponent")
public:
    ChartUIComponent();
    ~ChartUIComponent() override;

    // ---- Its area and its picture.

    // Sets the area; null hides the part. What was selected stays so, wherever it is. True when some of it
    // wasn't found.
    virtual bool setDataArea(const Ref<DefaultArea>& area);
    const Ref<DefaultArea>& getDataArea() const { return area_; }
    // Finds what some areas of an earlier tree stood for in the present one, whose picture may have another
    // size.
    AreaList findLike(const AreaList& former, const Ref<DefaultArea>& formerArea,
                      bool isResized = false) const;
    // The place of the part within the chart.
    virtual platform::Rect getAreaBounds() const { return area_ ? area_->getBounds() : platform::Rect(); }
    void place(const platform::Rect& box);
    // Called when the scroll position has changed.
    void scrollLayout();

    virtual void loadImage();
    // Called when the picture of the present area shows.
    void noteShown() { shown_ = area_; }
    void discardImage();
    bool isLoaded() const;
    virtual std::vector<ChartTiles*> pictures() const;
    virtual void clear();

    // ---- Its selection: areas of one type, in the order in which they were chosen.

    const AreaList& getSelectedAreas() const { return selected_; }
    bool isSelected(const DefaultArea* area) const { return selectedSet_.contains(area); }
    virtual void clearSelectedAreas();
    const Text& getSelectionType() const { return selectionType_; }
    // Called when any part selects an area of this type. This part then drops its selection if it has another
    // type.
    virtual void setSelectionType(const Text& type);
    // Copies the selection of the same part in another view of the chart.
    void setSelection(const ChartUIComponent& other);
    // Selects again what is selected now, wherever it is by then.
    virtual Callback<> keptSelection();
    virtual bool isRangeSelection() const { return false; }
    // Forgets the selection and the marks.
    virtual void reset();

    void cancelHyperlinkCursor();
    bool showsHyperlinkCursor() const { return handCursor_ != 0; }

protected:
    // Null after `clear`.
    ChartContainer* container() const;
    VSChartObj* chart() const;
    template <class T>
    T* areaAs() const
    {
        return as<T>(area_);
    }

    // The area of the picture that shows, which is an earlier one until all new pictures have come. What is
    // hit there has to be found in the present area.
    const Ref<DefaultArea>& shownArea() const { return shown_ ? shown_ : area_; }
    AreaList presentOf(const AreaList& shown) const;
    Ref<DefaultArea> presentOf(const Ref<DefaultArea>& shown) const;

    void constructed() override;
    void paint() override {}

    // ---- Pictures.

    // The parameters that identify the picture, beginning with "&aname="; empty for a part without a picture.
    virtual Text getImageName() const = 0;
    // The place of the picture, in the coordinates of the areas.
    virtual platform::Rect getImageBounds() const;
    // The visible part of the areas, in the coordinates of this part.
    virtual platform::Rect getWindow() const { return {0, 0, width(), height()}; }
    // The point of the areas that lies at the origin of this part.
    virtual platform::Point getPrePosition() const { return {}; }
    // The position of the pointer, in the coordinates of the areas.
    virtual platform::Point getPoint() const { return pointer() + getPrePosition(); }
    platform::Point pointer() const;

    Ref<ChartTiles> makeTiles();
    void loadTiles(ChartTiles& tiles, const Text& name, const DefaultArea& area,
                   const platform::Rect& box) const;
    // Adds a shape in front of the picture.
    Ref<platform::Shape> addMarks();

    // ---- Selecting. After a change `selectionChanged` shows it.

    void selectArea(const Ref<DefaultArea>& area, platform::ModifierKeys keys);
    // Tells all parts which type of area was selected.
    void notifySelected(const DefaultArea& area);
    // Selects an area. With `toggle`, an area that is already selected is deselected. Other areas stay
    // selected with `toggle`, with `keep`, and in multi-select mode.
    void addSelectedArea(const Ref<DefaultArea>& area, bool toggle = false, bool keep = false);
    void removeSelectedArea(const DefaultArea* area);
    void selectionChanged();

    // The area under the pointer. It has a mark for that instead of one for being selected.
    void setRolledOver(const Ref<DefaultArea>& area);
    virtual void paintSelectedAreas();
    virtual void clearMarks();
    virtual platform::Surface& marksOf(const DefaultArea&) const { return selectShape_->surface(); }
    platform::Surface& selectMarks() const { return selectShape_->surface(); }

    // ---- Tips and links. Tips are markup.

    virtual void longPressHandler();
    virtual Text getCurrentToolTip() const { return {}; }
    virtual double getTipDelay() const { return 200; }
    void showTip(const Text& text);
    virtual void showTip0(const Text& text);
    virtual void cancelTip() { hideTip(); }
    void hideTip();

    void checkHyperlink(const DefaultArea* area);
    void showHyperlinkMenu(const DefaultArea* area);
    // Opens links; false when the part leaves them to others.
    virtual bool showHyperlink(const std::vector<Text>&) { return false; }

    // Whether a double tap brushes the data.
    bool canBrush() const;
    void brush(const Text& keys) const;
    static platform::ModifierKeys keysOf(const platform::PointerEvent& event);

    // ---- The menu of the second mouse button.

    // Selects what the menu is for, and gives the actions of this part.
    virtual Actions menuSelected() { return {}; }
    Actions getMenuActions(const DefaultArea* area) const;
    virtual bool checkMenuEnable(const AnalyzerAction& action) const;
    Ref<AnalyzerAction> createFilterAction(const Value& field) const;

    // Whether a dragged field is over this part and can be dropped there.
    bool isDropTarget() const { return supportsDrag_; }

private:
    void forgetSelection();
    void selectRun();
    void tileFailed(const Text& reason, bool isLost);
    void leftStage();

    void openMenu(Event& event);
    Actions getElementActions(const DefaultArea& area) const;
    void listenToDrags();
    void dragHeard(platform::DragEvent& event);

    Ref<DefaultArea> area_;
    Ref<DefaultArea> shown_;
    // The size of the chart's picture that the area is of.
    Dimension pictureSize_;
    const Ref<platform::Component> window_;
    const Ref<platform::Component> content_;
    Ref<ChartTiles> tiles_;
    Ref<platform::Shape> selectShape_;

    AreaList selected_;
    std::unordered_set<const DefaultArea*> selectedSet_;
    Text selectionType_;
    Ref<DefaultArea> rolledOver_;

    Ref<ToolTip2> tip_;
    Ref<Timer> tipTimer_;
    int handCursor_ = 0;
    bool supportsDrag_ = false;
};

}  // namespace fl
