#include "fl/gui/vs/util/Annotations.h"

#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"

#include <algorithm>

namespace fl {

namespace {

using Annotation = AnnotationVSAssemblyInfo;

// All views of a viewer's pane, including those in embedded viewsheets; none for a designer's pane.
EVPane::Views runtimeViews(const EVPane* pane)
{
    return pane && pane->isPreviewPane() ? pane->getObjects() : EVPane::Views();
}

bool isChart(const VSAssemblyInfo* info)
{
    return as<const ChartVSAssemblyInfo>(info);
}

// An annotation without values belongs to its measure as a whole.
bool isOnPoint(const Annotation& annotation, bool isInPlace, const Text& measure)
{
    const Ref<AnnotationCellValue>& value = annotation.getValue();
    return value && value->getMeasureName() == measure &&
           (isInPlace || !value->getValues() || value->getValues()->isEmpty());
}

}  // namespace

bool VSUtil::isAnnotationExist(int type, const EVPane* pane, const VSAssemblyInfo* info, double row,
                               double col, const Text& measure)
{
    if (!pane || !pane->isPreviewPane())
        return false;
    if (type == Annotation::VIEWSHEET) {
        return std::ranges::any_of(pane->getObjects(), [](const Ref<VSObject>& view) {
            const auto* annotation = view->infoAs<Annotation>();
            return annotation && annotation->getType() == Annotation::VIEWSHEET;
        });
    }
    const List<Ref<Annotation>> annotations = getAllAnnotations(pane, info, type);
    return annotations && std::ranges::any_of(*annotations, [&](const Ref<Annotation>& annotation) {
               if (type != Annotation::DATA)
                   return type == Annotation::ASSEMBLY;
               const bool isInPlace = annotation->getRow() == row && annotation->getCol() == col;
               return isChart(info) ? isOnPoint(*annotation, isInPlace, measure) : isInPlace;
           });
}

List<Ref<Annotation>> VSUtil::getAllAnnotations(const EVPane* pane, const VSAssemblyInfo* info, int type)
{
    const auto* carrier = as<const BaseAnnotationVSAssemblyInfo>(info);
    if (!carrier)
        return {};
    const auto annotations = make<ListObject<Ref<Annotation>>>();
    for (const Text& name : *carrier->getAnnotations()) {
        const Ref<VSObject> view = pane ? pane->getObject(name) : nullptr;
        auto* annotation = view ? view->infoAs<Annotation>() : nullptr;
        if (annotation && (type == -1 || annotation->getType() == type))
            annotations->add(annotation);
    }
    return annotations;
}

Ref<VSObject> VSUtil::getAnnoObj(const EVPane* pane, const VSAssemblyInfo* info)
{
    const List<Ref<Annotation>> annotations =
        getAllAnnotations(pane, info, isChart(info) ? -1 : Annotation::ASSEMBLY);
    return annotations && !annotations->isEmpty() ? pane->getObject(annotations->at(0)->getAbsoluteName())
                                                  : nullptr;
}

Ref<Annotation> VSUtil::getAnnotationInfo(const EVPane* pane, const Text& part)
{
    for (const Ref<VSObject>& view : runtimeViews(pane)) {
        auto* annotation = view->infoAs<Annotation>();
        if (annotation && (annotation->getLine() == part || annotation->getRectangle() == part))
            return annotation;
    }
    return {};
}

Ref<VSObject> VSUtil::getParentComponent(const EVPane* pane, const Text& annotation)
{
    for (const Ref<VSObject>& view : runtimeViews(pane)) {
        const auto* carrier = view->infoAs<BaseAnnotationVSAssemblyInfo>();
        if (carrier && carrier->getAnnotations()->contains(annotation))
            return view;
    }
    return {};
}

bool VSUtil::isAnnotationComponent(const VSObject* view)
{
    return as<const VSAnnotation>(view) || as<const VSAnnotationLine>(view) ||
           as<const VSAnnotationRectangle>(view);
}

bool VSUtil::isAnnotationVisible(const EVPane* pane)
{
    return pane && pane->isPreviewPane() && pane->isAnnotationVisible();
}

}  // namespace fl
