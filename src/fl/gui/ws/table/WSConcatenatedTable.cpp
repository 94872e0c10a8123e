/*
 * Shows the parts of a concatenated table stacked one below the other, with a link drawn at their
 * left between each two neighbours. placeSubTables lays out the parts and rebuilds links_, from
 * which paintWSObject draws the lines. A tap, a double tap or the opening of the menu calls pick,
 * which stores the index of the link under the pointer in selected_. Editing and removing then go
 * through selectedLink, which checks that index again.
 */
#include "fl/gui/ws/table/WSConcatenatedTable.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/event/JoinEvents.h"
#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/widget/menu/MenuItems.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/Icon.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr char16_t kDeleteQuestion[] = u"common.composition.connector.delete";
// How far to the left or right of a link's line a click still hits it.
constexpr double kReach = 5;
// Length of the short stroke that turns from each end of the line towards its table.
constexpr double kHook = 3;
constexpr double kIcon = 18;

Name iconOf(const Ref<Operator>& link)
{
    switch (link ? platform::toInt32(link->getOperation()) : 0) {
        case Operator::UNION:
            return u"unionIcon";
        case Operator::INTERSECT:
            return u"intersectIcon";
        case Operator::MINUS:
            return u"minusIcon";
        default:
            return {};
    }
}

}  // namespace

List<Text> WSConcatenatedTable::ids()
{
    return listOf<Text>({u"Link Properties", u"Remove Link", kDeleteQuestion});
}

void WSConcatenatedTable::constructed()
{
    WSCompositeTable::constructed();
    listen(on::tap, Handler(this, &WSConcatenatedTable::pick));
    listen(on::doubleTap, Handler(this, u"editLink", [this] {
               // The pick comes first, as editConnector works on whatever link selected_ points
               // to.
               pick();
               editConnector();
           }));
}

std::pair<int, int> WSConcatenatedTable::getContentPosition() const
{
    // The parts are stacked, so the first one's columns stand for the width instead of the sum
    // that the base class takes. The extra column is the one left free for the links, as parts are
    // placed from column 1 on.
    return {getSubTables().empty() ? 1 : getSubTables().front()->cells().cols + 1, 2};
}

void WSConcatenatedTable::placeSubTables()
{
    for (const Link& link : std::exchange(links_, {}))
        removeChild(link.icon.get());

    const int count = int(getSubTables().size());
    // One row is kept back for the box's title, and the parts start at row 1 below it.
    const int rows = std::max(0, cells().rows - 1);
    for (int i = 0, row = 1; i < count; ++i) {
        WSDataTable& table = *getSubTables()[std::size_t(i)];
        // Rows that do not divide evenly go one each to the first parts. With 7 rows and 3 parts
        // the shares are 3, 2 and 2, starting at rows 1, 4 and 6. With no parts the loop does not
        // run, so nothing is divided by zero.
        const int share = rows / count + (i < rows % count);
        placeSubTable(table, 1, row, {double(table.cells().cols), double(share)});
        row += share;
        // A link takes its ends from the positions of both its tables, so it can be added only
        // once the lower one is placed.
        if (i > 0)
            addLink(i - 1);
    }
}

void WSConcatenatedTable::addLink(int index)
{
    const WSDataTable& upper = *getSubTables()[std::size_t(index)];
    const WSDataTable& lower = *getSubTables()[std::size_t(index) + 1];
    const auto* info = dynamic_cast<const CompositeTableAssemblyInfo*>(&composedInfo());
    const Ref<TableAssemblyOperator> operators =
        info ? info->getOperator(upper.getName(), lower.getName()) : nullptr;

    // The line runs down the middle of the space left of the parts, from the middle of one title
    // to the middle of the next. If the upper table is at x 70, the line is at 35.
    const Link link{.upper = upper.getName(),
                    .lower = lower.getName(),
                    .operation = operators ? operators->getOperator(0) : nullptr,
                    .x = upper.x() / 2,
                    .top = upper.y() + upper.titleHeight() / 2,
                    .bottom = lower.y() + lower.titleHeight() / 2,
                    .icon = make<platform::Icon>()};
    link.icon->setSource(style(iconOf(link.operation)));
    link.icon->setExplicitSize(kIcon, kIcon);
    link.icon->move(link.x - kIcon / 2, (link.top + link.bottom - kIcon) / 2);
    addChild(link.icon);
    links_.push_back(link);
}

void WSConcatenatedTable::paintWSObject()
{
    WSCompositeTable::paintWSObject();
    for (const Link& link : links_) {
        link.icon->setVisible(!isIconized());
        if (isIconized())
            continue;
        // The link's place in links_ is worked out from its address, so the loop has to go by
        // reference.
        const bool isCurrent = &link - links_.data() == selected_ && isSelected();
        const double gap = link.icon->source() ? kIcon / 2 : 0;
        surface().lineStyle(
            {.width = isCurrent ? 2.0 : 1.0, .colour = isCurrent ? 0x3399BBu : 0, .snapped = true});
        // Each half runs from a title towards the middle and stops at the icon's edge. With ends
        // at 10 and 90 the middle is 50, and a gap of 9 ends the halves at 41 and 59. Without an
        // icon picture the gap is 0 and they meet.
        for (const auto& [end, towardsIcon] : {std::pair(link.top, -gap), std::pair(link.bottom, gap)}) {
            surface().moveTo(link.x + kHook, end);
            surface().lineTo(link.x, end);
            surface().lineTo(link.x, (link.top + link.bottom) / 2 + towardsIcon);
        }
    }
}

// ---- The link under the pointer.

void WSConcatenatedTable::pick()
{
    if (!isMetaStatus() || !stage())
        return;
    const platform::Point at = stage()->pointer().placeIn(*this);
    // Neighbouring links share an end at the title of the table between them; a click right on it
    // goes to the upper link, being the first found.
    const auto hit = std::ranges::find_if(links_, [&](const Link& link) {
        return std::abs(at.x - link.x) <= kReach && at.y >= link.top && at.y <= link.bottom;
    });
    selected_ = hit == links_.end() ? -1 : int(hit - links_.begin());
    requestLayout();
}

const WSConcatenatedTable::Link* WSConcatenatedTable::selectedLink() const
{
    // The index may be -1 for no link, or outlive a rebuild that left fewer links, so it is
    // checked against the list before use.
    const Link* link =
        selected_ >= 0 && selected_ < std::ssize(links_) ? &links_[std::size_t(selected_)] : nullptr;
    return link && link->operation && getContext() && isMetaStatus() ? link : nullptr;
}

void WSConcatenatedTable::editConnector()
{
    if (const Link* link = selectedLink())
        getContext()->showConcatenationTypeDialog(link->upper, link->lower, getName(), link->operation);
}

void WSConcatenatedTable::removeConnector()
{
    const Link* link = selectedLink();
    if (!link)
        return;
    // The event takes the names and the operator now, because the answer comes later and links_
    // may have been rebuilt by then, leaving the pointer dangling.
    const auto event = make<DeleteJoinConnectorEvent>(getName(), link->upper, link->lower, link->operation);
    if (selected_ > 0)
        return fireAssetEvent(event);
    AlertManager::confirm(ContextManager::getString(kDeleteQuestion), false,
                          {this, [this, event](int answer) {
                               if (answer == Answer::YES)
                                   fireAssetEvent(event);
                           }});
}

void WSConcatenatedTable::fillMenu(ContextMenu& menu)
{
    WSCompositeTable::fillMenu(menu);
    // The link is picked before the two entries are added, since both are given the result of
    // selectedLink.
    pick();
    addMenuItem(menu, u"Remove Link", {this, &WSConcatenatedTable::removeConnector}, selectedLink())
        .separatorBefore = true;
    addMenuItem(menu, u"Link Properties", {this, &WSConcatenatedTable::editConnector}, selectedLink());
}

}  // namespace fl
