/*
 * Describes the screens that layouts exist for, and picks and applies the layout that fits a
 * viewer's screen. The table kDevices is behind all of it: its names link a device to its layout
 * through "deviceIds", and its widths decide which device a screen counts as. layoutFor finds the
 * layout, and arrangedFor then applies it or leaves the objects alone.
 */
#include "sample/kit/design/Design.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Widths are in dp.
const struct Device
{
    const char* name;
    int least;
    // layoutFor takes the first device whose upper limit fits, so the entries must stay in
    // ascending order.
    int most;
} kDevices[] = {{"Phone", 320, 479}, {"Tablet", 480, 1366}};

}  // namespace

Element devices()
{
    Element list = element("devices");
    for (const Device& device : kDevices)
        list.add(element("deviceInfo",
                         {{"id", device.name}, {"minWidth", device.least}, {"maxWidth", device.most}})
                     .addTexts({{"name", device.name}}));
    return list;
}

Element newLayouts()
{
    Element list = element("viewsheetLayouts");
    for (const Device& device : kDevices)
        list.add(element("viewsheetLayout", {{"id", device.name}})
                     .addTexts({{"name", device.name}})
                     .addList("deviceIds", "deviceId", {Word(device.name)}));
    const Element page = element("printInfo", {{"width", 210},
                                               {"height", 297},
                                               {"marginTop", 1},
                                               {"marginLeft", 0.75},
                                               {"marginBottom", 1},
                                               {"marginRight", 0.75}})
                             .addTexts({{"paperType", "A4"}, {"unit", "mm"}});
    return element("layoutInfo", {{"class", "quorvane.uql.viewsheet.vslayout.LayoutInfo"}})
        .add(list)
        .add(element("printLayout", {{"id", "PRINTLAYOUT"}}).add(page));
}

const Element& layoutFor(const Element& layouts, double width)
{
    // Static, because the function returns a reference that must outlive the call.
    static const Element none;
    // The added 1 closes the gap between whole numbers: 479.5 is still a phone, 480 a tablet.
    // Widths below 320 count as a phone too, and from 1367 on there is no device.
    const auto device =
        std::ranges::find_if(kDevices, [&](const Device& each) { return width < each.most + 1; });
    for (const Element& layout : layouts.child(u"viewsheetLayouts").children) {
        if (device != std::end(kDevices) && layout.child(u"deviceIds").texts().contains(Word(device->name)))
            return layout;
    }
    return none;
}

bool isFilled(const Element& layout)
{
    return !layout.child(u"vsAssemblyLayouts").children.empty();
}

Objects arrangedFor(const Objects& objects, const Element& layout)
{
    return isFilled(layout) ? arranged(objects, layout.child(u"vsAssemblyLayouts").children) : objects;
}

}  // namespace sample
