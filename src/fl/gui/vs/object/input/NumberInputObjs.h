#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

// The inputs for a number within a range.

namespace fl {

class Slider;

class VSSliderObj : public VSFloatableObj, public virtual VSSlider
{
    CLASS_NAME(VSSliderObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSSliderObj")
public:
    VSSliderObj();

    double getValue() const;
    void setValue(double value);
    void takeBack() override;

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void provideAccessibility() override;
    double getMinimumWidth() const override { return 10; }
    double getMinimumHeight() const override { return 12; }

private:
    void changed();
    void commit(double value);
    void keyPressed(platform::KeyEvent& event);

    Ref<Slider> slider_;
    // The info in which the user has changed the value. Its label still belongs to the value before that.
    Weak<VSAssemblyInfo> changedInfo_;
};

class VSSpinnerObj : public VSFloatableObj, public virtual VSSpinner
{
    CLASS_NAME(VSSpinnerObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSSpinnerObj")
public:
    VSSpinnerObj();

    double getValue() const;
    void setValue(double value);
    void setFocus() override;
    platform::Component* focusPart() override;
    bool isTyping() const override;

    void changeFormat(const FormatChange& change) override;
    void refreshResizeBox() override;

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void provideAccessibility() override;
    double getMinimumWidth() const override { return 20; }
    double getMinimumHeight() const override { return 12; }

private:
    void showValue();
    void changed(Event& event);
    void keyPressed(platform::KeyEvent& event);

    Ref<platform::NumericStepper> stepper_;
    // Whether the press that ended the typing is now dragging a handle. The answer mustn't remove that
    // handle.
    bool moveOrResize_ = false;
};

}  // namespace fl
