#pragma once

#include "fl/control/Contexts.h"
#include "fl/widget/base/UIComponent2.h"

namespace fl {

class LayoutCanvas;
class LayoutObject;
class StatusBar;
class VSAssemblyLayout;
class VSObject;
class VSPane;

// The editor of a viewsheet's device layouts and of its print layout. It changes their entries in place and
// sends nothing: they travel with the sheet's heartbeat, and when it is saved.
class LayoutPane : public UIComponent2, public WSObserver
{
    CLASS_NAME(LayoutPane, UIComponent2, "quorvane.fl.gui.vs.layout.LayoutPane")
public:
    using Objects = std::vector<Ref<LayoutObject>>;

    // Regions of a page. A device layout has the first alone.
    static constexpr int PRINT_CONTENT = 0;
    static constexpr int PRINT_HEADER = 1;
    static constexpr int PRINT_FOOTER = 2;
    // The type of the entries "Text" and "Image" of the layout tree.
    static constexpr int TOOLBOX_ELEMENT = 0;
    static constexpr int GUIDES_NONE = 0;
    static constexpr int GUIDES_16_9_PORTRAIT = 1;
    static constexpr int GUIDES_4_3_PORTRAIT = 2;
    static constexpr int GUIDES_16_9_LANDSCAPE = 3;
    static constexpr int GUIDES_4_3_LANDSCAPE = 4;

    // Sent after each edit, and after a check point was shown.
    inline static const Name LAYOUT_CHANGE = u"layout_change";
    inline static const Name UNDO_REDO = u"undo_redo";

    explicit LayoutPane(VSPane* pane);

    // None once the sheet is gone.
    VSPane* getVSContext() const;
    void notify(const Text& name, const Value& body) override;

    // Shows the layout, and brings it in step with the objects that the sheet has now.
    void setLayout(const Ref<AbstractLayout>& layout, bool isCheckPoint = true);
    int getPrintRegion() const { return region_; }
    void setPrintRegion(int region);
    int guidesType() const { return guidesType_; }
    // The objects of a device layout are fitted to the new frame.
    void setGuidesType(int type);
    Dimension getLayoutPreviewSize(double width, double height) const;

    Objects getObjects() const;
    Objects getSelectedObjects() const;
    void setSelectedObjects(const std::vector<Text>& names, bool clearsFirst = true);
    void clearSelectedObjects(const LayoutObject* spared = nullptr);
    void clearSelectedObjects0(const std::vector<Text>& names);
    // Removes objects with their entries; false for none. The caller reports the change.
    bool removeObjects(const Objects& objects);

    // Reports an edit.
    void layoutChanged();
    void resetActions();

    static bool isDoubleCalendar(const VSObject* view);

protected:
    void constructed() override;
    void updateDisplayList(double width, double height) override;
    void paint() override;

private:
    List<Ref<VSAssemblyLayout>> entries() const;
    void populate();
    void addObject(const Ref<VSAssemblyLayout>& entry);
    void select(const std::vector<Text>& names, bool selected);
    void paintLayoutRect();
    void fitObjects(double width);
    void refreshStatus();
    void keyPressed(platform::KeyEvent& event);

    void dnd(platform::DragEvent& event);
    bool isAcceptable(const AssetEntry& entry) const;
    Ref<VSAssemblyInfo> prototypeOf(const AssetEntry& element) const;
    Ref<VSAssemblyLayout> makeEntry(const AssetEntry& dropped, const Position& place) const;
    Text getNextObjectName(const Text& kind) const;

    const Weak<VSPane> vscontext_;
    const Ref<LayoutCanvas> canvas_;
    const Ref<platform::Scroller> scroller_;
    const Ref<StatusBar> statusBar_;

    Ref<AbstractLayout> layout_;
    int region_ = PRINT_CONTENT;
    int guidesType_ = GUIDES_16_9_PORTRAIT;
    // What new texts and images begin as; none until the server has answered.
    Ref<Record> infoDic_;
};

}  // namespace fl
