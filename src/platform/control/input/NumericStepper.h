#pragma once

#include "platform/display/SkinnedComponent.h"

namespace platform {

class TextField;

// The numbers from one to another in even steps, as texts with as many decimals as they need. Each is made
// when it is asked for.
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

// A number to type, or to change by steps. What is typed counts with Enter, or when the focus leaves: held in
// the range and on a step; what is no number is taken back. `change` tells of the user only, and code may set
// any value.
//
// Skin parts: the field "textDisplay", and maybe the buttons "incrementButton" and "decrementButton".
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
    // Not above 0 it is 1.
    virtual void setStepSize(double size) { stepSize_ = size > 0 ? size : 1; }
    Ref<NumberTexts> valueTexts() const { return make<NumberTexts>(minimum_, maximum_, stepSize_); }

    // What stands in the field doesn't count yet.
    bool isTyping() const;
    // The user's own steps, up or down.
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

private:
    TextField* field() const;
    void showValue();
    void keyHeard(KeyEvent& event);

    double value_ = 0;
    double minimum_ = 0;
    double maximum_ = 10;
    double stepSize_ = 1;
};

}  // namespace platform
