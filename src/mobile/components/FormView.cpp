/*
 * Builds a scrolling form from the rows and sections of a derived class, and remembers their
 * catalogue keys so that `getIDs` can ask for the texts and `localize` can fill them in. A screen
 * may be covered and made again from the same data record, so the state of slow work lives in that
 * record and not in the form. `submit` and `finish` change this state, and through it they reach
 * whichever form was made last; `createChildren` picks it up again.
 */
#include "mobile/components/FormView.h"

#include "fl/ContextManager.h"
#include "fl/control/Outcome.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/components/ButtonLabel.h"
#include "mobile/components/Form.h"
#include "mobile/components/StyleLabel.h"
#include "platform/control/pane/Scroller.h"
#include "platform/display/FocusManager.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::ContextManager;
using platform::Container;
using platform::Scroller;

namespace {

Ref<Container> makeColumn()
{
    const auto layout = make<platform::LinearLayout>(platform::LinearLayout::Direction::vertical);
    layout->gap = 0;
    const auto column = make<Container>();
    column->setLayout(layout);
    column->setPercentWidth(100);
    return column;
}

}  // namespace

// What goes on while the form may be covered. It is kept in the record, and knows the form that was last made
// from that.
struct FormView::Progress : Object
{
    Weak<FormView> form;
    bool isUnderWay = false;
    // Nothing sets this back, so a form that is made again from an ended record closes at once.
    bool isOver = false;
};

FormView::FormView(const Text& title, std::vector<Text> keys)
    : form_(make<Form>()), titleKey_(title), keys_(std::move(keys))
{}

void FormView::createChildren()
{
    // `Form` gives itself the full height; this takes it back, so that the form can grow beyond
    // the scroller.
    form_->setPercentHeight(kNaN);
    const auto scroller = make<Scroller>();
    scroller->setAxes(Scroller::Axis::off, Scroller::Axis::automatic);
    scroller->setContent(form_);
    const auto body = make<Container>();
    for (platform::Component* part :
         std::initializer_list<platform::Component*>{scroller.get(), body.get()}) {
        part->setPercentWidth(100);
        part->setPercentHeight(100);
    }
    body->addElement(scroller);
    addElement(body);
    StyleView::createChildren();

    build();
    // Shows the keys until the texts have come.
    localize();

    // `setUnderWay` finds the button through `progress().form`, so the form registers first. What
    // began or ended while the screen was covered then takes effect here.
    progress().form = this;
    setUnderWay(progress().isUnderWay);
    if (isOver())
        close();
}

List<Text> FormView::getIDs() const
{
    const auto keys = make<platform::ListObject<Text>>(keys_);
    keys->add(titleKey_);
    if (backKey_)
        keys->add(backKey_);
    // Both lists fill up as rows and headings are made, so keys of anything made after this call
    // are missing from the result.
    for (const auto& [key, row] : rows_)
        keys->add(key);
    for (const auto& [key, heading] : headings_)
        keys->add(key);
    const List<Text> ofBase = StyleView::getIDs();
    keys->items().insert(keys->end(), ofBase->begin(), ofBase->end());
    return keys;
}

void FormView::localize()
{
    StyleView::localize();
    setTitle(ContextManager::getString(titleKey_));
    // A label in the data wins over the catalogue text; `choose` puts the title of the screen
    // below there.
    if (backKey_)
        setApply(data()->get(u"backLabel").text().orElse(ContextManager::getString(backKey_)));
    for (const auto& [key, row] : rows_)
        row->setLabel(ContextManager::getString(key));
    for (const auto& [key, heading] : headings_)
        heading->setText(ContextManager::getString(key));
}

void FormView::leaving(Leaving kind)
{
    // A push only covers the screen, so its input is stored. Any other way out ends the form, and
    // `isOver` then tells that to work that still waits for an answer.
    if (kind == Leaving::push)
        saveEdit();
    else
        progress().isOver = true;
}

void FormView::leadBack(const Text& key)
{
    backKey_ = key;
    setDecorated(true);
    hideBackward();
}

Form& FormView::form() const
{
    return *form_;
}

Ref<Container> FormView::addSection(const Text& key, const std::vector<Ref<StyleLabel>>& rows)
{
    const Ref<Container> block = makeColumn();
    std::vector<StyleLabel*> joined;
    for (const Ref<StyleLabel>& row : rows) {
        block->addElement(row);
        joined.push_back(row.get());
    }
    StyleLabel::join(joined);
    return addSection(key, block);
}

Ref<Container> FormView::addSection(const Text& key, const Ref<platform::Component>& content)
{
    const Ref<Container> section = makeColumn();
    if (key) {
        const Ref<platform::Label> heading = makeHeading();
        headings_.emplace_back(key, heading);
        section->addElement(heading);
    }
    content->setPercentWidth(100);
    section->addElement(content);
    form_->addBlock(section);
    return section;
}

Ref<platform::Label> FormView::makeHeading(const Text& text)
{
    const auto heading = make<platform::Label>(text);
    heading->setStyleName(u"formHeading");
    heading->setPercentWidth(100);
    return heading;
}

Ref<StyleLabel> FormView::makeRow(const Text& key, const Callback<>& tapped)
{
    const auto row = make<StyleLabel>();
    if (key)
        rows_.emplace_back(key, row);
    if (tapped) {
        // The handler holds a plain pointer, as a `Ref` would let the row keep itself alive
        // through its own listener.
        row->listen(on::tap, Handler(this, u"tapped", [row = row.get(), tapped] {
                        if (!row->isDisabled())
                            tapped();
                    }));
    }
    return row;
}

Ref<StyleLabel> FormView::linkRow(const Text& key, const Callback<>& tapped)
{
    const Ref<StyleLabel> row = makeRow(key, tapped);
    row->setDecorator(true);
    return row;
}

Ref<StyleLabel> FormView::choiceRow(const Text& key, const Callback<>& tapped)
{
    const Ref<StyleLabel> row = makeRow(key, tapped);
    row->setSupportSelect(true);
    return row;
}

Ref<StyleLabel> FormView::switchRow(const Text& key, bool isOn)
{
    const Ref<StyleLabel> row = makeRow(key);
    row->setComponent(StyleLabel::Part::toggleSwitch);
    row->setSelected(isOn);
    return row;
}

Ref<StyleLabel> FormView::inputRow(const Text& key, const Text& text)
{
    const Ref<StyleLabel> row = makeRow(key);
    row->setComponent(StyleLabel::Part::textInput);
    row->setText(text.orElse(u""));
    row->listen(on::enterKey, Handler(this, u"entered", [] { platform::FocusManager::clearFocus(); }));
    return row;
}

Ref<fl::EVPane> FormView::pane() const
{
    return data()->get(u"context").object<fl::EVPane>();
}

Value FormView::chosen(const Text& key) const
{
    const Ref<Record> result = returned().record();
    return result ? result->get(key.view()) : Value();
}

void FormView::choose(const platform::ClassInfo& chooser, const Ref<Record>& data)
{
    data->put(u"context", pane());
    // A label that the caller has put in stays. The caller's record itself is changed, not a copy.
    if (!data->has(u"backLabel"))
        data->put(u"backLabel", title());
    navigator()->push({&chooser}, data);
}

void FormView::close()
{
    if (navigator())
        navigator()->popScreen(*this);
}

FormView::Progress& FormView::progress() const
{
    // The first call writes to the record, even though the method is const. Forms made later from
    // the same record share this object.
    if (!data()->has(u"progress"))
        data()->put(u"progress", make<Progress>());
    return *data()->get(u"progress").object<Progress>();
}

void FormView::submit(const Ref<fl::AssetEvent>& event, const IRef<fl::WSObserver>& observer,
                      const Callback<>& done)
{
    setUnderWay(true);
    // The captured reference keeps this form alive until the answer comes, even if the screen has
    // gone. The button is freed before `done` runs, so `done` may submit again; after a failure,
    // freeing it is all that happens.
    const auto ended = [self = Ref(this), done](bool gotThrough) {
        self->setUnderWay(false);
        if (gotThrough)
            done();
    };
    pane()->fireAssetEvent(event, make<fl::Outcome>(ended, observer));
}

void FormView::setUnderWay(bool isUnderWay)
{
    // The flag is stored first, for a form that is made later. The button may belong to another
    // object than this one: if form A was covered and made again as B, the answer to A frees the
    // button of B.
    progress().isUnderWay = isUnderWay;
    if (const Ref<FormView> form = progress().form.lock()) {
        form->applyDis().setTakesPointer(!isUnderWay);
        form->applyDis().setStyleName(isUnderWay ? Name(u"waitingButton") : Name());
    }
}

void FormView::finish()
{
    // Set before closing, because `close` has no effect while a chooser is on top. The form that
    // is made next finds the flag in `createChildren`.
    progress().isOver = true;
    if (const Ref<FormView> form = progress().form.lock())
        form->close();
}

bool FormView::isOver() const
{
    return progress().isOver;
}

void FormView::alert(const Text& key)
{
    fl::AlertManager::alert(ContextManager::getString(key));
}

}  // namespace mobile
