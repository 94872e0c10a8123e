/*
 * Shows one sheet at a time below two tab bars, one for the sheet and one for the density.
 * createChildren builds the bars and the scroller and then shows the first page; from there on, a
 * change in either bar builds the chosen page anew.
 */
#include "tests/gallery/Viewer.h"

#include "platform/control/pane/Scroller.h"
#include "platform/control/pane/TabBar.h"
#include "platform/control/window/ActionBar.h"
#include "platform/display/Stage.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

Viewer::Viewer()
{
    const Ref<LinearLayout> column = make<LinearLayout>(LinearLayout::Direction::vertical);
    column->gap = 0;
    setLayout(column);
}

void Viewer::createChildren()
{
    const Ref<ValueList> names = make<ValueList>();
    for (const Sheet& sheet : sheets())
        names->add(sheet.name);
    sheets_ = make<TabBar>();
    sheets_->setItems(names);
    sheets_->listen(on::change, Handler(this, &Viewer::showSheet));
    densities_ = make<TabBar>();
    densities_->setItems(listOf<Value>({u"160", u"320"}));
    // Selected before the listener is added, so this cannot reach changeDensity while scroller_ is
    // still empty. Any density above 160 selects the second tab.
    densities_->setSelectedIndex(stage()->density() > 160 ? 1 : 0);
    densities_->listen(on::change, Handler(this, &Viewer::changeDensity));

    const Ref<ActionBar> bar = make<ActionBar>();
    bar->left().addElement(sheets_);
    bar->right().addElement(densities_);
    addElement(bar);
    scroller_ = make<Scroller>();
    scroller_->setPercentWidth(100);
    scroller_->setPercentHeight(100);
    addElement(scroller_);
    showSheet();
}

void Viewer::showSheet()
{
    // Needs a selected tab, as the index goes unchecked into the list.
    scroller_->setContent(sheets()[std::size_t(sheets_->selectedIndex())].make());
}

void Viewer::changeDensity()
{
    // The density comes first, because pages read the scale while they are built.
    stage()->setDensity(densities_->selectedIndex() == 0 ? 160 : 320);
    showSheet();
}

}  // namespace gallery
