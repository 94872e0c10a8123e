/*
 * Shows an entry's icon and its path in one line. itemChanged() splits the path into folder and
 * name, and each layout shortens it anew from these two, so path() stays complete and a wider row
 * shows more again.
 */
#include "mobile/components/renderer/RecentOpenFileItemRenderer.h"

#include "fl/ContextManager.h"
#include "fl/data/RepositoryEntry.h"
#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/display/Stage.h"
#include "platform/text/FittedText.h"

namespace mobile {

using fl::RepositoryEntry;

namespace {

constexpr double kIcon = 40;  // at the lowest density

// The name of an entry; the root has none.
Text nameOf(const Ref<RepositoryEntry>& entry)
{
    if (!entry || entry->isRoot())
        return u"";
    const Text label = entry->getLabel();
    // This one label is a key for a translated text; other labels are shown as they are.
    return label == RepositoryEntry::MY_REPORT ? fl::ContextManager::getString(label) : label;
}

// The folder of an entry, such as "My Reports/Drafts/".
Text folderOf(const Ref<RepositoryEntry>& entry)
{
    const Ref<RepositoryEntry> folder = entry ? entry->getParent() : nullptr;
    // Climbs to the root, which adds nothing, and joins the names on the way back. For an entry in
    // "Drafts" within "My Reports", the inner call gives "My Reports/" and this one adds
    // "Drafts/".
    return folder && !folder->isRoot() ? folderOf(folder) + nameOf(folder) + u"/" : Text(u"");
}

}  // namespace

RecentOpenFileItemRenderer::RecentOpenFileItemRenderer()
    : icon_(make<platform::Icon>()), label_(make<platform::Label>())
{
    label_->setCentred(true);
    label_->setTakesPointer(false);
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
    folder_ = folderOf(entry);
    name_ = nameOf(entry);
    requestLayout();
}

Text RecentOpenFileItemRenderer::fitted(double width) const
{
    const platform::TextFormat format = label_->format();
    const auto widthOf = [&](const Text& text) { return platform::measureText(text, format).width; };
    if (widthOf(path()) <= width)
        return path();
    // The name and a slash are set aside first. With a width of 200 and 50 for "/Sales", the
    // folder is cut to 150. If not even the dots would fit there, the name stands alone, and it is
    // not cut here even when it is too wide.
    const double room = width - widthOf(u"/" + name_);
    return room > widthOf(u"...") ? platform::FittedText({folder_, {}}, format, {room}).text + u"/" + name_
                                  : name_;
}

void RecentOpenFileItemRenderer::updateDisplayList(double width, double height)
{
    ListRow::updateDisplayList(width, height);
    const platform::Edges padding = platform::paddingOf(*this);
    const double icon = kIcon * platform::densityScale();
    icon_->setActualSize(icon, icon);
    icon_->move(padding.left, std::round((height - icon) / 2));
    const double x = padding.left + icon + styleNumber(u"gap", 0);
    const double room = std::max(0.0, width - padding.right - x);
    // The text field keeps some space around its text, so the text has less room than the label.
    label_->setText(fitted(room - platform::TextField::kAround.width));
    label_->setActualSize(room, height);
    label_->move(x, 0);
}

}  // namespace mobile
