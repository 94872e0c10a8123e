#include "fl/gui/vs/util/Sources.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "fl/data/vs/output/OutputVSAssemblyInfo.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/vs/vslayout/AbstractLayout.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/Texts.h"
#include "fl/widget/window/AlertManager.h"

#include <algorithm>

namespace fl {

namespace {

// A question that must always get an answer, since whoever asks has to put back what it shows. If the
// question is dismissed or replaced by another one, that counts as a no.
class FormDataQuestion
{
public:
    explicit FormDataQuestion(const Callback<int>& answered) : answered_(answered) {}
    ~FormDataQuestion()
    {
        if (answered_)
            Tool::invokeLater([answered = answered_] { answered(Answer::NO); });
    }
    FormDataQuestion(const FormDataQuestion&) = delete;
    FormDataQuestion& operator=(const FormDataQuestion&) = delete;

    void answer(int code) { std::exchange(answered_, {})(code == Answer::YES ? Answer::YES : Answer::NO); }

private:
    Callback<int> answered_;
};

// The table of an input or a selection.
Text tableNameOf(const VSAssemblyInfo* info)
{
    if (const auto* input = as<const InputVSAssemblyInfo>(info))
        return input->getTableName();
    const auto* selection = as<const SelectionVSAssemblyInfo>(info);
    return selection ? selection->getTableName() : Text();
}

Text getSourceTable(const VSAssemblyInfo* info)
{
    const auto* bound = as<const VSDynamicBindableAssemblyInfo>(info);
    if (!bound)
        return tableNameOf(info);
    const Ref<SourceInfo> source = bound->getSourceInfo();
    return source && !source->isEmpty() ? source->getSource() : Text();
}

}  // namespace

void VSUtil::abandonFormData(bool changed, const Callback<int>& answered)
{
    if (!changed)
        return answered(Answer::YES);
    AlertManager::confirm(
        ContextManager::getString(u"viewer.viewsheet.formDataChanged"), false,
        [question = std::make_shared<FormDataQuestion>(answered)](int code) { question->answer(code); });
}

bool VSUtil::needRefreshFlyover(const VSAssemblyInfo* info, const EVPane* pane)
{
    const auto* tip = as<const TipVSAssemblyInfo>(info);
    if (!tip || !tip->getFlyoverViews() || !pane ||
        pane->getMode() != ViewsheetConstants::VIEWSHEET_RUNTIME_MODE)
        return false;
    return std::ranges::any_of(*tip->getFlyoverViews(), [&](const Text& name) {
        const Ref<VSObject> view = pane->getObject(name);
        const auto* table = view ? view->infoAs<TableVSAssemblyInfo>() : nullptr;
        return table && table->isForm() && sameSource(table, info);
    });
}

bool VSUtil::sameSource(const VSAssemblyInfo* a, const VSAssemblyInfo* b)
{
    const Text table = getSourceTable(a);
    return Tool::trimString(table).isFilled() && table == getSourceTable(b);
}

Ref<SourceInfo> VSUtil::getSourceInfo(const VSAssemblyInfo* info)
{
    if (const auto* data = as<const DataVSAssemblyInfo>(info))
        return data->getSourceInfo();
    Text table = tableNameOf(info);
    if (const auto* output = as<const OutputVSAssemblyInfo>(info)) {
        if (const Ref<ScalarBindingInfo> binding = output->getScalarBindingInfo())
            table = binding->getTableName();
    }
    return table.isFilled() ? make<SourceInfo>(SourceInfo::ASSET, Text(), table) : nullptr;
}

bool VSUtil::isRuntime(const VSAssemblyInfo* info, const EVPane* pane)
{
    return info && pane && (pane->isPreviewPane() || info->getAbsoluteName().view().contains(u'.'));
}

bool VSUtil::supportPop(const EVPane& pane, const VSAssemblyInfo& info, const VSObject& candidate)
{
    if (candidate.getParentVS() || pane.getContainer(candidate.getName()))
        return false;
    if (candidate.infoAs<TabVSAssemblyInfo>() || candidate.infoAs<ViewsheetVSAssemblyInfo>() ||
        candidate.infoAs<CurrentSelectionVSAssemblyInfo>())
        return false;
    const auto* list = candidate.infoAs<SelectionBaseVSAssemblyInfo>();
    if (list && list->getShowType() != ViewsheetConstants::LIST_SHOW_TYPE)
        return false;
    return pane.getContainer(info.getAbsoluteName()) != &candidate;
}

bool VSUtil::isDynamicSupported(const EVPane* pane)
{
    return !pane || !as<PrintLayout>(pane->getCurrentLayout());
}

bool VSUtil::supportEmbeddedDnd(const EVPane& pane, const VSObject& target, const Transferable* payload)
{
    if (const auto* selection = as<const VSSelectionTransferable>(payload)) {
        const auto* dragged = as<VSObject>(selection->getObject());
        return dragged && dragged->getParentVS() == target.getParentVS();
    }
    const Ref<VSObject> chart = pane.design().getEditingChart();
    return chart && chart->getParentVS() == target.getParentVS() && as<const ChartTransferable>(payload);
}

}  // namespace fl
