/*
 * Keeps the entries that place a viewsheet's objects, finds and renames them by name, and
 * describes the fields of each kind of layout. Look-ups go through the virtual
 * getVSAssemblyLayouts, so in a print layout they cover the header and footer too. Each derived
 * describe names its element, lets the base describe the common fields, and then adds its own.
 */
#include "fl/data/vs/vslayout/AbstractLayout.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/data/vs/vslayout/PrintInfo.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/util/Fields.h"

namespace fl {

namespace {

// Makes a new list at each call, so that body, header and footer don't share one.
AbstractLayout::Entries noEntries()
{
    return make<ListObject<Ref<VSAssemblyLayout>>>();
}

}  // namespace

AbstractLayout::AbstractLayout() : entries_(noEntries()) {}

Ref<VSAssemblyLayout> AbstractLayout::getVSAssemblyLayout(const Text& name) const
{
    if (!name)
        return {};
    const Entries entries = getVSAssemblyLayouts();
    for (const Ref<VSAssemblyLayout>& entry : *entries) {
        if (entry->getName() == name)
            return entry;
    }
    return {};
}

void AbstractLayout::remove(const Entries& entries, const Ref<VSAssemblyLayout>& entry)
{
    // An entry that isn't in the list has a negative place and is ignored.
    const int place = entries->indexOf(entry);
    if (place >= 0)
        entries->removeAt(place);
}

// Stores the names as they are now, in a new list; renameLayout has to carry later renames into
// it.
void AbstractLayout::setObjectList(const std::vector<Ref<VSAssemblyInfo>>& objects)
{
    objects_ = make<ListObject<Text>>();
    for (const Ref<VSAssemblyInfo>& object : objects)
        objects_->add(object->getName());
}

void AbstractLayout::renameLayout(const Text& from, const Text& to)
{
    if (const Ref<VSAssemblyLayout> entry = getVSAssemblyLayout(from))
        entry->setName(to);
    // The list of names is none until it is set or read, so it is tested before the search. It is
    // updated even when the layout has no entry for the object.
    const int place = objects_ ? objects_->indexOf(from) : -1;
    if (place >= 0)
        objects_->at(place) = to;
}

void AbstractLayout::describe(Fields& f)
{
    f.always().attribute("id", id_);
    f.kept().real().attribute("scaleFont", scaleFont_);
    f.kept().attribute("horizontalScreen", isHorizontal_);
    f.byClass().emptyAsList().list("vsAssemblyLayouts", "vsAssemblyLayout", entries_);
    f.emptyAsList().list("objectList", "objectName", objects_);
}

LayoutBounds ViewsheetLayout::getLayoutBounds(const Devices& devices) const
{
    return createLayoutBounds(deviceIds_, devices);
}

LayoutBounds ViewsheetLayout::createLayoutBounds(const List<Text>& ids, const Devices& devices)
{
    LayoutBounds bounds;
    for (const Text& id : *ids) {
        // An id with no known device adds nothing, so without known devices the result is a
        // default LayoutBounds.
        if (const Ref<DeviceInfo> device = LayoutInfo::getDeviceInfo(id, devices))
            LayoutInfo::expandLayoutBounds(device->getBounds(), bounds);
    }
    return bounds;
}

void ViewsheetLayout::describe(Fields& f)
{
    f.element("viewsheetLayout");
    AbstractLayout::describe(f);
    f.unlessFalse().attribute("scaleToScreen", scalesToScreen_);
    f.unlessFalse().attribute("fitToWidth", fitsToWidth_);
    f.unlessFalse().attribute("mobileOnly", isMobileOnly_);
    f.child("name", name_);
    f.emptyAsList().list("deviceIds", "deviceId", deviceIds_);
}

PrintLayout::PrintLayout(const Ref<PrintInfo>& page) : page_(page), header_(noEntries()), footer_(noEntries())
{}

AbstractLayout::Entries PrintLayout::getVSAssemblyLayouts(bool inBodyOnly) const
{
    const Entries body = AbstractLayout::getVSAssemblyLayouts();
    if (inBodyOnly)
        return body;
    // Works on a copy, because the body list is the layout's own and appending to it would move
    // header and footer entries into the body.
    const Entries all = body->copy();
    for (const Entries& region : {header_, footer_})
        all->items().insert(all->end(), region->begin(), region->end());
    return all;
}

void PrintLayout::describe(Fields& f)
{
    f.element("printLayout");
    AbstractLayout::describe(f);
    f.kept().object("printInfo", page_);
    // Header and footer use the same item name as the body, so only the name of the enclosing list
    // tells them apart.
    f.byClass().emptyAsList().list("headerLayouts", "vsAssemblyLayout", header_);
    f.byClass().emptyAsList().list("footerLayouts", "vsAssemblyLayout", footer_);
}

}  // namespace fl
