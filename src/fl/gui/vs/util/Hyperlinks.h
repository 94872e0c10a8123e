#pragma once

#include "fl/Platform.h"
#include "fl/util/Installed.h"

#include <vector>

namespace platform {
class DisplayObject;
}

namespace fl {

class EVPane;
class HyperlinkEntry;

// A row of the menu of links.
struct HyperlinkItem
{
    Text label;
    Callback<> action;
    Text tip = {};
};

// Shows that menu at the pointer. A touch screen has its own.
class HyperlinkMenus : public Installed<HyperlinkMenus>
{
public:
    virtual void show(const std::vector<HyperlinkItem>& items, platform::DisplayObject& anchor);

protected:
    ~HyperlinkMenus() = default;
};

namespace VSUtil {

// Follows a link as the server composed it: to a web address, to a report, to the pane's own sheet with other
// parameters, or to another sheet.
void showHyperlink(const Text& link, EVPane* pane);
void showHyperLinkMenu(const std::vector<HyperlinkItem>& items, platform::DisplayObject& anchor);

// An item that follows its link while the pane lives; one for each entry.
HyperlinkItem linkItem(const Text& label, const Text& link, EVPane* pane, const Text& tip = {});
std::vector<HyperlinkItem> linkItems(const List<Ref<HyperlinkEntry>>& entries, EVPane* pane);

}  // namespace VSUtil

}  // namespace fl
