#pragma once

#include "fl/data/vs/vslayout/AbstractLayout.h"

namespace fl {

// The layouts of a viewsheet besides its own: some for devices, and one for paper. The touch client keeps
// them and sends them back.
class LayoutInfo : public XMLCloneable, public AssetObject
{
    CLASS_NAME(LayoutInfo, XMLCloneable, "quorvane.fl.data.vs.vslayout.LayoutInfo",
               "quorvane.uql.viewsheet.vslayout.LayoutInfo")
public:
    // The print layout is found by an id of its own.
    static constexpr char16_t PRINT_LAYOUT_ID[] = u"PRINTLAYOUT";
    // Keys of what the designer calls the print layout and the sheet itself.
    static constexpr char16_t PRINT_LAYOUT_NAME[] = u"Print Layout";
    static constexpr char16_t MASTER[] = u"Master";

    using Devices = ViewsheetLayout::Devices;

    LayoutInfo();

    const List<Ref<ViewsheetLayout>>& getViewsheetLayouts() const { return layouts_; }
    void addViewsheetLayout(const Ref<ViewsheetLayout>& layout) { layouts_->add(layout); }
    Ref<ViewsheetLayout> getViewsheetLayout(const Text& id) const;
    // Replaces the layout with the same id, or adds it as the last.
    void setViewsheetLayout(const Ref<ViewsheetLayout>& layout);
    const Ref<PrintLayout>& getPrintLayout() const { return printLayout_; }
    void setPrintLayout(const Ref<PrintLayout>& layout) { printLayout_ = layout; }

    // These three take layouts of either kind.
    Ref<AbstractLayout> findLayout(const Text& id) const;
    void setLayout(const Ref<AbstractLayout>& layout);
    void removeLayout(const Text& id);

    // A layout that would compete for some devices.
    struct Rival
    {
        Ref<ViewsheetLayout> layout;
        std::vector<Ref<DeviceInfo>> devices;
    };
    // The rivals of a layout that is meant for the devices with these ids.
    std::vector<Rival> getAmbiguousLayouts(const Text& id, const List<Text>& deviceIds,
                                           const Devices& devices) const;

    // Whether a device could use a layout. Bounds without a lower or an upper end are open.
    static bool isInLayoutBounds(const LayoutBounds& device, const LayoutBounds& layout);
    static void expandLayoutBounds(const LayoutBounds& bounds, LayoutBounds& target);
    // None when there is none of that id.
    static Ref<DeviceInfo> getDeviceInfo(const Text& id, const Devices& devices);

protected:
    void describe(Fields& f) override;

private:
    int indexOf(const Text& id) const;

    List<Ref<ViewsheetLayout>> layouts_;
    Ref<PrintLayout> printLayout_;
};

}  // namespace fl
