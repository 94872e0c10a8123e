#include "sample/kit/design/Design.h"

#include "sample/kit/wire/Event.h"

#include <QTransform>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Widths in dp.
const struct Device
{
    const char* name;
    int least;
    int most;
} kDevices[] = {{"Phone", 320, 479}, {"Tablet", 480, 1366}};

const std::vector<Element>& entriesOf(const Element& layout)
{
    return layout.child(u"vsAssemblyLayouts").children;
}

std::optional<QRect> placeIn(const Element& layout, const Objects& objects, const Object& object)
{
    for (const Element& entry : entriesOf(layout)) {
        const auto number = [&](QStringView name) { return wholeNumber(entry.attribute(name)) % kFarthest; };
        if (entry.child(u"name").text == object.name)
            return QRect(number(u"x"), number(u"y"), number(u"width"), number(u"height"));
    }
    const auto group = std::ranges::find(objects, object.get("in"), &Object::name);
    const std::optional<QRect> to = group == objects.end() ? std::nullopt : placeIn(layout, objects, *group);
    if (!to)
        return {};
    const QRect from = placeOf(*group);
    return QTransform::fromScale(1.0 * to->width() / from.width(), 1.0 * to->height() / from.height())
        .mapRect(placeOf(object).translated(-from.topLeft()))
        .translated(to->topLeft());
}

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
    return element("layoutInfo", {{"class", "quorvane.uql.viewsheet.vslayout.LayoutInfo"}}).add(list);
}

const Element& layoutFor(const Element& layouts, double width)
{
    static const Element none;
    const auto device =
        std::ranges::find_if(kDevices, [&](const Device& each) { return width < each.most + 1; });
    for (const Element& layout : layouts.child(u"viewsheetLayouts").children) {
        if (device != std::end(kDevices) && layout.child(u"deviceIds").texts().contains(Word(device->name)))
            return layout;
    }
    return none;
}

Objects arranged(const Objects& objects, const Element& layout)
{
    if (entriesOf(layout).empty())
        return objects;
    Objects placed;
    for (Object object : objects) {
        const std::optional<QRect> place = placeIn(layout, objects, object);
        if (!place)
            continue;
        setPlace(object, *place);
        // Groups stand before their members.
        if (std::ranges::count(placed, object.get("in"), &Object::name) == 0)
            object.set("in", {});
        placed.push_back(object);
    }
    return placed;
}

}  // namespace sample
