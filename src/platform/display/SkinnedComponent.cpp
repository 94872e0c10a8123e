/*
 * Gives a control a skin as a child and keeps the two in step while either changes. Parts of the
 * skin arrive through attachPart and leave through detachPart. Once the content part is there, it
 * holds the control's elements, and the element methods pass to it instead of the base class.
 * Elements and layout thus outlive a single skin. A change of state only asks for a properties
 * pass, which reads the state when it runs.
 */
#include "platform/display/SkinnedComponent.h"

#include "platform/base/Guard.h"
#include "platform/display/Skin.h"
#include "platform/display/Style.h"

namespace platform {

namespace {

const Name kSkinClass = u"skinClass";
const Name kContentGroup = u"contentGroup";

}  // namespace

Skin* SkinnedComponent::skin() const
{
    return skin_.get();
}

DisplayObject* SkinnedComponent::part(Name name) const
{
    return skin_ ? skin_->part(name) : nullptr;
}

void SkinnedComponent::setEnabled(bool enabled)
{
    Container::setEnabled(enabled);
    skinStateChanged();
}

Name SkinnedComponent::skinState() const
{
    return isEnabled() ? Name(u"normal") : look::disabled;
}

void SkinnedComponent::createChildren()
{
    Container::createChildren();
    dress();
}

// Puts on the skin that the styles name now.
void SkinnedComponent::dress()
{
    const Value wanted = style(kSkinClass);
    // An equal class ends the call only when there is a skin, so a control that got none tries
    // again each time.
    if (skin_ && wanted == skinClass_)
        return;
    if (skin_) {
        skin_->dropParts();
        removeChild(skin_.get());
    }
    skinClass_ = wanted;
    skin_ = wanted ? Skin::createFrom(wanted) : makeSkin();
    if (!skin_)
        return;
    skin_->host_ = this;
    // Index 0 puts the skin behind the control's other children.
    addChild(skin_, 0);
    lacksParts_ = true;
    skinStateChanged();
}

void SkinnedComponent::attachPart(Name name, DisplayObject& part)
{
    if (name == kContentGroup) {
        if (auto* content = dynamic_cast<Container*>(&part)) {
            content_ = content;
            // A plain BasicLayout counts as no choice of the control, so the part then keeps the
            // layout it came with.
            if (!isExactly<BasicLayout>(*layout()))
                content->setLayout(layout());
            content->takeElements(*this);
        }
    }
    guarded([&] { partAdded(name, part); });
}

void SkinnedComponent::detachPart(Name name, DisplayObject& part)
{
    // The hook runs while content_ still points to the part, so a control that asks for its
    // elements there still reaches them.
    guarded([&] { partRemoved(name, part); });
    if (name == kContentGroup && content_) {
        // content_ is emptied before the elements move back. While it is set, this control's
        // element methods lead to the very part that gives them up.
        const Ref<Container> content = std::exchange(content_, {}).lock();
        takeElements(*content);
    }
}

void SkinnedComponent::commitProperties()
{
    Container::commitProperties();
    if (!skin_)
        return;
    // Runs once for each skin: dress sets the flag, and the first pass after it clears it.
    if (std::exchange(lacksParts_, false)) {
        for (const Name name : requiredParts()) {
            if (!skin_->part(name))
                trace(this->name() + u" misses the part " + name.text() + u" in " + skin_->name());
        }
    }
    skin_->setState(skinState());
}

void SkinnedComponent::measure()
{
    if (skin_)
        setMeasured(skin_->preferredWidth(), skin_->preferredHeight());
    else
        Container::measure();
}

void SkinnedComponent::updateDisplayList(double width, double height)
{
    if (skin_)
        skin_->setActualSize(width, height);
    // With a content part the elements are laid out in there. Without one they are this control's
    // own, beside the skin, and the base class lays them out.
    if (!content_)
        Container::updateDisplayList(width, height);
}

void SkinnedComponent::styleChanged(Name key)
{
    Container::styleChanged(key);
    // Before the children exist there is nothing to dress. createChildren reads the style that
    // holds by then.
    if (!isCreated())
        return;
    // A key of none stands for all styles, as after loading a sheet, so the skin class may be
    // another one too.
    if (key.isNone() || key == kSkinClass)
        dress();
    // All other changes reach the skin as they do any child.
    if (skin_ && !key.isNone() && !StyleSheet::isInherited(key))
        skin_->styleChanged(key);
}

int SkinnedComponent::elementCount() const
{
    return content_ ? content_->elementCount() : Container::elementCount();
}

DisplayObject* SkinnedComponent::elementAt(int index) const
{
    return content_ ? content_->elementAt(index) : Container::elementAt(index);
}

int SkinnedComponent::elementIndex(const DisplayObject* element) const
{
    return content_ ? content_->elementIndex(element) : Container::elementIndex(element);
}

void SkinnedComponent::addElement(const Ref<DisplayObject>& element, int index)
{
    if (content_)
        content_->addElement(element, index);
    else
        Container::addElement(element, index);
}

void SkinnedComponent::removeElement(DisplayObject* element)
{
    if (content_)
        content_->removeElement(element);
    else
        Container::removeElement(element);
}

void SkinnedComponent::removeAllElements()
{
    if (content_)
        content_->removeAllElements();
    else
        Container::removeAllElements();
}

void SkinnedComponent::setElementIndex(DisplayObject* element, int index)
{
    if (content_)
        content_->setElementIndex(element, index);
    else
        Container::setElementIndex(element, index);
}

void SkinnedComponent::setLayout(Ref<Layout> layout)
{
    // The part uses the layout now. The base class keeps it as well, since attachPart hands it to
    // the content part of the next skin.
    if (content_)
        content_->setLayout(layout);
    Container::setLayout(std::move(layout));
}

void SkinnedComponent::layoutChanged()
{
    if (content_)
        content_->layoutChanged();
    else
        Container::layoutChanged();
}

}  // namespace platform
