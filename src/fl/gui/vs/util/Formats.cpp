#include "fl/gui/vs/util/Formats.h"

#include "fl/ZandleConstants.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/text/TextFormat.h"

namespace fl {

namespace {

constexpr double kBrightness = 0.7;
constexpr double kShadow = VSAssemblyInfo::DEFAULT_BORDER_COLOR;
constexpr double kLight = 0xDDDDDD;
constexpr double kSelectedOpacity = 0.3;

template <class F>
double eachChannel(double colour, F change)
{
    std::uint32_t changed = 0;
    for (const int shift : {16, 8, 0})
        changed |= std::uint32_t(change(double(platform::rgb24(colour) >> shift & 0xFF))) << shift;
    return changed;
}

double textColour(const XVSFormat& format)
{
    const double colour = format.getForeground();
    return std::isnan(colour) ? 0 : colour;
}

void applyBackground(platform::Component& control, const XVSFormat& format)
{
    if (const double colour = format.getBackground(); !std::isnan(colour)) {
        control.setStyle(u"contentBackgroundColor", colour);
        control.setStyle(u"backgroundColor", colour);
    }
    if (const double alpha = format.getAlpha() / 100; !std::isnan(alpha)) {
        control.setStyle(u"contentBackgroundAlpha", alpha);
        control.setStyle(u"backgroundAlpha", alpha);
    }
}

}  // namespace

void VSUtil::drawBorders(platform::Surface& surface, double x, double y, double width, double height,
                         const std::optional<Insets>& styles, const std::optional<BorderColors>& colours)
{
    if (std::isnan(x + y + width + height))
        return;
    const BorderColors c = colours.value_or(BorderColors{kShadow, kShadow, kShadow, kShadow});
    GUITool::drawBorders(surface, x, y, width, height, styles,
                         Insets(c.topColor, c.leftColor, c.bottomColor, c.rightColor));
}

void VSUtil::drawSelectedBorders(platform::Component* component, double width, double height, double style,
                                 bool darkTopLeft, bool filled)
{
    if (!component)
        return;
    width = std::isnan(width) ? component->width() : width;
    height = std::isnan(height) ? component->height() : height;
    style = std::isnan(style) ? ZandleConstants::MEDIUM_LINE : style;
    const double near = darkTopLeft ? kShadow : kLight;
    const double far = darkTopLeft ? kLight : kShadow;
    drawBorders(component->surface(), 0, 0, width, height, Insets(style, style, style, style),
                BorderColors{near, far, near, far});
    if (filled)
        GUITool::drawBackground(component->surface(), 0, 0, width, height, SELECTED_COLOR, kSelectedOpacity);
}

double VSUtil::brighter(double colour)
{
    if (platform::rgb24(colour) == 0)
        return COLOR_GRAY;
    // A smaller channel would not grow by a whole step.
    constexpr double kLeast = 1 / (1 - kBrightness);
    return eachChannel(colour, [=](double channel) {
        return channel == 0 ? 0 : std::min(std::max(channel, kLeast) / kBrightness, 255.0);
    });
}

double VSUtil::darker(double colour)
{
    return eachChannel(colour, [](double channel) { return channel * kBrightness; });
}

void VSUtil::setTextFormat(platform::TextFormat& text, const XVSFormat& format)
{
    const int alignment = platform::toInt32(format.getAlignment()) & ZandleConstants::H_MASK;
    if (alignment == ZandleConstants::H_LEFT)
        text.align = platform::TextAlign::left;
    else if (alignment == ZandleConstants::H_CENTER)
        text.align = platform::TextAlign::center;
    else if (alignment == ZandleConstants::H_RIGHT)
        text.align = platform::TextAlign::right;
    text.colour = textColour(format);

    if (const std::optional<ZandleFont> font = format.getFont()) {
        text.bold = (font->getStyle() & ZandleFont::BOLD) != 0;
        text.italic = (font->getStyle() & ZandleFont::ITALIC) != 0;
        text.underline = (font->getStyle() & ZandleFont::UNDERLINE) != 0;
        text.size = font->getSize();
        text.family = font->getName();
    }
}

void VSUtil::applyFormat(platform::Component* control, const XVSFormat* format, bool withBackground)
{
    if (!control || !format)
        return;
    GUITool::setFont(*control, format->getFont());
    control->setStyle(u"color", textColour(*format));
    if (withBackground)
        applyBackground(*control, *format);

    if (std::isnan(format->getAlignment()))
        return;
    const int alignment = platform::toInt32(format->getAlignment());
    control->setStyle(u"textAlign", alignment & ZandleConstants::H_RIGHT    ? Text(u"right")
                                    : alignment & ZandleConstants::H_CENTER ? Text(u"center")
                                                                            : Text(u"left"));
}

Ref<VSCompositeFormat> VSUtil::getVSObjectFormat(const platform::DisplayObject& object)
{
    for (const platform::DisplayObject* above = object.parent(); above; above = above->parent()) {
        if (const auto* view = as<const VSObject>(above))
            return view->getFormat();
    }
    return {};
}

}  // namespace fl
