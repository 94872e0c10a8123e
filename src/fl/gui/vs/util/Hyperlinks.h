#pragma once

#include "fl/util/Installed.h"
#include "fl/widget/base/DisplayNames.h"

#include <vector>

namespace fl {

class EVPane;
class HyperlinkEntry;

// An entry in a menu of links.
struct HyperlinkItem
{
    Text label;
    Callback<> action;
    Text tip = {};
};

// Shows this menu next to the pointer. On a touch screen, it looks different.
class HyperlinkMenus : public Installed<HyperlinkMenus>
{
public:
    virtual void show(const std::vector<HyperlinkItem>& items, platform::DisplayObject& anchor);

protected:
    ~HyperlinkMenus() = default;
};

namespace VSUtil {

// Opens a link that was written by the server. It leads to a web address, to a report, to the same sheet with
// other parameters, or to another sheet.
void showHyperlink(const Text& link, EVPane* pane);
void showHyperLinkMenu(const std::vector<HyperlinkItem>& items, platform::DisplayObject& anchor);

// An entry that opens its link as long as the pane exists. The second function makes one for each link.
HyperlinkItem linkItem(const Text& label, const Text& link, EVPane* pane, const Text& tip = {});
std::vector<HyperlinkItem> linkItems(const List<Ref<HyperlinkEntry>>& entries, EVPane* pane);

}  // namespace VSUtil

}  // namespace fl
