/*
 * Builds the format that an object, its detail or its title starts from: the object's class picks
 * a look, and the look decides on font size, borders and background.
 */
#include "fl/data/vs/format/VSFormat.h"

namespace fl {

namespace {

enum class Look { plain, selectionList, calendar, table };

// The looks go by the server's names, so that formats know none of the objects that have them.
constexpr std::pair<std::string_view, Look> kLooks[] = {
    {"quorvane.uql.viewsheet.internal.SelectionListVSAssemblyInfo", Look::selectionList},
    {"quorvane.uql.viewsheet.internal.CalendarVSAssemblyInfo", Look::calendar},
    {"quorvane.uql.viewsheet.internal.TableVSAssemblyInfo", Look::table},
    {"quorvane.uql.viewsheet.internal.CrosstabVSAssemblyInfo", Look::table},
    {"quorvane.uql.asset.internal.ColumnInfo", Look::table},
};

// Walks from the object's own class up through its bases, so a class derived from a listed one
// gets its look too, and the nearest match wins. No object, or no match, gives plain.
Look lookOf(const Ref<Object>& info)
{
    for (const platform::ClassInfo* type = info ? &info->classInfo() : nullptr; type; type = type->base) {
        for (const auto& [name, look] : kLooks) {
            if (type->ownServerName == name)
                return look;
        }
    }
    return Look::plain;
}

Ref<VSFormat> formatWith(double fontSize, int fontStyle)
{
    const Ref<VSFormat> format = make<VSFormat>();
    format->setFontValue(ZandleFont(VSFormat::DEFAULT_FONT, fontSize, fontStyle));
    return format;
}

void addBorders(VSFormat& format)
{
    constexpr int kLine = ZandleConstants::THIN_LINE;
    format.setBordersValue(Insets(kLine, kLine, kLine, kLine));
    format.setBorderColorsValue(BorderColors{0, 0, 0, 0});
}

}  // namespace

Ref<VSFormat> VSFormat::getDefaultFormat(const Ref<Object>& info, bool title, bool detail)
{
    // A title looks the same whatever its object is: bold, with borders and a background.
    const Look look = title ? Look::plain : lookOf(info);
    const bool isSmall = detail && look == Look::selectionList;
    const Ref<VSFormat> format =
        formatWith(isSmall ? 10 : DEFAULT_FONT_SIZE, title ? ZandleFont::BOLD : ZandleFont::PLAIN);
    // Details and plain objects get a font alone; a detail of a selection list has size 10.
    if (!title && (detail || look == Look::plain))
        return format;

    addBorders(*format);
    // Tables have borders but no background value.
    if (look != Look::table)
        format->setBackgroundValue(u"16777215");
    return format;
}

}  // namespace fl
