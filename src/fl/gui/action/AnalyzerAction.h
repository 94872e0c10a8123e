#pragma once

#include "fl/widget/menu/ContextMenu.h"

#include <optional>
#include <vector>

namespace fl {

class AnalyzerAction;
class TitleButton;
class VSObject;

using Actions = std::vector<Ref<AnalyzerAction>>;

// Something that the user can do: from a toolbar, a menu or the keyboard. Its texts are keys of the
// catalogue, its icon stands in the style declaration that has the full name of its class:
//
//     "quorvane.fl.gui.vs.action.VSRefreshAction" { icon: url(icons/refresh.svg); }
//
// Its buttons keep the action alive. It holds them, and what it acts on, only weakly.
class AnalyzerAction : public Object, public IMenuAction, public platform::HasText
{
    CLASS_NAME(AnalyzerAction, Object, "quorvane.fl.gui.ws.action.AnalyzerAction")

public:
    static constexpr char16_t HELP_DESC[] = u"fl.action.helppressDescription";

    explicit AnalyzerAction(const Text& label = {}, const Text& mnemonic = {}, bool toggle = false,
                            const Text& description = {}, const Text& iconStyle = u"icon",
                            bool visible = true);

    bool isEnabled() const override { return false; }
    void actionPerformed(Event* event = nullptr) override {}
    // What a button does: nothing while the action is disabled, and what it throws goes to the log.
    void run(Event* event = nullptr);

    Text getLabel() const override { return label_; }
    void setLabel(const Text& label) { label_ = label; }
    // The name by which an author hides it on an object.
    virtual Text getFullLabel() const { return getLabel(); }
    virtual Text getID() const { return getLabel(); }
    virtual Text getDescription() const { return description_; }
    void setDescription(const Text& key) { description_ = key; }
    const Text& getHelp() const { return help_; }
    void setHelp(const Text& key) { help_ = key; }
    // The catalogue keys of its label, its description and its help.
    virtual List<Text> getIDs() const;
    // What the user reads for a field of a chart.
    static Text getDisplayLabel(const Text& fieldName, const VSObject* chart);

    bool isShowDialog() const override { return showsDialog_; }
    void setShowDialog(bool shows) { showsDialog_ = shows; }
    virtual bool isVisible() const { return visible_; }
    void setVisible(bool visible) { visible_ = visible; }
    bool isToggle() const { return toggle_; }
    virtual bool isSelected() const;
    virtual void setSelected(bool selected);

    Text mnemonic() const override { return mnemonic_; }
    void setMnemonic(const Text& mnemonic) { mnemonic_ = mnemonic; }
    // Enters it into the application's table of shortcuts, which the touch client doesn't have.
    void registerShortcut();
    void deregisterShortcut();

    // A value of its style declaration.
    Value getStyle(const Text& name) const;
    virtual Value getIconResource() const { return icon_; }
    void setIconResource(const Value& icon) { icon_ = icon; }
    virtual bool hasDisabledIcon() const { return false; }
    const Value& getDisabledIconResource() const { return disabledIcon_; }
    void setDisabledIconResource(const Value& icon) { disabledIcon_ = icon; }
    // The names of icons that the server has.
    const Text& getCustomIconResource() const { return customIcon_; }
    void setCustomIconResource(const Text& name) { customIcon_ = name; }
    const Text& getCustomDisabledIconResource() const { return customDisabledIcon_; }
    void setCustomDisabledIconResource(const Text& name) { customDisabledIcon_ = name; }

    // The components that show it.
    virtual Ref<platform::Component> createDefaultComponent();
    virtual Ref<TitleButton> createTitleButton();
    // A push button without a label. Whoever asks for it listens to it.
    virtual Ref<platform::Component> createPlainComponent();
    void addComponent(platform::Component& component, bool withTip = false);
    platform::Component* getComponent() const;
    std::vector<Ref<platform::Component>> getComponents() const;
    virtual void checkEnabled();
    virtual void localize();
    // Forgets its components.
    virtual void clear();

    // All actions of one class are equal.
    bool equals(const Value& other) const override;
    double compareTo(const Value&) const override { return 0; }
    Text toText() const override;

protected:
    void constructed() override;
    virtual void toolTipCreate(Event& event);
    void setSelected0(bool selected);

private:
    Text label_;
    Text mnemonic_;
    Text description_;
    Text help_;
    Text iconStyle_;
    Value icon_;
    Value disabledIcon_;
    Text customIcon_;
    Text customDisabledIcon_;
    std::vector<Weak<platform::Component>> components_;
    bool toggle_;
    bool visible_;
    bool showsDialog_ = false;
};

// An action on a view or a pane, which may be gone before the action is.
template <class Subject>
class ActionOn : public AnalyzerAction
{
public:
    explicit ActionOn(Subject* subject, const Text& label = {}, const Text& mnemonic = {},
                      bool toggle = false, const Text& description = {}, const Text& iconStyle = u"icon")
        : AnalyzerAction(label, mnemonic, toggle, description, iconStyle), subject_(subject)
    {}

    bool isEnabled() const override { return bool(subject_); }

protected:
    Subject* subject() const { return subject_.get(); }

private:
    Weak<Subject> subject_;
};

// Whether two toolbars would look the same: the same ids and icons in the same order.
bool looksSame(const Actions& a, const Actions& b);

}  // namespace fl
