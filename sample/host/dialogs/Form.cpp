/*
 * Lays out a dialog as labelled rows above a bar with OK and Cancel, and links it with the server.
 * createChildren() builds the lasting parts, while populate() discards the rows and has fill() add
 * them again. OK goes through confirm() to accept(), and post() sends an event together with this
 * form and its OK button. notify() closes the form on an OK message, or hands tree data to the
 * callback that findEntries() has left.
 */
#include "sample/host/dialogs/Form.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/gui/dialog/Submission.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/display/Frames.h"

namespace host {

using namespace fl;

namespace {

constexpr double kLabelWidth = 96;
constexpr double kControlWidth = 260;
constexpr double kButtonWidth = 80;
constexpr double kGap = 10;
constexpr int kRowsInSight = 12;

// Goes depth first, with each parent before its children and without the node it starts from. A
// root with A, which holds A1, and B gives A, A1, B.
void collect(const AssetTreeNode& node, std::vector<Ref<AssetEntry>>& entries)
{
    for (const Ref<AssetTreeNode>& child : *node.getNodes()) {
        entries.push_back(child->getEntry());
        collect(*child, entries);
    }
}

}  // namespace

Ref<platform::Component> labelled(const Text& label, const Ref<platform::Component>& control)
{
    const auto caption = make<Label2>();
    caption->setText(ContextManager::getString(label));
    caption->setWidth(kLabelWidth);
    // Aligns the label with the text in the control.
    caption->setStyle(u"paddingBottom", 4);
    // The name is the label before translation, so it doesn't change with the language.
    control->setName(label);
    control->setPercentWidth(100);
    control->setMinWidth(kControlWidth);

    const auto row = make<HGroup2>();
    row->row().gap = kGap;
    row->row().verticalAlign = platform::Align::middle;
    row->setPercentWidth(100);
    row->addElement(caption);
    row->addElement(control);
    return row;
}

void arrangeRows(VGroup2& rows)
{
    rows.row().gap = kGap;
    rows.row().padding = {kGap, kGap, kGap, kGap};
    rows.setPercentWidth(100);
    rows.setPercentHeight(100);
}

Form::Form() : rows_(make<VGroup2>()), ok_(make<Button2>()), cancel_(make<Button2>()) {}

Form::~Form() = default;

void Form::createChildren()
{
    Application2::createChildren();
    arrangeRows(*rows_);
    addElement(rows_);

    const auto bar = make<HGroup2>();
    bar->row().gap = kGap;
    bar->row().padding = {kGap, kGap / 2, kGap, kGap};
    bar->row().horizontalAlign = platform::Align::end;
    bar->setPercentWidth(100);
    for (const Ref<Button2>& button : {ok_, cancel_}) {
        button->setMinWidth(kButtonWidth);
        bar->addElement(button);
    }
    ok_->listen(platform::on::tap, Handler(this, &Form::confirm));
    cancel_->listen(platform::on::tap, Handler(this, &Form::cancel));
    addElement(bar);
}

List<Text> Form::getIDs() const
{
    // Works on a copy, so that the two added keys don't get into the list of the alert manager.
    const List<Text> keys = AlertManager::ids()->copy();
    keys->items().insert(keys->end(), {u"OK", u"Cancel"});
    return keys;
}

void Form::localize()
{
    ok_->setLabel(ContextManager::getString(u"OK"));
    cancel_->setLabel(ContextManager::getString(u"Cancel"));
}

void Form::populate()
{
    while (rows_->elementCount() > 0)
        rows_->removeElement(rows_->elementAt(0));
    // Has to go with the rows. Otherwise the focus would go to a removed control, and addRow()
    // wouldn't pick a new one.
    first_ = nullptr;
    // The dialog may have been closed before its texts arrived.
    if (frame().isPopDown())
        return;
    fill();
    // The new rows are laid out first, since centring depends on the size of the window.
    platform::validateNow(frame());
    frame().center();
}

void Form::initFocus()
{
    // A form without rows, or with nothing but choices, takes the focus itself.
    first_ ? first_->setFocus() : setFocus();
}

void Form::notify(const Text& name, const Value& body)
{
    // Tree data counts only while a callback is waiting. The callback is taken out before it runs,
    // so it runs once and may itself begin another search.
    if (name == ZandleConstants::LEVEL_MESSAGE && looseEquals(body, ZandleConstants::OK))
        closed();
    else if (name == ZandleConstants::DATA_MESSAGE && treeCame_)
        std::exchange(treeCame_, {})(body);
}

RemoteWindow& Form::frame() const
{
    // The form has to be inside a RemoteWindow, because the cast to a reference throws
    // std::bad_cast for any other window.
    return dynamic_cast<RemoteWindow&>(*window());
}

Value Form::property(const Text& name) const
{
    return frame().getProperty(name);
}

void Form::post(const Ref<AssetEvent>& event)
{
    // The sheet may be under either name. The first that holds a GridContext is used, and with
    // neither nothing is sent.
    for (const Text& name : {Text(u"context"), Text(u"__context__")}) {
        if (auto* sheet = as<GridContext>(property(name).object()))
            return post(event, *sheet);
    }
}

void Form::post(const Ref<AssetEvent>& event, GridContext& sheet)
{
    sheet.fireAssetEvent(event, make<Submission>(this, Submission::Buttons{ok_}));
}

void Form::confirm()
{
    // Holds for whatever calls this, not just for a tap on the button.
    if (ok_->isEnabled())
        accept();
}

void Form::addRow(const Text& label, const Ref<platform::Component>& control)
{
    rows_->addElement(labelled(label, control));
    // On a choice, Enter would open its list instead of going on.
    if (!first_ && !as<ComboBox2>(control))
        first_ = control;
}

Ref<ComboBox2> Form::addChoice(const Text& label, const std::vector<Text>& choices)
{
    const auto choice = addRow<ComboBox2>(label);
    choice->setRowCount(kRowsInSight);
    choice->setItems(make<ValueList>(std::vector<Value>(choices.begin(), choices.end())));
    return choice;
}

void Form::findEntries(AnalyzerContext& context, std::function<bool(const AssetEntry&)> test,
                       std::function<void(const Entries&)> found)
{
    // Set before the request goes out, so that the answer finds it. There is room for one search:
    // a second one before the answer replaces the first.
    treeCame_ = [=](const Value& body) {
        Entries entries;
        if (const auto model = body.object<AssetTreeModel>(); model && model->getRoot())
            collect(*model->getRoot(), entries);
        // An entry may be null, which has to be ruled out before the test gets it by reference.
        std::erase_if(entries, [&](const Ref<AssetEntry>& entry) { return !entry || !test(*entry); });
        // Called with an empty list too, when the data held no tree or nothing passed the test.
        found(entries);
    };
    context.fireAssetEvent(make<RefreshTreeEvent2>(), this);
}

}  // namespace host
