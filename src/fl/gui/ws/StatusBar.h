#pragma once

#include "fl/widget/base/UIComponent2.h"

namespace fl {

class ComboBox2;
class Label2;

// A viewsheet whose layouts can be chosen. It sends `LAYOUT_STATUS_CHANGED` when it has others.
class LayoutChoices
{
public:
    inline static const Name LAYOUT_STATUS_CHANGED = u"layoutStatus_changed";

    // Records of "label" and "value", the layout's id.
    virtual Ref<ValueList> getLayoutNames() const = 0;
    // Whether the layout has the objects that the sheet has.
    virtual bool checkSync(const Text& id) const = 0;
    // Called for the user's choice. It forgets the steps of editing the layout before, and shows this one.
    virtual void chooseLayout(const Text& id) = 0;

protected:
    ~LayoutChoices() = default;
};

// The line under a sheet: two texts and, in a designer, the choice of its layouts.
class StatusBar : public UIComponent2
{
    CLASS_NAME(StatusBar, UIComponent2, "quorvane.fl.gui.ws.StatusBar")
public:
    StatusBar();

    void setStatusText(const Text& text);
    void setStatus2Text(const Text& text);
    // With a listener a text looks like a link.
    void addStatusListener(const Handler& listener);
    void removeStatusListener(const Handler& listener);
    void addStatus2Listener(const Handler& listener);
    void removeStatus2Listener(const Handler& listener);

    // Called once.
    void setVSContext(const IRef<LayoutChoices>& sheet);
    void resetLayoutValues();
    // Sends no event.
    void setSelectedLayout(const Text& id);
    // Layouts that lack objects of the sheet are red.
    void refreshLayoutStatus();

protected:
    void updateDisplayList(double width, double height) override;
    void paint() override;

private:
    LayoutChoices* sheet() const;
    bool isInSync(const Value& item) const;
    void layoutChosen();

    const Ref<Label2> first_;
    const Ref<Label2> second_;
    Ref<Label2> layoutLabel_;
    Ref<ComboBox2> layouts_;
    Weak<Object> sheet_;
};

}  // namespace fl
