/*
 * Builds the sheets for lists, tables, trees, tabs and toolbars of the fl widgets. The functions
 * list(), table() and tree() each make a fresh sample with fixed data, which the page functions
 * then vary by icons, editors, drop marks or a disabled state. Changes that need rows or buttons
 * on the stage go through once(), which delays them until the sample is laid out. The others are
 * made at once, before the sample joins its page.
 */
#include "fl/widget/button/AccordionHeader2.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/list/CubeTree.h"
#include "fl/widget/list/DataGrid2.h"
#include "fl/widget/list/List2.h"
#include "fl/widget/list/ListItemRenderer2.h"
#include "fl/widget/list/Tree2.h"
#include "fl/widget/tab/TabBar2.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/text/DragLabel.h"
#include "fl/widget/text/Label2.h"
#include "platform/control/input/InPlaceEditor.h"
#include "platform/display/Frames.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

// Runs once the sample stands on the stage, laid out.
template <class T>
Ref<T> once(const Ref<T>& sample, const std::function<void(T&)>& change)
{
    // Waits twice: for the sample to be created, then for the next frame, when its rows can be
    // reached. Both lambdas hold a copy of the change, because the caller's function object is
    // gone by the time they run. The sample is captured as a plain pointer, since the handler
    // belongs to the sample itself.
    sample->listen(on::creationComplete, Handler(sample.get(), u"once", [sample = sample.get(), change] {
                       nextFrame(Callback<>(sample, [sample, change] { change(*sample); }));
                   }));
    return sample;
}

Ref<fl::List2> list()
{
    const Ref<fl::List2> list = make<fl::List2>();
    // The texts cover the awkward cases too: the second is wider than the list and the fourth is
    // empty. Eight items also give the list more than a few rows to scroll through.
    list->setItems(listOf<Value>({u"Orders", u"Stock of all warehouses, by month and region", u"Returns", u"",
                                  u"Visits", u"Margins", u"Prices", u"Costs"}));
    list->setExplicitSize(160, 120);
    list->setSelectedIndex(1);
    return list;
}

Ref<fl::DataGrid2> table()
{
    const Ref<fl::DataGrid2> table = make<fl::DataGrid2>();
    // Just the price column has a width of its own, 60 of the table's 240; the other two leave
    // theirs to the table.
    table->setColumns({{.header = u"Product", .field = u"name"},
                       {.header = u"Price", .field = u"price", .width = 60},
                       {.header = u"A remark on it", .field = u"note"}});
    const Ref<ValueList> items = make<ValueList>();
    for (const char16_t* name : {u"Apples", u"Bread", u"Cheese of the region", u"Dates"})
        items->add(
            recordOf({{u"name", Text(QStringView(name))}, {u"price", 2.5}, {u"note", u"Sold by weight"}}));
    table->setItems(items);
    // The index points into the items, so it is set after them; 1 is the row of Bread.
    table->rows().setSelectedIndex(1);
    table->setExplicitSize(240, 100);
    return table;
}

Ref<Page> tables()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    // The editor is opened from once(), as a cell can be edited only when the table has laid out
    // its rows. Inside the lambda the parameter hides the function table().
    const Ref<fl::DataGrid2> changing = once<fl::DataGrid2>(table(), [](fl::DataGrid2& table) {
        table.edit({2, 0});
    });
    const Ref<fl::DataGrid2> disabled = table();
    disabled->setShowsHeaders(false);
    disabled->setEnabled(false);
    page->addRow(u"DataGrid2", {table(), changing, disabled});
    return page;
}

Ref<Page> lists()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    const Ref<fl::List2> icons = list();
    // The function is kept by the list and asks that same list for its styles, so it captures a
    // plain pointer. Returns gets a different icon from the rest, which shows that the choice is
    // made per item.
    icons->setIconFunction([icons = icons.get()](const Value& item) {
        return icons->style(item == Value(u"Returns") ? Name(u"chartIcon") : Name(u"tableIcon"));
    });
    const Ref<fl::List2> editing = once<fl::List2>(list(), [](fl::List2& list) {
        // Row 2 is Returns, and the editor gets another text than the item, so the two can be told
        // apart. The row must exist and be a ListItemRenderer2: the cast to a reference throws for
        // another type.
        dynamic_cast<fl::ListItemRenderer2&>(*list.rowAt(2)).editor().setText(u"Returned goods");
        dynamic_cast<fl::ListItemRenderer2&>(*list.rowAt(2)).editor().open();
    });
    const Ref<fl::List2> dropping = once<fl::List2>(list(), [](fl::List2& list) { list.showDropMark(3); });
    const Ref<fl::List2> disabled = list();
    disabled->setEnabled(false);
    page->addRow(u"List2", {list(), icons, editing});
    page->addRow(u"Drop, disabled", {dropping, disabled});
    // The three labels show a text alone, a text with an icon, and an empty text. The icon comes
    // from the styles of the page, as the label is still being made.
    page->addRow(u"DragLabel", {make<fl::DragLabel>(u"Total sales"),
                                make<fl::DragLabel>(u"Orders, Stock", page->style(u"tableIcon")),
                                make<fl::DragLabel>(u"")});
    return page;
}

Ref<fl::Tree2> tree()
{
    const Ref<fl::Tree2> tree = make<fl::Tree2>();
    tree->setShowsRoot(false);
    // The data holds the cases a row has to cope with: a text too long for the width, an empty
    // label, three levels below the root, and Stock, which is marked as a branch though it has no
    // children.
    const Xml root = Xml::parse(
        Text(u"<n><n label='Sales'><n label='Orders of all regions and years'/><n label='Returns'/>"
             u"<n label='Prices'><n label='List price'/><n label=''/></n></n>"
             u"<n label='Stock' isBranch='true'/><n label='Visits'/></n>"));
    tree->setRoot(root);
    // All items are opened first and one is closed after that; in the opposite order it would be
    // opened again.
    tree->setAllOpen(root, true);
    tree->setOpen(root.nthChild(2), false);
    tree->setExplicitSize(160, 140);
    tree->setSelectedIndex(2);
    return tree;
}

Ref<Page> trees()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    // The axis is changed on a tree that is already laid out, so a new layout has to be requested
    // for it to take effect.
    const Ref<fl::Tree2> icons = once<fl::Tree2>(tree(), [](fl::Tree2& tree) {
        tree.scroller().setHorizontalAxis(Scroller::Axis::automatic);
        tree.requestLayout();
    });
    icons->setIconFunction([icons = icons.get()](const Xml& item) {
        // The folder icon depends on whether the item is open at the time of the call. It is
        // worked out for leaves too, but they get the table icon instead.
        const Name folder = icons->isOpen(item) ? Name(u"FolderOpenIcon") : Name(u"folderIcon");
        return icons->style(icons->isBranch(item) ? folder : Name(u"tableIcon"));
    });
    // This is the index that tree() selects, so the editor opens in the selected row.
    const Ref<fl::Tree2> editing = once<fl::Tree2>(tree(), [](fl::Tree2& tree) { tree.edit(2); });
    const Ref<fl::Tree2> grey = tree();
    // Odd rows become half transparent. Even rows are set to 1 explicitly, so a row object that is
    // given another index doesn't stay faint.
    grey->setRowHook([](ListRow& row) { row.setOpacity(row.index() % 2 ? 0.5 : 1); });
    const Ref<fl::Tree2> disabled = tree();
    disabled->setEnabled(false);
    page->addRow(u"Tree2", {tree(), icons, editing});
    page->addRow(u"Hook, disabled", {grey, disabled});

    // Pairs each icon with a label. The label ends up in the tree data and serves as the key by
    // which the icon is found again, so no label may occur twice: the first match would win.
    const std::pair<Name, Text> kinds[] = {
        {u"WorkSheetIcon", u"Worksheet"},      {u"TableIcon", u"Table"},
        {u"LogicModelIcon", u"Logical model"}, {u"CubeIcon", u"Cube"},
        {u"DimensionIcon", u"Dimension"},      {u"UserhierIcon", u"Hierarchy"},
        {u"MeasureIcon", u"Measure"},          {u"WideColumnIcon", u"Column"},
        {u"CalcAggrIcon", u"Calculated field"}};
    const Ref<fl::CubeTree> sources = make<fl::CubeTree>();
    Xml root("n");
    for (const auto& [icon, label] : kinds)
        root.append("n").setAttribute("label", label);
    // The icon function outlives this call, so it needs a copy of the pairs. Capturing the plain
    // array by an initialiser would keep a mere pointer to it, hence std::to_array, whose result
    // is copied as a whole.
    sources->setIconFunction([kinds = std::to_array(kinds), sources = sources.get()](const Xml& item) {
        const auto kind = std::find_if(kinds.begin(), kinds.end(), [&](const auto& kind) {
            return kind.second == item.attribute("label");
        });
        return sources->style(kind->first);
    });
    sources->setRoot(root);
    sources->setExplicitSize(160, 180);
    page->addRow(u"CubeTree", {sources});
    return page;
}

// Has a button of its own, as the action that closes a tab.
class TabClosing : public Object, public fl::ITabAction
{
    CLASS_NAME(TabClosing, Object, "quorvane.gallery.TabClosing")
public:
    TabClosing()
    {
        const Ref<fl::IconButton> button = make<fl::IconButton>();
        button->setStyle(u"icon", button->style(u"closeIcon"));
        components_ = {button};
    }
    // Makes a new object and with it a new button, so a clone never shares its component with the
    // original.
    Ref<Object> clone() const override { return make<TabClosing>(); }
    // Returns a reference to the member, so it is valid as long as this object lives.
    const std::vector<Ref<Component>>& components() const override { return components_; }

private:
    std::vector<Ref<Component>> components_;
};

Ref<Component> textPage(const Text& text)
{
    const Ref<fl::Label2> label = make<fl::Label2>();
    label->setText(text);
    return label;
}

Ref<Page> tabs()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    const auto pane = [&](const Text& placement, const Text& shadow) {
        const Ref<fl::TabbedPane> pane = make<fl::TabbedPane>();
        pane->setStyle(u"tabPlacement", placement);
        pane->setStyle(u"shadowBorderPolicy", shadow);
        // The pane gets one closing action for its tabs. Stock, below, is given a TabActions of
        // its own that holds nothing, while the other two tabs leave that field unset.
        pane->setActions({Ref<TabClosing>(make<TabClosing>())});
        pane->addTab(textPage(u"What each region ordered"), {.title = u"Orders", .mnemonic = u"o"});
        pane->addTab(textPage(u"What is left"),
                     {.title = u"Stock", .actions = fl::TabActions(), .icon = page->style(u"tableIcon")});
        pane->addTab(textPage(u""), {.title = u"Returned goods of all years"});
        pane->setExplicitSize(340, 100);
        return pane;
    };
    page->addRow(u"TabbedPane", {pane(u"top", u"off"), pane(u"bottom", u"on")});

    const Ref<fl::TabBar2> strip = make<fl::TabBar2>();
    strip->setStyle(u"tabStyleName", u"topTab");
    strip->setItems(listOf<Value>({u"North", u"South", u"", u"West"}));
    // The items are set after this call, yet the change finds a button for each, because once()
    // runs it only when the bar stands on the stage. Button 1 is then South, the disabled one.
    const Ref<fl::TabBar2> coloured = once<fl::TabBar2>(make<fl::TabBar2>(), [](fl::TabBar2& bar) {
        for (fl::TabButton* button : bar.getElements())
            button->setForeground(0xB23B3B);
        bar.getElementAt(1)->setEnabled(false);
    });
    coloured->setItems(listOf<Value>({u"North", u"South", u"West"}));
    page->addRow(u"TabBar2", {strip, coloured});
    page->addStates(u"AccordionHeader2", [](const Text& label) {
        const Ref<fl::AccordionHeader2> header = make<fl::AccordionHeader2>();
        header->setLabel(label);
        return header;
    });
    return page;
}

Ref<Page> toolbars()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    // Each pass builds one row, with the same eight buttons in either size. The lambda takes the
    // type by reference, which is fine as it is used within the pass alone.
    for (const int type : {fl::TitleButton::BIG_BUTTON, fl::TitleButton::SMALL_BUTTON}) {
        const bool isBig = type == fl::TitleButton::BIG_BUTTON;
        const auto button = [&](const Text& title, Name icon) {
            const Ref<fl::TitleButton> button = make<fl::TitleButton>(type);
            button->setImageSize(isBig ? 34 : 22);
            button->setTitle(title);
            button->setIcon(page->style(icon));
            return button;
        };
        const Ref<fl::TitleButton> over = button(u"Under mouse", u"refreshIcon");
        // No mouse is at hand, so the events it would cause are sent directly to bring about the
        // two looks.
        over->send(on::enter);
        const Ref<fl::TitleButton> pressed = button(u"Pressed", u"settingIcon");
        pressed->send(on::press);
        const Ref<fl::TitleButton> selected = button(u"Selected", u"chartIcon");
        selected->setToggle(true);
        selected->setSelected(true);
        const Ref<fl::TitleButton> focused = button(u"Owner's keys", u"searchIcon");
        focused->setExplicitFocus(true);
        const Ref<fl::TitleButton> disabled = button(u"Disabled", u"deleteIcon");
        disabled->setEnabled(false);
        const Ref<fl::TitleButton> sorted = button(u"Sort", u"sortIcon");
        sorted->setSubscript(u"2");
        sorted->setOffset(Point{-3, 0});
        page->addRow(isBig ? Text(u"TitleButton, big") : Text(u"Small"),
                     {button(u"New Calculated Field", u"addIcon"), over, pressed, selected, focused, disabled,
                      sorted, button(u"", u"tableIcon")});
    }
    return page;
}

}  // namespace

// The functions are listed here and not called, so asking for the sheets makes no widgets yet.
std::vector<Sheet> listSheets()
{
    return {{u"Own lists", lists},
            {u"Own tables", tables},
            {u"Own trees", trees},
            {u"Own tabs", tabs},
            {u"Toolbars", toolbars}};
}

}  // namespace gallery
