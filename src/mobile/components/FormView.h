#pragma once

#include "mobile/components/StyleView.h"

#include <vector>

namespace fl {
class AssetEvent;
class EVPane;
class WSObserver;
}  // namespace fl
namespace platform {
class Label;
}

namespace mobile {

class Form;
class StyleLabel;

// The base of the forms that belong to an open viewsheet, and of their choosers. It scrolls its rows, and
// fetches and shows the texts of the rows that it has made.
//
// Data: the sheet's pane as `context`; for a chooser also the `backLabel`.
class FormView : public StyleView
{
    CLASS_NAME(FormView, StyleView, "quorvane.mobile.components.FormView")
public:
    List<Text> getIDs() const override;
    void localize() override;

protected:
    // Takes the catalogue key of its title, and those of all texts that it shows besides its rows.
    FormView(const Text& title, std::vector<Text> keys = {});

    // Adds the rows and fills them from the data. This runs before any text has come, so that what the user
    // types meanwhile isn't lost.
    virtual void build() = 0;
    // Stores what the user has entered in the data. Nothing else of this screen survives while another one
    // covers it.
    virtual void saveEdit() {}

    // Shows only one button, which leads back. It reads the `backLabel`, or else the text of this key.
    void leadBack(const Text& key);
    Form& form() const;
    // Adds rows under a heading; without a key there is no heading.
    Ref<platform::Container> addSection(const Text& key, const std::vector<Ref<StyleLabel>>& rows);
    Ref<platform::Container> addSection(const Text& key, const Ref<platform::Component>& content);

    static Ref<platform::Label> makeHeading(const Text& text = {});

    // These make a row that leads on, one with a mark, one with a switch, and one that takes a text.
    Ref<StyleLabel> linkRow(const Text& key, const Callback<>& tapped);
    Ref<StyleLabel> choiceRow(const Text& key, const Callback<>& tapped);
    Ref<StyleLabel> switchRow(const Text& key, bool isOn);
    // Enter closes the keyboard.
    Ref<StyleLabel> inputRow(const Text& key, const Text& text);

    Ref<fl::EVPane> pane() const;
    // A field of the result of the chooser that was on top of this screen, or none.
    Value chosen(const Text& key) const;
    // Opens a chooser whose back button has this screen's title.
    void choose(const platform::ClassInfo& chooser, const Ref<Record>& data);
    // Does nothing unless the screen is on top, since answers may come late.
    void close();
    static void alert(const Text& key);

    // These are for forms whose work takes a while. The form stays usable meanwhile, so it may be covered and
    // made again. `submit` sends an event; OK does nothing until the whole answer has come. `done` is called
    // when the event has got through.
    void submit(const Ref<fl::AssetEvent>& event, const IRef<fl::WSObserver>& observer,
                const Callback<>& done = {});
    void setUnderWay(bool isUnderWay);
    // To be called when the work is done. Closes the form; if it lies below a chooser, it closes as soon as
    // it would come back.
    void finish();
    // Whether the work is done or was cancelled.
    bool isOver() const;

    void createChildren() override;
    void leaving(Leaving kind) override;
    void applyHandler(platform::PointerEvent&) override { close(); }
    void backwardHandler(platform::PointerEvent&) override { close(); }

private:
    struct Progress;

    Progress& progress() const;
    Ref<StyleLabel> makeRow(const Text& key, const Callback<>& tapped = {});

    const Ref<Form> form_;
    const Text titleKey_;
    const std::vector<Text> keys_;
    Text backKey_;
    std::vector<std::pair<Text, Ref<StyleLabel>>> rows_;
    std::vector<std::pair<Text, Ref<platform::Label>>> headings_;
};

}  // namespace mobile
