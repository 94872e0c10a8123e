/*
 * Shows a repository entry with its icon, name and shortened description. itemChanged() sets what
 * depends on the entry alone, while the description waits for the layout, since its room is only
 * known there. If something of it is left out, an invisible part over the row takes the touches
 * and a bubble shows the whole text.
 */
#include "mobile/components/renderer/PortalListItemRenderer.h"

#include "fl/data/RepositoryEntry.h"
#include "mobile/components/FeedbackBubble.h"
#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/display/Surface.h"

namespace mobile {

using platform::Label;

void PortalListItemRenderer::createChildren()
{
    icon_ = make<platform::Icon>();
    label_ = make<Label>();
    label_->setStyleName(u"portalLabel");
    message_ = make<Label>();
    message_->setStyleName(u"portalMessage");
    decorator_ = make<platform::Icon>(style(u"decoratorIcon"));
    decorator_->setStyleName(u"styleLabelSign");
    for (const Ref<platform::Component>& part :
         std::initializer_list<Ref<platform::Component>>{icon_, label_, message_, decorator_}) {
        part->setTakesPointer(false);
        addChild(part);
    }
    // Added last so that it lies above the other parts. It draws nothing itself, so its whole area
    // has to count as hit.
    reader_ = make<platform::Component>();
    reader_->setHitWhole(true);
    addChild(reader_);
    // The text is fetched through a function, since the row's item can change after this.
    make<FeedbackBubble>(*reader_, [this] { return description(); });
}

void PortalListItemRenderer::itemChanged()
{
    const Ref<fl::RepositoryEntry> entry = item().object<fl::RepositoryEntry>();
    icon_->setSource(style(entry->isFolder() ? Name(u"folderIcon") : Name(u"dashboardIcon")));
    label_->setText(entry->getLabel());
    decorator_->setVisible(entry->isFolder());
    requestLayout();
}

void PortalListItemRenderer::updateDisplayList(double width, double height)
{
    ListRow::updateDisplayList(width, height);
    const platform::Edges padding = platform::paddingOf(*this);
    const double gap = styleNumber(u"gap", 0);
    const auto place = [&](platform::Icon& icon, double x) {
        const platform::Size size = icon.preferredSize();
        icon.setActualSize(size.width, size.height);
        icon.move(x, std::round((height - size.height) / 2));
    };
    place(*icon_, padding.left);
    const double left = padding.left + icon_->width() + gap;
    // The sign's width is kept free even when it is hidden, so texts end at the same place for
    // folders and dashboards.
    const double right = width - padding.right - decorator_->preferredWidth();
    place(*decorator_, right);

    // Has to come before the heights are measured, because it sets the text of the message.
    showMessage(right - gap - left);
    reader_->setActualSize(width, height);
    const double labelHeight = label_->preferredHeight();
    const double messageHeight = message_->text().isEmpty() ? 0 : message_->preferredHeight();
    // Centres both lines as one block: in a height of 60, lines of 20 and 16 start at 12 and 32.
    // Without a message the name alone starts at 20.
    const double top = std::round((height - labelHeight - messageHeight) / 2);
    label_->setActualSize(right - gap - left, labelHeight);
    label_->move(left, top);
    message_->setActualSize(right - gap - left, messageHeight);
    message_->move(left, top + labelHeight);

    const double line = platform::lineWidth(*this);
    surface().fill(std::uint32_t(styleNumber(u"lineColor")));
    surface().rect(left, height - line, width - left, line);
}

Text PortalListItemRenderer::description() const
{
    const Text description = item().object<fl::RepositoryEntry>()->getDescription().orElse(u"");
    // A line break at the start has no text before it.
    return description.view().startsWith(u'\n') ? Text(description.view().mid(1)) : description;
}

// Shows the first line of the description, as far as there is room.
void PortalListItemRenderer::showMessage(double width)
{
    const Text description = this->description();
    const qsizetype end = description.view().indexOf(u'\n');
    const bool hasMore = end > 0;
    // "Sales" with a second line below it becomes "Sales...", and the reader is needed however
    // wide the row is. A single line needs it only if it is wider than its room, which is measured
    // after the text is set.
    message_->setText(hasMore ? Text(description.view().left(end)) + u"..." : description);
    reader_->setVisible(hasMore || message_->preferredWidth() > width);
}

}  // namespace mobile
