/*
 * Works out which colour a frame shows, and moves the frames' colours to and from XML. A colour
 * can come from three layers, the frame's own, the style sheet's and the user's, which are stored
 * apart so that taking back an upper one uncovers the one below. Frames of one or two colours hold
 * LayeredColor members; the categorical frame holds a list by category index and two sparse maps
 * laid over it.
 */
#include "fl/data/graph/ColorFrames.h"

#include "fl/util/Fields.h"

namespace fl {

using platform::readInt;
using platform::sameNumber;
using platform::toInt32;

const std::vector<double> CategoricalColorFrame::COLOR_PALETTE = {
    0x7DAAD4, 0x8FC16C, 0xD84D3F, 0xE9C04F, 0x9E82B9, 0xF08B4F, 0xBEA47D, 0xE7AE63, 0xCC7F89, 0x55ACAA,
    0x999999, 0x814F4A, 0x2B5869, 0xA9B978, 0xCEA56C, 0x9F4748, 0x99CCFF, 0x999933, 0xCC9933, 0x006666,
    0x993300, 0xCCCC99, 0x666666, 0x663366, 0xCCCCCC, 0x669999, 0xCCCC66, 0xCC6600, 0x9999FF, 0x0066CC,
    0x99CCCC, 0xADC244, 0xFFCC00, 0x009999, 0x99CC33, 0xFF9900, 0x999966, 0x66CCCC, 0x339966, 0xCCCC33,
};

double LayeredColor::shown() const
{
    // NaN has to be found with isnan, as it equals nothing, not even itself. Black is 0 and still
    // counts as a choice. With own 0x7DAAD4, css 0x999999 and user NaN the result is 0x999999.
    if (!std::isnan(user))
        return user;
    return std::isnan(css) ? own : css;
}

// The layers go out as three attributes, since one merged colour couldn't tell after reading who
// had chosen it.
template <class Kind>
void OneColorFrame<Kind>::describe(Fields& f)
{
    Kind::describe(f);
    f.kept().whole().attribute("color", color_.own);
    f.kept().filled().whole().attribute("cssColor", color_.css);
    f.kept().filled().whole().attribute("userColor", color_.user);
}

// The body of describe stands in this file and not in the header, so each kind in use has to be
// instantiated here, or it wouldn't link.
template class OneColorFrame<ColorFrame>;
template class OneColorFrame<LinearColorFrame>;

void StaticColorFrame::clear()
{
    OneColorFrame::clear();
    color_.own = CategoricalColorFrame::COLOR_PALETTE[0];
}

bool StaticColorFrame::mixedEquals(const Value& other) const
{
    const auto frame = other.object<StaticColorFrame>();
    return frame && sameNumber(frame->color_.own, color_.own);
}

double CategoricalColorFrame::getColor(int index) const
{
    // The user's map comes first, so its entry hides one of the same index in the style sheet's.
    // Presence decides here, not the value: a NaN stored for an index is returned and not passed
    // over.
    for (const Colors* colors : {&user_, &css_}) {
        if (const auto found = colors->find(index); found != colors->end())
            return found->second;
    }
    return valueAt(index);
}

void CategoricalColorFrame::setDefaultColor(int index, double color, bool append)
{
    // With 40 colours in the list and `append` set, index 40 makes it 41 long. Index 41 goes to
    // setValueAt instead, so appending can't leave a gap.
    if (!append || index != getColorCount())
        return setValueAt(index, color);
    values_.push_back(color);
    setChanged(true);
}

void CategoricalColorFrame::setUserColor(int index, double color)
{
    user_[index] = color;
    setChanged(true);
}

void CategoricalColorFrame::clearUserColors()
{
    user_.clear();
    setChanged(true);
}

void CategoricalColorFrame::describe(Fields& f)
{
    CategoricalFrame::describe(f);
    detail::describeCategories(f, "colors", "color", values_);
    describeColors(f, "cssColors", css_);
    describeColors(f, "userColors", user_);
}

void CategoricalColorFrame::describeColors(Fields& f, const char* name, Colors& colors)
{
    f.within(name, [&] {
        Xml list = f.xml();
        if (f.isWriting()) {
            for (const auto& [index, color] : colors) {
                // An entry whose index hasCategory turns down isn't written, so it doesn't survive
                // writing and reading back.
                if (!hasCategory(index))
                    continue;
                Xml item = list.append("color");
                item.setAttribute("index", index);
                item.setAttribute("value", color);
            }
            return;
        }
        // Entries from before must not mix with those read. An item without a value is skipped, as
        // an entry for it would hide the layers below.
        colors.clear();
        for (const Xml& item : named(list, "color")) {
            if (item.hasAttribute("value"))
                colors[toInt32(readInt(item.attributeBytes("index")))] =
                    readInt(item.attributeBytes("value"));
        }
    });
}

void HSLColorFrame::clear()
{
    OneColorFrame::clear();
    // The low 24 bits of this number are 0x85B8EB.
    color_.own = -8013589;
}

void GradientColorFrame::setUserFromColor(double color)
{
    // NaN takes the choice back, and getFromColor falls to the layers below.
    from_.user = color;
    setChanged(true);
}

void GradientColorFrame::setUserToColor(double color)
{
    to_.user = color;
    setChanged(true);
}

void GradientColorFrame::clear()
{
    RGBCubeColorFrame::clear();
    from_.own = 0xFF99CC;
    to_.own = 0x008000;
}

void GradientColorFrame::describe(Fields& f)
{
    RGBCubeColorFrame::describe(f);
    f.kept().whole().attribute("fromColor", from_.own);
    f.kept().whole().attribute("toColor", to_.own);
    f.kept().filled().whole().attribute("cssFromColor", from_.css);
    f.kept().filled().whole().attribute("cssToColor", to_.css);
    f.kept().filled().whole().attribute("userFromColor", from_.user);
    f.kept().filled().whole().attribute("userToColor", to_.user);
}

}  // namespace fl
