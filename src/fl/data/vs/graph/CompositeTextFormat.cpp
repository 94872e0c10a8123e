/*
 * Resolves the look of a chart's text from three layers: the author's, the style sheet's and the
 * defaults. Most getters go through one lookup that picks the layer, while rotation and alignment
 * have rules of their own. Copying, comparing and describing work layer by layer, so the layers
 * stay separate and are never flattened into one.
 */
#include "fl/data/vs/graph/CompositeTextFormat.h"

#include "fl/util/Fields.h"

namespace fl {

namespace {

// The alignment after a quarter turn: what was at the top is on the right.
double turned(double alignment)
{
    using Z = ZandleConstants;
    // Left and top, for example, become V_BOTTOM and H_RIGHT, which is bottom right.
    constexpr std::pair<int, int> kTurns[] = {{Z::V_TOP, Z::H_RIGHT},     {Z::V_CENTER, Z::H_CENTER},
                                              {Z::V_BOTTOM, Z::H_LEFT},   {Z::H_RIGHT, Z::V_TOP},
                                              {Z::H_CENTER, Z::V_CENTER}, {Z::H_LEFT, Z::V_BOTTOM}};
    const int bits = platform::toInt32(alignment);
    int result = Z::NONE;
    // Tests the original bits and collects into a separate result, so a bit that has already been
    // turned isn't turned again by a later pair.
    for (const auto& [from, to] : kTurns)
        result |= bits & from ? to : Z::NONE;
    return result;
}

}  // namespace

CompositeTextFormat::CompositeTextFormat(const Text& cssType, int fontStyle)
{
    default_->setColor(DEFAULT_COLOR);
    default_->setFont(ZandleFont(u"SansSerif", 10, fontStyle));
    css_->setCSSType(cssType);
}

Ref<CompositeTextFormat> CompositeTextFormat::unrotated(const Text& cssType)
{
    const auto format = make<CompositeTextFormat>(cssType);
    // NaN never equals 90, so getAlignment doesn't turn the style sheet's alignment for such a
    // format.
    format->default_->setRotation(kNaN);
    return format;
}

// Takes the query as a member pointer, so one lookup serves different properties. The result
// refers to a live layer and is valid only as long as that layer is.
const TextLayer& CompositeTextFormat::layer(bool (TextLayer::*isDefined)() const) const
{
    if ((*user_.*isDefined)())
        return *user_;
    if ((*css_.*isDefined)())
        return *css_;
    // The defaults are not asked whether they define the value; they are the last resort.
    return *default_;
}

double CompositeTextFormat::getAlignment() const
{
    const TextLayer& top = layer(&TextLayer::isAlignmentDefined);
    // Compares addresses to find out whether the style sheet's layer won. An author's alignment is
    // returned as it was set.
    const bool isTurned = &top == css_.get() && default_->getRotation() == 90;
    return isTurned ? turned(top.getAlignment()) : top.getAlignment();
}

double CompositeTextFormat::getRotation() const
{
    return (user_->isRotationDefined() ? user_ : default_)->getRotation();
}

void CompositeTextFormat::copyFormat(const CompositeTextFormat& source)
{
    // Copies into the existing layers, so whoever holds one of them sees the new values.
    css_->copyFormat(*source.css_);
    default_->copyFormat(*source.default_);
    user_->copyFormat(*source.user_);
}

bool CompositeTextFormat::equals(const Value& other) const
{
    const auto format = other.object<CompositeTextFormat>();
    return format && default_->equals(format->default_) && css_->equals(format->css_) &&
           user_->equals(format->user_);
}

bool CompositeTextFormat::mixedEquals(const Value& other) const
{
    const auto format = other.object<CompositeTextFormat>();
    return format && default_->mixedEquals(format->default_) && css_->equals(format->css_) &&
           user_->mixedEquals(format->user_);
}

Ref<Object> CompositeTextFormat::clone() const
{
    const Ref<CompositeTextFormat> copy = make<CompositeTextFormat>();
    // Replaces all three layers that the constructor made, so the copy shares none with this
    // format.
    copy->default_ = cloneOf(default_);
    copy->css_ = cloneOf(css_);
    copy->user_ = cloneOf(user_);
    return copy;
}

Text CompositeTextFormat::toText() const
{
    return u"CompositeTextFormat: [DEFAULT: " + default_->toText() + u"], [CSS:" + css_->toText() +
           u"], [USER DEFINED: " + user_->toText() + u"]";
}

void CompositeTextFormat::describe(Fields& f)
{
    f.ofClass("Invalid CompositeTextFormat node found").element("compositeTextFormat");
    // The names tell the default and the author's layer apart, as both have the same type.
    f.wrapped("defaultFormat", *default_);
    f.wrapped("cssFormat", *css_);
    f.wrapped("userFormat", *user_);
}

}  // namespace fl
