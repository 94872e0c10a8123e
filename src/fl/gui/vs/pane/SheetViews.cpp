#include "fl/gui/vs/pane/SheetViews.h"

#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"

namespace fl {

namespace {

// The name of the embedded viewsheet that an object lies in.
QStringView sheetOf(const Text& name)
{
    return name.view().left(std::max<qsizetype>(0, name.view().lastIndexOf(u'.')));
}

// The z-indexes of all that holds a view, outermost first, and its own.
std::vector<double> zPath(const VSObject& view)
{
    std::vector<double> path;
    for (const VSObject* step = &view; step;) {
        const double z = step->getZIndex();
        path.insert(path.begin(), std::isnan(z) ? 0 : z);
        // What has opened lies in front of everything, whatever holds it.
        if (z == kPopupZIndex)
            break;
        const VSObject* container = step->getContainer();
        step = container ? container : step->getParentVS();
    }
    return path;
}

}  // namespace

Ref<VSObject> SheetViews::find(const Text& name) const
{
    const auto view = byName_.find(name);
    return view == byName_.end() ? nullptr : view->second;
}

void SheetViews::add(const Text& name, const Ref<VSObject>& view)
{
    remove(name);
    byName_.emplace(name, view);
    order_.push_back(view);
    if (view->infoAs<ContainerVSAssemblyInfo>())
        forgetContainers();
}

void SheetViews::remove(const Text& name)
{
    const auto entry = byName_.find(name);
    if (entry == byName_.end())
        return;
    if (entry->second->infoAs<ContainerVSAssemblyInfo>())
        forgetContainers();
    std::erase(order_, entry->second);
    byName_.erase(entry);
}

SheetViews::Views SheetViews::takeAll()
{
    byName_.clear();
    forgetContainers();
    return std::exchange(order_, {});
}

bool SheetViews::beginRemoval(const Text& name)
{
    if (std::find(leaving_.begin(), leaving_.end(), name) != leaving_.end())
        return false;
    leaving_.push_back(name);
    return true;
}

Ref<VSObject> SheetViews::containerOf(const Text& name, const std::function<Views()>& inTips) const
{
    if (!std::exchange(areContainersKnown_, true)) {
        containers_.clear();
        for (const Views& views : {inTips(), order_}) {
            for (const Ref<VSObject>& view : views) {
                const auto* info = view->infoAs<ContainerVSAssemblyInfo>();
                const List<Text> children = info ? info->getAbsoluteAssemblies() : listOf<Text>({});
                for (const Text& child : *children) {
                    if (sheetOf(child) == sheetOf(view->getName()))
                        containers_.emplace(child, view);
                }
            }
        }
    }
    const auto container = containers_.find(name);
    return container == containers_.end() ? nullptr : container->second.lock();
}

SheetViews::Views SheetViews::stacked(const Views& views)
{
    std::vector<std::pair<std::vector<double>, Ref<VSObject>>> ranked;
    for (const Ref<VSObject>& view : views)
        ranked.emplace_back(zPath(*view), view);
    std::stable_sort(ranked.begin(), ranked.end(),
                     [](const auto& a, const auto& b) { return a.first < b.first; });

    Views sorted;
    for (auto& [path, view] : ranked)
        sorted.push_back(std::move(view));
    return sorted;
}

}  // namespace fl
