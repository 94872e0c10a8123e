/*
 * Builds the sheets that show desktop components: one of line styles, and one of alerts, windows,
 * menus, tips and boxes. The line samples are painted straight onto the surface of an empty
 * component, while the second sheet lays real components out in a page without opening them. Icons
 * and colours of the second sheet come from the styles of its page, so the page has to be made
 * first. windowSheets gives out both functions by name.
 */
#include "fl/ZandleConstants.h"
#include "fl/widget/base/Box2.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/menu/VSMenu.h"
#include "fl/widget/tip/ToolTip2.h"
#include "fl/widget/tools/GUITool.h"
#include "fl/widget/window/Alert2.h"
#include "fl/widget/window/GlassPane.h"
#include "fl/widget/window/TitleWindow2.h"
#include "platform/control/Label.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"
#include "tests/gallery/Gallery.h"

namespace gallery {

namespace {

using Constants = fl::ZandleConstants;

constexpr double kLineColour = 0x25313C;

// Runs draw once, right away, on the surface of a new component. Nothing keeps draw afterwards,
// and the size is given to the component only, so each drawing repeats its own measures.
template <class Draw>
Ref<Component> drawn(double width, double height, Draw draw)
{
    const Ref<Component> sample = make<Component>();
    sample->setExplicitSize(width, height);
    draw(sample->surface());
    return sample;
}

Ref<Page> lines()
{
    // The samples below have plain sizes without densityScale(), unlike those in windows(), and
    // this page is the one that asks for Zoom::byPage.
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    const std::pair<Text, int> styles[] = {
        {u"Thin", Constants::THIN_LINE},
        {u"Medium", Constants::MEDIUM_LINE},
        {u"Thick", Constants::THICK_LINE},
        {u"Dots", Constants::DOT_LINE},
        {u"Strong dots", Constants::STRONG_DOT_LINE},
        {u"Dashes", Constants::DASH_LINE},
        {u"Medium dashes", Constants::MEDIUM_DASH},
        {u"Large dashes", Constants::LARGE_DASH},
        {u"Double", Constants::DOUBLE_LINE},
        {u"Raised", Constants::RAISED_3D},
    };
    for (const auto& [name, line] : styles) {
        // A plain int for the lambdas below, since not every compiler lets a lambda capture a
        // structured binding.
        const int style = line;
        page->addRow(name, {drawn(100, 40,
                                  [=](Surface& surface) {
                                      // The same style on all four sides.
                                      const fl::Insets all(style, style, style, style);
                                      // Insets serves here as a holder for four colours, one for
                                      // each side, and not for distances.
                                      const fl::Insets colours(kLineColour, kLineColour, kLineColour,
                                                               kLineColour);
                                      fl::GUITool::drawBorders(surface, 0, 0, 100, 40, all, colours);
                                  }),
                            drawn(100, 40,
                                  [=](Surface& surface) {
                                      // A level line and a slanting one, because dots and dashes
                                      // can look different once they leave the horizontal. The
                                      // second falls by 24 over a width of 100.
                                      fl::GUITool::drawLine(surface, 0, 4, 100, 4, style, kLineColour);
                                      fl::GUITool::drawLine(surface, 0, 12, 100, 36, style, kLineColour);
                                  }),
                            drawn(100, 40,
                                  [=](Surface& surface) {
                                      fl::GUITool::drawRect(surface, 0, 0, 100, 40, 20, style, kLineColour);
                                  }),
                            drawn(100, 40, [=](Surface& surface) {
                                fl::GUITool::drawOval(surface, 0, 0, 100, 40, style, kLineColour);
                            })});
    }
    return page;
}

Ref<Page> windows()
{
    using fl::Answer;
    const Ref<Page> page = make<Page>();
    const auto icon = [&](Name name) { return page->style(name); };
    const auto alert = [](const fl::AlertMessage& message) { return make<fl::Alert2>(message); };
    // The underscore is there because long is a keyword. The text serves the long alert, a
    // TrapAlert and a tip.
    const Text long_ =
        u"The server has been asked for more rows than it may send. Some of them are missing, and so are "
        u"the sums below them. Ask for fewer rows, or for a longer time.";
    // Flags are joined with a bitwise or, one bit for each answer. Fields that are not named, such
    // as the flags of the first alert, keep the defaults of AlertMessage.
    page->addRow(u"Alerts",
                 {alert({.text = u"The name is taken.", .title = u"Error", .icon = icon(u"errorIcon")}),
                  alert({.text = u"Save the changes?",
                         .title = u"Confirm",
                         .flags = Answer::YES | Answer::NO | Answer::CANCEL,
                         .icon = icon(u"confirmIcon")}),
                  alert({.text = u"Loading",
                         .title = u"Confirm",
                         .flags = Answer::CANCEL | Answer::BACKGROUND,
                         .icon = icon(u"infoIcon"),
                         .defaultButton = Answer::CANCEL,
                         .progress = true})});
    // The long text is given twice with an empty line between, so the alert has to lay out two
    // paragraphs.
    page->addRow(u"Long text", {alert({.text = long_ + u"\n\n" + long_, .title = u"Info"}),
                                make<fl::TrapAlert>(true), make<fl::TrapAlert>(false, long_)});

    const Ref<fl::TitleWindow2> window = make<fl::TitleWindow2>();
    window->setTitle(u"Formula");
    window->setShowsCloseButton(true);
    window->setShowHelpButton(true);
    const Ref<fl::Button2> button = make<fl::Button2>();
    button->setLabel(u"Insert");
    button->setMnemonic(u"i");
    window->addElement(make<Label>(u"What it is made of"));
    window->addElement(button);

    const Ref<fl::VSMenu> menu = make<fl::VSMenu>();
    // Three kinds of entry: one that can be used, one that cannot, and one with a separator. The
    // first two pass their shortcut through layoutMenu, which makes one label of both texts.
    menu->customItems = {{.label = fl::GUITool::layoutMenu(u"Copy", u"Ctrl+C")},
                         {.label = fl::GUITool::layoutMenu(u"Paste", u"Ctrl+V"), .isExecutable = false},
                         {.label = u"Properties...", .hasSeparator = true}};
    const Ref<fl::VSIconMenu> iconMenu = make<fl::VSIconMenu>();
    iconMenu->customItems = {{.label = u"Default", .iconRes = icon(u"tableIcon")},
                             {.label = u"Preview", .iconRes = icon(u"searchIcon")}};
    page->addRow(u"Window and menus", {window, menu, iconMenu});

    // Every tip on the page gets the same two settings, so that it stays in its place in the row
    // like any other component. The four uses differ in their texts: a short description, a long
    // one, one with a name and one with help.
    const auto tip = [](const fl::ToolTip2::Texts& texts) {
        const Ref<fl::ToolTip2> tip = make<fl::ToolTip2>(texts);
        tip->setNeedMove(false);
        tip->setTakesRoom(true);
        return tip;
    };
    page->addRow(u"Tips", {tip({.description = u"Opens the list"}), tip({.description = long_}),
                           tip({.description = u"The sum of all sales", .name = u"Sales"}),
                           tip({.description = u"Drag a column here", .help = u"Hold Ctrl to copy it"})});

    const Ref<fl::VBox2> box = make<fl::VBox2>();
    box->setStyle(u"borderVisible", true);
    box->setStyle(u"borderColor", page->style(u"lineColor"));
    // The fixed height is meant to be less than the four labels need, so that the box has
    // something to scroll.
    box->setExplicitSize(160 * densityScale(), 64 * densityScale());
    for (const Text& line :
         {Text(u"More lines"), Text(u"than a box"), Text(u"has room for"), Text(u"scroll")})
        box->addElement(make<Label>(line));
    const Ref<fl::HGroup2> ground = make<fl::HGroup2>();
    ground->setStyle(u"backgroundColor", page->style(u"themeBackground"));
    ground->setStyle(u"paddingLeft", 8 * densityScale());
    ground->addElement(make<Label>(u"On a ground"));
    const Ref<fl::Group2> covered = make<fl::Group2>();
    covered->addElement(make<Button>(u"Busy"));
    const Ref<fl::GlassPane> pane = make<fl::GlassPane>();
    pane->setPercentWidth(100);
    pane->setPercentHeight(100);
    // Added after the button, so that it lies above it, and at 100 percent both ways it covers the
    // whole group.
    covered->addElement(pane);
    page->addRow(u"Boxes and a cover", {box, ground, covered});
    return page;
}

}  // namespace

std::vector<Sheet> windowSheets()
{
    // Functions and not pages, so a sheet is built anew each time it is asked for.
    return {{u"Lines", lines}, {u"Windows", windows}};
}

}  // namespace gallery
