#pragma once

#include "fl/widget/tools/LongPress.h"
#include "platform/control/window/ToolTips.h"
#include "platform/display/Container.h"

#include <functional>
#include <optional>

namespace platform {
class TextField;
}

namespace fl {

// A component that wants wider tips, or narrower ones.
class HasTipWidth
{
public:
    virtual double getToolTipMaxWidth() const = 0;

protected:
    ~HasTipWidth() = default;
};

// A tree: the tips of its rows stand beside it.
class KeepsTipsOut
{
protected:
    ~KeepsTipsOut() = default;
};

// The tip of the whole system: a name in bold, a description, and a line of help. All three are small markup.
// Long texts wrap, and very long ones are cut.
//
// Own controls show their tip in it by themselves. Others are attached, or put in a tip of their own when one
// is asked for; or they own one that stands hidden until they show it.
class ToolTip2 : public platform::Container, public platform::Tip, public TipField
{
    CLASS_NAME(ToolTip2, platform::Container, "quorvane.fl.widget.ToolTip2")
public:
    struct Texts
    {
        Text description;
        Text name;
        Text help;
        // The name as it is, on lines of its own.
        bool isNameMultiline = false;
    };

    ToolTip2() : ToolTip2(Texts()) {}
    explicit ToolTip2(const Texts& texts);

    // The tip for a tip event, which it also puts in. NaN leaves the width to the component and the text.
    static Ref<ToolTip2> createCustomTip(platform::TipEvent& event, const Texts& texts,
                                         double maxWidth = kNaN);
    static void attach(platform::Component& component);

    const Text& tipName() const { return texts_.name; }
    const Text& tipHelp() const { return texts_.help; }
    const Text& text() const { return texts_.description; }
    // Ignored when it is a blank, or when the tip has a name and a description of its own.
    void setText(const Text& text);
    // Unset, a text wraps when it is too wide.
    std::optional<bool> multiline() const { return multiline_; }
    void setMultiline(std::optional<bool> multiline);
    double maxTipWidth() const { return maxWidth_; }
    void setMaxTipWidth(double width);
    // Off, the tip stands where it is put; else beside the pointer, and on the stage.
    void setNeedMove(bool needsMove) { needsMove_ = needsMove; }

    void move(double x, double y) override;

    // The component's plain tip. One that was made of a name or help alone says no more.
    void setTipText(const Text& text) override;
    void setTip(const Text& text) override;

protected:
    void createChildren() override;
    void commitProperties() override;
    void updateDisplayList(double width, double height) override;

private:
    void fill(platform::TextField& field, const Text& markup, bool mayWrap);

    Texts texts_;
    std::optional<bool> multiline_;
    double maxWidth_;
    // Where the tips of a tree begin; NaN for all others.
    double dodgeX_ = kNaN;
    bool needsMove_ = true;

    Ref<platform::TextField> name_;
    Ref<platform::TextField> description_;
    Ref<platform::TextField> help_;
    Ref<platform::Component> nameGap_;
    Ref<platform::Container> helpRow_;
};

// Stands where its owner says, whatever the pointer does.
class PlacedTip : public ToolTip2
{
    CLASS_NAME(PlacedTip, ToolTip2, "quorvane.fl.widget.PlacedTip")
public:
    using Place = std::function<platform::Point(platform::Size tip)>;
    explicit PlacedTip(Place place = {}) : place_(std::move(place)) {}

    void move(double x, double y) override;

private:
    Place place_;
};

}  // namespace fl
