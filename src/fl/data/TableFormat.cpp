/*
 * Reads, writes, resets and compares the look of one part of a report table. One list of fields in
 * describe() serves both directions: parseXML() runs it over a given element, and clear() runs it
 * over an empty one to get the defaults. A new field therefore belongs in describe(), or it is
 * neither kept nor reset, and in equals() if it should count there.
 */
#include "fl/data/TableFormat.h"

#include "fl/util/Fields.h"

namespace fl {

using platform::sameNumber;

namespace {

constexpr char kElement[] = "tableFormat";

// NaN is unequal even to itself, so the unset case needs its own test: with a usual value of 0,
// both NaN and 0 pass and 5 doesn't.
bool isUnsetOr(double number, double usual)
{
    return std::isnan(number) || number == usual;
}

}  // namespace

void TableFormat::describe(Fields& f)
{
    f.required("tableFormat node is invalid: ").plainElement(kElement);
    f.attribute("font", font);
    f.filled().attribute("foreground", foreground);
    f.filled().attribute("background", background);
    f.filled().attribute("alignment", alignment);
    f.attribute("format", format);
    f.attribute("format_spec", format_spec);
    f.unlessFalse().attribute("linewrap", linewrap, true);
    f.attribute("suppressIfZero", suppressIfZero);
    f.attribute("suppressIfDuplicate", suppressIfDuplicate);
    f.attribute("pageBefore", pageBefore);
    f.attribute("pageAfter", pageAfter);

    // The top border alone decides on reading: an element with only "leftBorder" gives no borders.
    // The insets must exist before the block below can fill them, and borders from an earlier read
    // must go.
    if (f.isReading())
        borders = f.xml().hasAttribute("topBorder") ? std::optional(Insets()) : std::nullopt;
    if (borders) {
        f.attribute("topBorder", borders->top);
        f.attribute("leftBorder", borders->left);
        f.attribute("bottomBorder", borders->bottom);
        f.attribute("rightBorder", borders->right);
    }
    f.filled().attribute("topBorderColor", topBorderColor);
    f.filled().attribute("leftBorderColor", leftBorderColor);
    f.filled().attribute("bottomBorderColor", bottomBorderColor);
    f.filled().attribute("rightBorderColor", rightBorderColor);
    f.object("presenter", presenter);
}

bool TableFormat::parseXML(const Xml& element)
{
    if (XMLCloneable::parseXML(element))
        return true;
    // A failed read may have set some fields already, so the format goes back to its defaults.
    clear();
    return false;
}

// Calls the base class by name, since this class's own parseXML() calls clear() when it fails and
// the two could go round in circles.
void TableFormat::clear()
{
    // Reading sets every field, a missing one to its default.
    XMLCloneable::parseXML(Xml(kElement));
}

bool TableFormat::isNull() const
{
    // equals() passes over borders and presenter, so they are tested here.
    return equals(make<TableFormat>()) && !borders && !presenter;
}

bool TableFormat::isDefault() const
{
    return !font && isUnsetOr(foreground, 0) && isUnsetOr(background, 0xFFFFFF) && std::isnan(alignment) &&
           !format && format_spec.isNoneOrEmpty() && linewrap && !suppressIfZero && !suppressIfDuplicate;
}

bool TableFormat::equals(const Value& other) const
{
    // Plain == would make two unset colours differ, because NaN never equals NaN; hence
    // sameNumber() for the numbers.
    const auto f = other.object<TableFormat>();
    return f && sameNumber(foreground, f->foreground) && sameNumber(background, f->background) &&
           sameNumber(topBorderColor, f->topBorderColor) && sameNumber(leftBorderColor, f->leftBorderColor) &&
           sameNumber(bottomBorderColor, f->bottomBorderColor) &&
           sameNumber(rightBorderColor, f->rightBorderColor) && sameNumber(alignment, f->alignment) &&
           format == f->format && format_spec == f->format_spec && linewrap == f->linewrap &&
           suppressIfZero == f->suppressIfZero && suppressIfDuplicate == f->suppressIfDuplicate &&
           pageBefore == f->pageBefore && pageAfter == f->pageAfter && font == f->font;
}

}  // namespace fl
