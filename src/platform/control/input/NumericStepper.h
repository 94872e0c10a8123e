#pragma once

#include "platform/display/SkinnedComponent.h"

namespace platform {

class TextField;

// The numbers from `first` to `last` in even steps, as texts with as many decimals as they need. Each text is
// made when it is asked for.
class NumberTexts : public AnyList
{
    CLASS_NAME(NumberTexts, AnyList, "quorvane.NumberTexts")
public:
    NumberTexts() = default;
    NumberTexts(double first, double last, double step);

    int size() const override { return size_; }
    Value valueAt(int index) const override;

private:
    double first_ = 0;
    double step_ = 1;
    int decimals_ = 0;
    int size_ = 0;
};

// A number to type, or to change by steps. What is typed counts when the user presses Enter or leaves the
// field; it is then moved into the range and onto a step, and what isn't a number is undone. `change` is sent
// only for the user's changes. Code may set any value.
//
// Skin parts: the field "textDisplay", and optionally the buttons "incrementButton" and "decrementButton".
class NumericStepper : public SkinnedComponent
{
    CLASS_NAME(NumericStepper, SkinnedComponent, "quorvane.NumericStepper")
public:
    NumericStepper();

    double value() const { return value_; }
    virtual void setValue(double value);
    double minimum() const { return minimum_; }
    double maximum() const { return maximum_; }
    double stepSize() const { return stepSize_; }
    virtual void setMinimum(double minimum) { minimum_ = minimum; }
    virtual void setMaximum(double maximum) { maximum_ = maximum; }
    // A size of 0 or less counts as 1.
    virtual void setStepSize(double size) { stepSize_ = size > 0 ? size : 1; }
    Ref<NumberTexts> valueTexts() const { return make<NumberTexts>(minimum_, maximum_, stepSize_); }

    // Whether the field holds a text that doesn't count yet.
    bool isTyping() const;
    // Steps up or down on the user's behalf.
    void userStep(int steps);

    void setEnabled(bool enabled) override;
    Component* focusPart() override;

protected:
    Ref<Skin> makeSkin() const override;
    std::vector<Name> requiredParts() const override;
    void partAdded(Name name, DisplayObject& part) override;
    // Takes over what stands in the field.
    void commitText();
    void userSets(double value);
    virtual void showValue();

private:
    TextField* field() const;
    void keyHeard(KeyEvent& event);

    double value_ = 0;
    double minimum_ = 0;
    double maximum_ = 10;
    double stepSize_ = 1;
};

}  // namespace platform
