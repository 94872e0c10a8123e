#include "fl/data/vs/vslayout/LayoutInfo.h"

#include "fl/util/Fields.h"

namespace fl {

LayoutInfo::LayoutInfo() : layouts_(make<ListObject<Ref<ViewsheetLayout>>>()) {}

int LayoutInfo::indexOf(const Text& id) const
{
    for (int i = 0; i < layouts_->size(); ++i) {
        if (layouts_->at(i)->getID() == id)
            return i;
    }
    return -1;
}

Ref<ViewsheetLayout> LayoutInfo::getViewsheetLayout(const Text& id) const
{
    const int place = indexOf(id);
    return place < 0 ? Ref<ViewsheetLayout>() : layouts_->at(place);
}

void LayoutInfo::setViewsheetLayout(const Ref<ViewsheetLayout>& layout)
{
    const int place = indexOf(layout->getID());
    if (place < 0)
        layouts_->add(layout);
    else
        layouts_->at(place) = layout;
}

Ref<AbstractLayout> LayoutInfo::findLayout(const Text& id) const
{
    if (id == PRINT_LAYOUT_ID)
        return printLayout_;
    return id.isFilled() ? getViewsheetLayout(id) : Ref<AbstractLayout>();
}

void LayoutInfo::setLayout(const Ref<AbstractLayout>& layout)
{
    if (auto* print = as<PrintLayout>(layout))
        printLayout_ = Ref<PrintLayout>(print);
    else if (auto* screen = as<ViewsheetLayout>(layout))
        setViewsheetLayout(Ref<ViewsheetLayout>(screen));
}

void LayoutInfo::removeLayout(const Text& id)
{
    if (id == PRINT_LAYOUT_ID)
        printLayout_.reset();
    else if (const int place = indexOf(id); place >= 0)
        layouts_->removeAt(place);
}

std::vector<LayoutInfo::Rival> LayoutInfo::getAmbiguousLayouts(const Text& id, const List<Text>& deviceIds,
                                                               const Devices& devices) const
{
    const LayoutBounds wanted = ViewsheetLayout::createLayoutBounds(deviceIds, devices);
    std::vector<Rival> rivals;
    for (const Ref<ViewsheetLayout>& layout : *layouts_) {
        if (layout->getID() == id)
            continue;
        const LayoutBounds taken = layout->getLayoutBounds(devices);
        Rival rival{layout, {}};
        for (const Ref<DeviceInfo>& device : *devices) {
            const LayoutBounds bounds = device->getBounds();
            if (isInLayoutBounds(bounds, wanted) && isInLayoutBounds(bounds, taken))
                rival.devices.push_back(device);
        }
        if (!rival.devices.empty())
            rivals.push_back(std::move(rival));
    }
    return rivals;
}

bool LayoutInfo::isInLayoutBounds(const LayoutBounds& device, const LayoutBounds& layout)
{
    // A limit that isn't set is open, too.
    if (!(device.min > 0 && layout.max > 0))
        return true;
    return device.min <= layout.max && device.max >= layout.min;
}

void LayoutInfo::expandLayoutBounds(const LayoutBounds& bounds, LayoutBounds& target)
{
    target.min = std::min(target.min, bounds.min);
    target.max = std::max(target.max, bounds.max);
}

Ref<DeviceInfo> LayoutInfo::getDeviceInfo(const Text& id, const Devices& devices)
{
    for (const Ref<DeviceInfo>& device : *devices) {
        if (device->getId() == id)
            return device;
    }
    return {};
}

void LayoutInfo::describe(Fields& f)
{
    f.element("layoutInfo");
    f.list("viewsheetLayouts", "viewsheetLayout", layouts_);
    f.kept().object("printLayout", printLayout_);
}

}  // namespace fl
