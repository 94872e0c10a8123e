#include "fl/widget/DragLabel.h"
#include "fl/widget/List2.h"
#include "fl/widget/ListItemRenderer2.h"
#include "platform/control/InPlaceEditor.h"
#include "platform/control/Label.h"
#include "platform/display/Frames.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

// Runs once the sample stands on the stage, laid out.
template <class T>
Ref<T> once(const Ref<T>& sample, const std::function<void(T&)>& change)
{
    sample->listen(on::creationComplete, Handler(sample.get(), u"once", [sample = sample.get(), change] {
                       nextFrame(Callback<>(sample, [sample, change] { change(*sample); }));
                   }));
    return sample;
}

Ref<fl::List2> list()
{
    const Ref<fl::List2> list = make<fl::List2>();
    list->setItems(listOf<Value>({u"Orders", u"Stock of all warehouses, by month and region", u"Returns", u"",
                                  u"Visits", u"Margins", u"Prices", u"Costs"}));
    list->setExplicitSize(160, 120);
    list->setSelectedIndex(1);
    return list;
}

Ref<Page> lists()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    const Ref<fl::List2> icons = list();
    icons->setIconFunction([icons = icons.get()](const Value& item) {
        return icons->style(item == Value(u"Returns") ? Name(u"chartIcon") : Name(u"tableIcon"));
    });
    const Ref<fl::List2> editing = once<fl::List2>(list(), [](fl::List2& list) {
        dynamic_cast<fl::ListItemRenderer2&>(*list.rowAt(2)).editor().setText(u"Returned goods");
        dynamic_cast<fl::ListItemRenderer2&>(*list.rowAt(2)).editor().open();
    });
    const Ref<fl::List2> dropping = once<fl::List2>(list(), [](fl::List2& list) { list.showDropMark(3); });
    const Ref<fl::List2> disabled = list();
    disabled->setEnabled(false);
    page->addRow(u"List2", {list(), icons, editing});
    page->addRow(u"Drop, disabled", {dropping, disabled});
    page->addRow(u"DragLabel", {make<fl::DragLabel>(u"Total sales"),
                                make<fl::DragLabel>(u"Orders, Stock", page->style(u"tableIcon")),
                                make<fl::DragLabel>(u"")});
    return page;
}

}  // namespace

std::vector<Sheet> listSheets()
{
    return {{u"Own lists", lists}};
}

}  // namespace gallery
