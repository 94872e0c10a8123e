#include "fl/data/AssetEntry.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/TableHyperlinkAttr.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Hyperlink.h"
#include "fl/util/Texts.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"
#include "sample/host/dialogs/Dialogs.h"
#include "sample/host/dialogs/Form.h"

namespace host {

using namespace fl;
using platform::Weak;

namespace {

// Where a text or an image leads, a column of a table, or a field of a chart.
class LinkDialog : public Form
{
    CLASS_NAME(LinkDialog, Form, "quorvane.sample.LinkDialog")

    void fill() override
    {
        const auto info = property(u"__info__").object<VSAssemblyInfo>();
        const auto sheet = property(u"__context__").object<EVPane>();
        if (!info || !sheet || as<CrosstabVSAssemblyInfo>(info)) {
            closed();
            return AlertManager::alert(u"Here a crosstab can't have links.", u"", u"info");
        }
        const Ref<Hyperlink> link = current(*info);
        const bool isOfTheWeb = link && link->linkType == Hyperlink::WEB_LINK;
        dashboards_.clear();
        dashboard_ = addChoice(u"Dashboard", {u"None"});
        address_ = addRow<TextInput2>(u"Web Address");
        address_->setText(isOfTheWeb ? link->link : Text(u""));
        findEntries(
            *sheet->getAnalyzerContext(), [](const AssetEntry& entry) { return entry.isViewsheet(); },
            [this, chosen = link ? link->link : Text()](const Entries& entries) {
                dashboards_ = entries;
                const auto labels = make<ValueList>(std::vector<Value>{Text(u"None")});
                int place = 0;
                for (const Ref<AssetEntry>& entry : entries) {
                    labels->add(entry->getPath());
                    if (entry->toIdentifier() == chosen)
                        place = int(labels->size()) - 1;
                }
                if (!dashboard_)
                    return;
                dashboard_->setItems(labels);
                dashboard_->setSelectedIndex(place);
            });
    }
    void accept() override
    {
        const auto opened = property(u"__info__").object<VSAssemblyInfo>();
        const auto sheet = property(u"__context__").object<EVPane>();
        if (!dashboard_ || !address_ || !opened || !sheet)
            return;
        const Text address = Tool::trimString(address_->text());
        const auto place = std::size_t(std::max(dashboard_->selectedIndex(), 0));
        if (address.isFilled() && place > 0)
            return AlertManager::alert(u"Choose a dashboard or type an address, not both.", u"", u"info");
        // Until the dashboards have come, the list shows "None" for any of them.
        if (address.isEmpty() && dashboards_.empty())
            return;
        Ref<Hyperlink> link;
        if (address.isFilled() || place > 0) {
            link = make<Hyperlink>(place > 0 ? dashboards_[place - 1]->toIdentifier() : address);
            link->linkType = place > 0 ? Hyperlink::VIEWSHEET_LINK : Hyperlink::WEB_LINK;
        }
        const Ref<VSAssemblyInfo> info = presentInfo(*sheet, opened);
        change(*info, link);
        post(make<EditPropertyOverEvent>(info));
    }

    // All cells of a column have its link.
    Ref<TableDataPath> column() const
    {
        const auto path = property(u"dpath").object<TableDataPath>();
        const Ref<TableDataPath> own = path ? cloneOf(path) : nullptr;
        if (own)
            own->type = TableDataPath::DETAIL;
        return own;
    }
    Ref<DataRef> field(const VSAssemblyInfo& info) const
    {
        const auto* chart = as<const ChartVSAssemblyInfo>(&info);
        return chart ? chart->getVSChartInfo()->getFieldByName(property(u"colname").text()) : nullptr;
    }
    Ref<Hyperlink> current(const VSAssemblyInfo& info) const
    {
        if (const auto* table = as<const TableDataVSAssemblyInfo>(&info))
            return table->getHyperlinkAttr()->getHyperlink(column());
        const Ref<DataRef> ref = field(info);
        if (const auto* measure = as<VSChartAggregateRef>(ref))
            return measure->getHyperlink();
        if (const auto* dimension = as<VSChartDimensionRef>(ref))
            return dimension->getHyperlink();
        return info.getHyperlink();
    }
    void change(VSAssemblyInfo& info, const Ref<Hyperlink>& link) const
    {
        const Ref<DataRef> ref = field(info);
        if (auto* table = as<TableDataVSAssemblyInfo>(&info))
            table->getHyperlinkAttr()->setHyperlink(column(), link);
        else if (auto* measure = as<VSChartAggregateRef>(ref))
            measure->setHyperlink(link);
        else if (auto* dimension = as<VSChartDimensionRef>(ref))
            dimension->setHyperlink(link);
        else
            info.setHyperlink(link);
    }

    Entries dashboards_;
    Weak<ComboBox2> dashboard_;
    Weak<TextInput2> address_;
};

}  // namespace

void addLinkDialog()
{
    for (const char16_t* name : {u"HyperlinkDialog", u"graph/ChartHyperlinkDialog"})
        DialogModules::add(kDesignerDialogs + Text(QStringView(name)), LinkDialog::kClass);
}

}  // namespace host
