/*
 * Shows a list of languages in a callout and reports the one chosen. The constructor sets up the
 * list and passes the records to setDataProvider, which also fits the list's size to them. A
 * change of the selection leads to chosen, which closes the callout and sends the record.
 */
#include "mobile/views/callout/LocalesCallout.h"

#include "mobile/event/MobileEvent.h"
#include "platform/control/Label.h"
#include "platform/control/list/Items.h"
#include "platform/control/list/LabelRow.h"
#include "platform/control/list/ListBox.h"
#include "platform/display/Stage.h"

namespace mobile {

namespace {

constexpr int kMostRows = 5;
constexpr double kRowHeight = 40;

}  // namespace

LocalesCallout::LocalesCallout(const Ref<ValueList>& locales) : list_(make<platform::ListBox>())
{
    setPositions(Position::end, Position::after);
    setStyle(u"glassAlpha", 0);
    list_->setRowFactory([] { return make<platform::LabelRow>(); });
    list_->setRowHeight(kRowHeight * platform::densityScale());
    list_->setTapsByKeys(true);
    list_->listen(on::change, Handler(this, &LocalesCallout::chosen));
    setDataProvider(locales);
}

void LocalesCallout::createChildren()
{
    GlassyCallout::createChildren();
    addElement(list_);
}

void LocalesCallout::setDataProvider(const Ref<ValueList>& locales)
{
    list_->setItems(locales);
    // This row is never shown; it only supplies the padding that real rows will have, so that the
    // width leaves room around the labels.
    const auto row = make<platform::LabelRow>();
    const double around =
        row->styleNumber(u"paddingLeft") + row->styleNumber(u"paddingRight") + platform::Label::kAround.width;
    list_->setWidth(around + platform::widthOfLabels(locales.get(), {}, make<platform::Label>()->format()));
    // No list or an empty one still gets one row, 3 languages get 3 rows, and 12 get 5.
    list_->setRequestedRowCount(std::clamp(locales ? locales->size() : 0, 1, kMostRows));
}

void LocalesCallout::chosen()
{
    // Must be read before the selection is cleared below.
    const Value locale = list_->selectedItem();
    // Lets the user choose the same language again.
    list_->setSelectedIndex(-1);
    close();
    send(make<MobileEvent>(MobileEvent::SPINNER_CHANGE, locale));
}

}  // namespace mobile
