#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "fl/widget/tools/LongPress.h"
#include "platform/control/window/ToolTips.h"
#include "platform/display/Container.h"

#include <functional>
#include <optional>

namespace fl {

// A component that says how wide its tips may be.
class HasTipWidth
{
public:
    virtual double getToolTipMaxWidth() const = 0;

protected:
    ~HasTipWidth() = default;
};

// Marks a tree, whose rows show their tips beside the tree instead of over it.
class KeepsTipsOut
{
protected:
    ~KeepsTipsOut() = default;
};

// The system's own tip: a name in bold, a description, and a line of help. All three are simple markup. Long
// texts wrap, and very long ones are cut off.
//
// The system's own controls show their tips in it by themselves. Other components are attached, or supply a
// tip when one is asked for, or own a hidden one that they show themselves.
class ToolTip2 : public platform::Container, public platform::Tip, public TipField
{
    CLASS_NAME(ToolTip2, platform::Container, "quorvane.fl.widget.ToolTip2")
public:
    struct Texts
    {
        Text description;
        Text name;
        Text help;
        // Whether the name keeps its line breaks and stands on lines of its own.
        bool isNameMultiline = false;
    };

    ToolTip2() : ToolTip2(Texts()) {}
    explicit ToolTip2(const Texts& texts);

    // Makes the tip for a tip event and sets it there. With NaN, the width depends on the component and the
    // text.
    static Ref<ToolTip2> createCustomTip(platform::TipEvent& event, const Texts& texts,
                                         double maxWidth = kNaN);
    static void attach(platform::Component& component);

    const Text& tipName() const { return texts_.name; }
    const Text& tipHelp() const { return texts_.help; }
    const Text& text() const { return texts_.description; }
    // Ignored when the text is a blank, or when the tip already has a name and a description.
    void setText(const Text& text);
    // Whether the text wraps. If unset, it wraps when it is too wide.
    std::optional<bool> multiline() const { return multiline_; }
    void setMultiline(std::optional<bool> multiline);
    double maxTipWidth() const { return maxWidth_; }
    void setMaxTipWidth(double width);
    // When true, the tip keeps to the pointer and within the stage. Otherwise it stays where it is put.
    void setNeedMove(bool needsMove) { needsMove_ = needsMove; }

    void move(double x, double y) override;

    // Sets the component's plain tip. It is ignored when the tip was made with only a name or help.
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
    // The left edge for the tips of a tree; NaN for all others.
    double dodgeX_ = kNaN;
    bool needsMove_ = true;

    Ref<platform::TextField> name_;
    Ref<platform::TextField> description_;
    Ref<platform::TextField> help_;
    Ref<platform::Component> nameGap_;
    Ref<platform::Container> helpRow_;
};

// A tip that stands where its owner says, wherever the pointer is.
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
