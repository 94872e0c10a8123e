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
// fetches and shows the texts of those that it made.
//
// Data: the sheet's pane as `context`; for a chooser the `backLabel`.
class FormView : public StyleView
{
    CLASS_NAME(FormView, StyleView, "quorvane.mobile.components.FormView")
public:
    List<Text> getIDs() const override;
    void localize() override;

protected:
    // The keys of its title, and of the texts that it shows besides those of its rows.
    FormView(const Text& title, std::vector<Text> keys = {});

    // Adds the rows and fills them from the data, before any text has come: what is typed meanwhile stays.
    virtual void build() = 0;
    // What the user entered goes into the data, which is all that outlasts a screen above this one.
    virtual void saveEdit() {}

    // One button, which leads back and reads the `backLabel`, or else the text of this key.
    void leadBack(const Text& key);
    Form& form() const;
    // Rows under a heading, or under none without a key.
    Ref<platform::Container> addSection(const Text& key, const std::vector<Ref<StyleLabel>>& rows);
    Ref<platform::Container> addSection(const Text& key, const Ref<platform::Component>& content);

    static Ref<platform::Label> makeHeading(const Text& text = {});

    // A row that leads on, one with a mark, one with a switch, and one that takes a text.
    Ref<StyleLabel> linkRow(const Text& key, const Callback<>& tapped);
    Ref<StyleLabel> choiceRow(const Text& key, const Callback<>& tapped);
    Ref<StyleLabel> switchRow(const Text& key, bool isOn);
    // Enter puts the keyboard away.
    Ref<StyleLabel> inputRow(const Text& key, const Text& text);

    Ref<fl::EVPane> pane() const;
    // A field of what the chooser above handed back, or none.
    Value chosen(const Text& key) const;
    // Opens a chooser, which leads back under this screen's title.
    void choose(const platform::ClassInfo& chooser, const Ref<Record>& data);
    // Nothing unless it is on top: answers may come late.
    void close();
    static void alert(const Text& key);

    // What the form is for takes a while. It stays usable meanwhile, so it may be covered and made anew.
    // Sends an event; OK rests until the whole answer has come.
    void submit(const Ref<fl::AssetEvent>& event, const IRef<fl::WSObserver>& observer);
    void setUnderWay(bool isUnderWay);
    // It is done, and the form goes: from below a chooser as soon as it would come back.
    void finish();
    // Done or cancelled.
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
