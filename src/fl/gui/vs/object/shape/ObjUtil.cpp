/*
 * Gathers the annotations of a component, turns them into tip texts, and tells the server where
 * they are. An annotation's text is held by its rectangle, so joinContents goes from the note to
 * the rectangle's view in the pane. refreshDataAnnotation hands each data annotation to its own
 * followData, which reports back through annotationChanged. The texts for cells and the reports
 * need a preview pane; elsewhere the text is empty and nothing is sent.
 */
#include "fl/gui/vs/object/shape/ObjUtil.h"

#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/graph/ChartDataPath.h"
#include "fl/gui/vs/object/shape/VSAnnotationObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Annotations.h"

namespace fl {

using Notes = std::vector<Ref<AnnotationVSAssemblyInfo>>;

namespace {

Notes notesOn(const EVPane* pane, const VSAssemblyInfo* info, int type = -1)
{
    const List<Ref<AnnotationVSAssemblyInfo>> notes = VSUtil::getAllAnnotations(pane, info, type);
    return notes ? notes->items() : Notes();
}

}  // namespace

bool ObjUtil::needShowToolTip(EVPane* pane, const VSAssemblyInfo& info, int type, int row, int col)
{
    return info.isVisible() && info.isEnabled() && VSUtil::isAnnotationExist(type, pane, &info, row, col) &&
           !VSUtil::isAnnotationVisible(pane);
}

Text ObjUtil::getAnnotationContent(EVPane* pane, const VSAssemblyInfo& info, int row, int col)
{
    if (!pane || !pane->isPreviewPane())
        return u"";
    Notes notes = notesOn(pane, &info);
    std::erase_if(notes, [&](const auto& note) { return note->getRow() != row || note->getCol() != col; });
    return joinContents(*pane, notes);
}

Text ObjUtil::joinContents(const EVPane& pane, const Notes& notes)
{
    Text joined;
    for (const Ref<AnnotationVSAssemblyInfo>& note : notes) {
        const Ref<VSObject> rectangle = pane.getObject(note->getRectangle());
        // The break goes only between texts: a and b give two lines, and a single text gets none.
        // No text at all gives an empty string and not null.
        if (const auto* info = rectangle ? rectangle->infoAs<AnnotationRectangleVSAssemblyInfo>() : nullptr)
            joined = (joined ? joined + u"\n" : Text()) + info->getContent();
    }
    return joined.orElse(u"");
}

void ObjUtil::refreshDataAnnotation(VSObject& view)
{
    const EVPane* pane = view.getVSContext();
    const auto* owner = as<VSAnnotatable>(&view);
    if (!owner || !VSUtil::isAnnotationVisible(pane) || !view.isVisible() || !view.isEnabled() ||
        view.isMaxMode())
        return;
    for (const auto& note : notesOn(pane, view.getAssemblyInfo().get(), AnnotationVSAssemblyInfo::DATA)) {
        if (auto* annotation = as<VSAnnotationObj>(pane->getObject(note->getAbsoluteName())))
            annotation->followData(*owner);
    }
}

void ObjUtil::annotationChanged(EVPane& pane, const Text& name, bool visible,
                                const std::optional<Position>& cell, const std::optional<Position>& offset)
{
    if (!pane.isPreviewPane())
        return;
    const Ref<RefreshAnnotationEvent> event = make<RefreshAnnotationEvent>(u"annoChanged");
    // A place is sent only if both parts are known. Numbers are rounded down, so 12.7 becomes 12
    // and -0.5 becomes -1.
    if (cell && offset) {
        event->putNumber(u"posX", std::floor(cell->x));
        event->putNumber(u"posY", std::floor(cell->y));
        event->putNumber(u"offX", std::floor(offset->x));
        event->putNumber(u"offY", std::floor(offset->y));
    }
    event->putFlag(u"visible", visible);
    event->putObject(u"name", name);
    pane.fireAssetEvent(event);
}

bool ObjUtil::isSameType(const VSCompositeFormat* painted, const Ref<TableDataPath>& path)
{
    const auto* container = as<const FormatContainer>(painted);
    if (!container)
        return false;
    const Ref<TableDataPath> source = container->getDataPath();
    // Chart paths and missing paths have to be equal as a whole. Two table paths only need the
    // same type, so cells of different columns can match.
    if (!source || !path || as<ChartDataPath>(source) || as<ChartDataPath>(path))
        return looseEquals(source, path);
    return source->type == path->type;
}

}  // namespace fl
