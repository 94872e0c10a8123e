#pragma once

#include "platform/display/Container.h"

namespace platform {

class Skin;

// A control whose look is a skin. It holds its own values and hands them to the skin's parts as they come: a
// part may come late, go again or never be there. Its own surface stays free for its owner.
//
//     void Button::setLabel(const Text& label)
//     {
//         if (label_ == label)
//             return;
//         label_ = label;
//         if (auto* display = part<Label>(u"labelDisplay"))
//             display->setText(label_);
//     }
//
// Elements stand in the part "contentGroup" when the skin has one.
class SkinnedComponent : public Container
{
    CLASS_NAME(SkinnedComponent, Container, "quorvane.SkinnedComponent")
public:
    Skin* skin() const;
    DisplayObject* part(Name name) const;
    template <class T>
    T* part(Name name) const
    {
        return dynamic_cast<T*>(part(name));
    }

    void setEnabled(bool enabled) override;

    int elementCount() const override;
    DisplayObject* elementAt(int index) const override;
    int elementIndex(const DisplayObject* element) const override;
    void addElement(const Ref<DisplayObject>& element, int index = -1) override;
    void removeElement(DisplayObject* element) override;
    void removeAllElements() override;
    void setElementIndex(DisplayObject* element, int index) override;
    void setLayout(Ref<Layout> layout) override;
    void layoutChanged() override;

protected:
    // The skin to use when no style "skinClass" names one.
    virtual Ref<Skin> makeSkin() const { return {}; }
    // The parts that the control can't work without. A skin that lacks one is traced.
    virtual std::vector<Name> requiredParts() const { return {}; }
    virtual void partAdded(Name name, DisplayObject& part) {}
    virtual void partRemoved(Name name, DisplayObject& part) {}

    // The state for the skin. It is read in the next properties pass after `skinStateChanged`.
    virtual Name skinState() const;
    void skinStateChanged() { requestProperties(); }

    void createChildren() override;
    void commitProperties() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    void styleChanged(Name key) override;

private:
    friend class Skin;

    void dress();
    void attachPart(Name name, DisplayObject& part);
    void detachPart(Name name, DisplayObject& part);

    Ref<Skin> skin_;
    Value skinClass_;
    Weak<Container> content_;
    // Until it has been looked for them.
    bool lacksParts_ = false;
};

}  // namespace platform
