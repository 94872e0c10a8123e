#include "fl/gui/designer/layout/LayoutFrames.h"

#include "fl/data/vs/vslayout/AbstractLayout.h"
#include "fl/data/vs/vslayout/PrintInfo.h"
#include "fl/gui/designer/layout/LayoutPane.h"

namespace fl {

namespace {

double aspectOf(int guides)
{
    switch (guides) {
        case LayoutPane::GUIDES_16_9_PORTRAIT:
            return 9.0 / 16;
        case LayoutPane::GUIDES_4_3_PORTRAIT:
            return 3.0 / 4;
        case LayoutPane::GUIDES_16_9_LANDSCAPE:
            return 16.0 / 9;
        default:
            return 4.0 / 3;
    }
}

}  // namespace

Dimension deviceFrame(int guides, const Dimension& room)
{
    if (guides == LayoutPane::GUIDES_NONE || room.width <= 0 || room.height <= 0)
        return room;
    const double aspect = aspectOf(guides), height = room.width / aspect;
    return height > room.height ? Dimension(room.height * aspect, room.height)
                                : Dimension(room.width, height);
}

std::vector<platform::Rect> pageFrames(const PrintLayout& layout, int region, double bottom)
{
    constexpr double kInch = PrintInfo::INCH_POINT;
    const Ref<PrintInfo>& page = layout.getPrintInfo();
    const std::optional<Dimension> paper = page ? page->getSizeInPoints() : std::nullopt;
    if (!paper)
        return {};
    const bool isTurned = layout.isHorizontalScreen();
    const double width =
        (isTurned ? paper->height : paper->width) - (page->getMarginLeft() + page->getMarginRight()) * kInch;
    const double height =
        (isTurned ? paper->width : paper->height) - (page->getMarginTop() + page->getMarginBottom()) * kInch;

    if (region == LayoutPane::PRINT_HEADER)
        return {{0, 0, width, (page->getMarginTop() - page->getHeaderFromEdge()) * kInch}};
    if (region == LayoutPane::PRINT_FOOTER)
        return {{0, 0, width, page->getFooterFromEdge() * kInch}};
    std::vector<platform::Rect> bodies;
    // The margins may be larger than the paper.
    for (double y = 0; height >= 1 && y + height < bottom; y += height)
        bodies.push_back({0, y, width, height});
    return bodies;
}

}  // namespace fl
