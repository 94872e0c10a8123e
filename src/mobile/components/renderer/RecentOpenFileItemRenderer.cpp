#include "mobile/components/renderer/RecentOpenFileItemRenderer.h"

#include "fl/ContextManager.h"
#include "fl/data/RepositoryEntry.h"
#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/display/Stage.h"

namespace mobile {

using fl::RepositoryEntry;

namespace {

constexpr double kIcon = 40;  // at the lowest density

// "My Reports/Drafts/Store Visits"; the root has no name.
Text pathOf(Ref<RepositoryEntry> entry)
{
    QStringList labels;
    for (; entry && !entry->isRoot(); entry = entry->getParent()) {
        const Text label = entry->getLabel();
        labels.prepend(label == RepositoryEntry::MY_REPORT ? fl::ContextManager::getString(label).string()
                                                           : label.string());
    }
    return Text(labels.join(u'/'));
}

}  // namespace

RecentOpenFileItemRenderer::RecentOpenFileItemRenderer()
    : icon_(make<platform::Icon>()), label_(make<platform::Label>())
{
    label_->setCentred(true);
    label_->setTakesPointer(false);
}

Text RecentOpenFileItemRenderer::path() const
{
    return label_->text();
}

void RecentOpenFileItemRenderer::createChildren()
{
    addChild(icon_);
    addChild(label_);
}

void RecentOpenFileItemRenderer::itemChanged()
{
    const Ref<RepositoryEntry> entry = item().object<RepositoryEntry>();
    icon_->setSource(entry ? style(entry->isFolder() ? Name(u"folderIcon") : Name(u"viewsheetIcon"))
                           : Value());
    label_->setText(pathOf(entry));
}

void RecentOpenFileItemRenderer::updateDisplayList(double width, double height)
{
    ListRow::updateDisplayList(width, height);
    const platform::Edges padding = platform::paddingOf(*this);
    const double icon = kIcon * platform::densityScale();
    icon_->setActualSize(icon, icon);
    icon_->move(padding.left, std::round((height - icon) / 2));
    const double x = padding.left + icon + styleNumber(u"gap", 0);
    label_->setActualSize(std::max(0.0, width - padding.right - x), height);
    label_->move(x, 0);
}

}  // namespace mobile
