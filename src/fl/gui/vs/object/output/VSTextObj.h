#pragma once

#include "fl/gui/vs/object/output/VSOutputObj.h"

namespace fl {

class VSCell;

// A text. If its format has a presenter, it is shown as a picture from the server.
class VSTextObj : public VSOutputObj, public virtual VSText
{
    CLASS_NAME(VSTextObj, VSOutputObj, "quorvane.fl.gui.vs.object.VSTextObj")

public:
    VSTextObj();

    Text getText() const;
    void setText(const Text& text);
    // If the author has chosen that, the object is as high as its text.
    Dimension getPixelSize() const override;
    void clear() override;

    std::vector<platform::Component*> getMoveObject() override;

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void updateDisplayList(double width, double height) override;
    void drawBackground(double colour = kNaN) override;
    void drawTipBackground(platform::Surface& surface) override;
    void thisRollOut(platform::PointerEvent& event) override;
    void provideAccessibility() override;

    bool isHighlightMenuEnabled() const override { return true; }

private:
    void placeCell();
    void loadPresenter();
    void tapped(Event& event);
    void countClick(Event& event);
    void edited(const Text& text);

    Ref<VSCell> cell_;
    bool isPresenterDue_ = false;
    // Counts the clicks of an author. The second one edits the text.
    int clicks_ = 0;
    Ref<Timer> clickTimer_;
};

}  // namespace fl
