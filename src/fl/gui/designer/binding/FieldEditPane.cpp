/*
 * Builds the frame around a tree of fields and holds, weakly, the view whose fields it lists.
 * populate() requests the translated texts and then has the subclass ask for the tree by the
 * view's name. The answer comes later, to an observer that counts as expired once the pane is
 * bound to another view. Closing is also left to the subclass, through endEditing().
 */
#include "fl/gui/designer/binding/FieldEditPane.h"

#include "fl/ContextManager.h"
#include "fl/control/CatalogHandler.h"
#include "fl/control/Observers.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/text/Label2.h"

namespace fl {

namespace {

// Remembers the view that was bound when the tree was asked for. If the pane goes from A to B
// before the answer, the request for A has expired, although the pane and A both still live. If it
// goes back to A in time, the request counts again, since views are compared and not requests.
class TreeRequest : public ExpiringObserver
{
public:
    explicit TreeRequest(FieldEditPane& pane)
        : ExpiringObserver({}, &pane), pane_(&pane), asker_(pane.getVSObject().get())
    {}
    bool hasExpired() const override { return !pane_ || !asker_ || pane_->getVSObject().get() != asker_.get(); }

private:
    Weak<FieldEditPane> pane_;
    Weak<VSObject> asker_;
};

}  // namespace

FieldEditPane::FieldEditPane(const Ref<platform::Component>& tree, const Text& title)
    : titleKey_(title), title_(make<Label2>()), closeBtn_(make<TitleButton>())
{
    // The title takes the width that is left, which keeps the close button at the far end of the
    // bar.
    title_->setPercentWidth(100);
    closeBtn_->setName(u"ExitEditing");
    closeBtn_->setImageSize(22);
    closeBtn_->setExplicitSize(22, 22);
    closeBtn_->listen(platform::on::tap, Handler(this, &FieldEditPane::close));

    const auto bar = make<HGroup2>();
    bar->setStyleName(u"titleBar");
    bar->setPercentWidth(100);
    bar->setMinHeight(32);
    bar->row().gap = 5;
    bar->row().verticalAlign = platform::Align::middle;
    bar->addElement(title_);
    bar->addElement(closeBtn_);

    tree->setPercentWidth(100);
    tree->setPercentHeight(100);
    row().gap = 0;
    addElement(bar);
    addElement(tree);
}

void FieldEditPane::setVSObject(VSObject* view)
{
    // Only rebinds, which makes requests for the former view expire. The tree shown stays until
    // populate() brings another.
    vsobject_ = view;
}

Ref<VSObject> FieldEditPane::getVSObject() const
{
    return vsobject_.lock();
}

EVPane* FieldEditPane::sheet() const
{
    return vsobject_ ? vsobject_->getVSContext() : nullptr;
}

void FieldEditPane::populate()
{
    // A sheet is found only through a live object, so this one test also covers the uses of
    // vsobject_ below.
    if (!sheet())
        return;
    const auto catalog = make<CatalogHandler>();
    catalog->putAll(listOf<Text>({titleKey_, u"Exit Editing", u"Convert To Measure", u"Convert To Dimension",
                                  u"viewer.viewsheet.chart.sourceChanged"}));
    // What is calculated from a measure.
    catalog->putAll(listOf<Text>({u"Custom", u"Percent of", u"Total", u"Subtotal", u"Change from first",
                                  u"Change from previous", u"Change from next", u"Change from last",
                                  u"Moving", u"Running", u"Running aggregate", u"Running of year",
                                  u"Running of quarter", u"Running of month", u"Running of week",
                                  u"Running of day", u"Running of hour", u"Running of minute"}));
    // The tree is requested without waiting for the texts; the title and the tooltip are set when
    // their answer arrives.
    catalog->executeCommunication({this, [this](XMLWebHandler&) { localize(); }});
    closeBtn_->setIcon(style(u"closeIcon"));
    askForTree(*sheet(), vsobject_->getName());
}

Observer FieldEditPane::treeObserver()
{
    return make<TreeRequest>(*this);
}

void FieldEditPane::localize()
{
    title_->setText(ContextManager::getString(titleKey_));
    closeBtn_->setToolTip(ContextManager::getString(u"Exit Editing"));
}

void FieldEditPane::close()
{
    // Having a sheet implies that the object is alive, so getVSObject() can be dereferenced here.
    if (const Ref<AnalyzerContext> context = sheet() ? sheet()->getAnalyzerContext() : nullptr)
        endEditing(*getVSObject(), *context);
}

}  // namespace fl
