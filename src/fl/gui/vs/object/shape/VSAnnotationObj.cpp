/*
 * Keeps an annotation at what it marks. It consists of three views, the annotation, its line and
 * its rectangle, which find each other by the names in the note. The end of the line is the point
 * that matters: the corner is the marked point minus that end. When an info arrives, stayAttached
 * corrects the stored place; when data moves, followData moves all three views and reports later.
 * While annotations are hidden, an icon with the joined texts can take their place.
 */
#include "fl/gui/vs/object/shape/VSAnnotationObj.h"

#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/gui/resize/LineResizeBox.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/shape/ObjUtil.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Annotations.h"
#include "fl/util/EventQueue.h"
#include "fl/widget/image/Image2.h"
#include "platform/control/DragManager.h"
#include "platform/text/Markup.h"

#include <numbers>

namespace fl {

using platform::toInt32;
using Note = AnnotationVSAssemblyInfo;

namespace {

constexpr platform::Size kIconSize{14, 12};
// The margin that makes the icon easier to hit with a finger.
constexpr double kIconMargin = 8;
constexpr double kReportDelay = 300;
// Counts the text that shows, not the markup.
constexpr qsizetype kMostCharacters = 200;

Position endOf(const VSObject& line)
{
    const auto* info = line.infoAs<LineVSAssemblyInfo>();
    return (info ? info->getEndPos() : std::nullopt).value_or(Position());
}

// Whether the line of an annotation is drawn, which is optional.
bool isDrawn(const VSObject& line)
{
    return line.getAssemblyInfo()->getVisibleValue() == u"show";
}

bool differ(const Position& a, const Position& b)
{
    // Places within the same pixel count as equal, just as they are reported: 10.2 and 10.9 are
    // the same, 10.9 and 11 are not.
    return std::floor(a.x) != std::floor(b.x) || std::floor(a.y) != std::floor(b.y);
}

void put(VSObject& view, const Position& place, bool visible)
{
    view.setVisible(visible);
    view.move(place.x, place.y);
    view.refreshResizeBox();
}

// Selects the line together with its rectangle, and the other way round.
void selectPartner(const VSObject& view, bool part, bool withContainer)
{
    const Ref<Note> note = VSUtil::getAnnotationInfo(view.getVSContext(), view.getName());
    if (!note)
        return;
    // Selecting the partner leads back here from its own setSelected. The test for isSelected()
    // ends that, as both are selected by then.
    for (const Text& name : {note->getLine(), note->getRectangle()}) {
        if (const Ref<VSObject> partner = view.getVSContext()->getObject(name);
            partner && !partner->isSelected())
            partner->setSelected(true, part, withContainer);
    }
}

}  // namespace

Text shortenNotes(const Text& markup)
{
    const QString paragraphEnd = QStringLiteral("</TEXTFORMAT>");
    qsizetype room = kMostCharacters;
    for (const QString& line : platform::readMarkup(markup).text.string().split(u'\r')) {
        // With paragraphs of 150 and 100 characters, the first leaves room for 50, and the second
        // is cut after 50 of its own.
        if (line.size() <= room) {
            room -= line.size();
            continue;
        }
        const qsizetype at = markup.string().indexOf(line);
        // Tags or entities inside a paragraph keep its plain text from being found in the markup.
        // Then the text isn't shortened at all.
        if (at < 0)
            break;
        // What follows the cut paragraph up to its end tag is kept, so that inner tags are closed
        // again. Later paragraphs are left out.
        const qsizetype end = markup.string().indexOf(paragraphEnd, at);
        const qsizetype after = at + line.size();
        return Text(markup.string().first(at + room) + QStringLiteral("...") +
                    (end < after ? QString() : markup.string().sliced(after, end - after) + paragraphEnd));
    }
    return markup;
}

// ---- The annotation itself.

VSAnnotationObj::VSAnnotationObj()
{
    setCanFocus(false);
}

Note* VSAnnotationObj::note() const
{
    // Null outside a pane, so a note also proves that getVSContext() can be used.
    return getVSContext() ? infoAs<Note>() : nullptr;
}

VSObject* VSAnnotationObj::owner() const
{
    return VSUtil::getParentComponent(getVSContext(), getName()).get();
}

Position VSAnnotationObj::getPixelPosition() const
{
    const VSObject* marked = nullptr;
    // A note of type VIEWSHEET is where its rectangle is. While annotations are hidden, others
    // with an icon are where their object is. In all other cases, and if the marked view is itself
    // a VSAnnotation, the place is its own.
    if (note() && isInContext()) {
        if (note()->getType() == Note::VIEWSHEET)
            marked = getVSContext()->getObject(note()->getRectangle()).get();
        else if (!VSUtil::isAnnotationVisible(getVSContext()) && hasIcon())
            marked = owner();
    }
    return marked && !as<const VSAnnotation>(marked) ? marked->getPixelPosition()
                                                     : VSFloatableObj::getPixelPosition();
}

void VSAnnotationObj::processInfoChanged()
{
    VSFloatableObj::processInfoChanged();
    if (!note())
        return;
    stayAttached();
    // The tip takes its text from the rectangle, so there is no icon without one.
    if (isPermitted(VIEW) && getVSContext()->getObject(note()->getRectangle()))
        resetImage(true);
}

// ---- Its icon. The notes on the cells of a table show as their tips instead.

bool VSAnnotationObj::hasIcon() const
{
    return note() && (note()->getType() != Note::DATA || as<VSChart>(owner()));
}

void VSAnnotationObj::resetImage(bool shows)
{
    shows = shows && isVisible() && !VSUtil::isAnnotationVisible(getVSContext()) && hasIcon();
    if (shows && !icon_) {
        icon_ = make<Image2>();
        icon_->setSource(style(u"annotationIcon"));
        const double scale = markScaleOf(*this), margin = kIconMargin * scale;
        icon_->setExplicitSize(kIconSize.width * scale, kIconSize.height * scale);
        icon_->setHitMargin(margin, margin, margin, margin);
        icon_->listen(on::tap, Handler(this, u"show",
                                       [this] { fireAssetEvent(make<SaveAnnotationStatusEvent>(true)); }));
        // These keep the icon while the pointer is on it and hide it on leaving. With type
        // VIEWSHEET there are no such listeners, so leaving doesn't hide it.
        if (note()->getType() != Note::VIEWSHEET) {
            icon_->listen(on::enter, Handler(this, u"enter", [this] { resetImage(true); }));
            icon_->listen(on::leave, Handler(this, u"leave", [this] { resetImage(false); }));
        }
        addChild(icon_);
    }
    if (icon_)
        icon_->setVisible(shows);
    if (shows)
        icon_->setToolTip(iconTip());
}

// The text of all annotations on the object, since they share one icon.
Text VSAnnotationObj::iconTip() const
{
    const VSObject* object = owner();
    const bool isChart = as<const VSChart>(object);
    // On a chart, the icon also speaks for the notes on data points; elsewhere those show at their
    // cells. Without an owner, only the own note is left.
    const List<Ref<Note>> notes =
        object ? VSUtil::getAllAnnotations(getVSContext(), object->getAssemblyInfo().get(),
                                           isChart ? -1 : Note::ASSEMBLY)
               : listOf<Ref<Note>>({note()});
    const Text joined = ObjUtil::joinContents(*getVSContext(), notes->items());
    return isChart ? shortenNotes(joined) : joined;
}

// ---- Its place.

void VSAnnotationObj::stayAttached()
{
    const VSObject* object = note()->getType() == Note::VIEWSHEET || !isVisible() ? nullptr : owner();
    if (!object)
        return;
    // The annotation is hidden along with an object that is maximized, hidden, disabled or
    // floating. Only the visibility is reported, without a place.
    if (object->isMaxMode() || !object->isObjectVisible() || !object->isEnabled() || object->isFloating()) {
        note()->setVisible(false);
        return ObjUtil::annotationChanged(*getVSContext(), getName(), false);
    }
    const Ref<VSObject> line = getVSContext()->getObject(note()->getLine());
    if (!line || !VSUtil::isAnnotationVisible(getVSContext()))
        return;
    // Charts are left out here, as followData places the notes on their data. Forms are left out
    // too, and so is a note whose row and column are both -1.
    const auto* table = as<const VSChart>(object) ? nullptr : as<const VSAnnotatable>(object);
    const auto* form = object->infoAs<TableVSAssemblyInfo>();
    if (note()->getType() == Note::ASSEMBLY)
        attachToObject(*object);
    else if (table && !(form && form->isForm()) && (note()->getRow() != -1 || note()->getCol() != -1))
        attachToCell(*table, *line);
}

void VSAnnotationObj::attachToCell(const VSAnnotatable& table, const VSObject& line)
{
    const auto anchor = table.getAnnotationAnchor(toInt32(note()->getRow()), toInt32(note()->getCol()), {});
    // Must be compared before setVisible below. A report goes out only if the visibility or the
    // place has changed.
    bool changes = note()->isVisible() != bool(anchor);
    if (anchor) {
        // An anchor at 120, 80 and a line ending at 30, 20 from its corner give the corner 90, 60.
        const Position corner(anchor->point.x - endOf(line).x, anchor->point.y - endOf(line).y);
        if (differ(corner, line.getPixelPosition())) {
            setPlace(corner);
            changes = true;
        }
    }
    note()->setVisible(bool(anchor));
    if (changes)
        report(bool(anchor));
}

void VSAnnotationObj::attachToObject(const VSObject& object)
{
    const std::optional<Position>& offset = note()->getRelativeOffset();
    if (!offset)
        return;
    const Position place = object.getPixelPosition();
    // Never left of or above the sheet: an object at 10, 40 with the offset -30, -20 gives 0, 20.
    const Position corner(std::max(place.x + offset->x, 0.0), std::max(place.y + offset->y, 0.0));
    if (!differ(corner, getPixelPosition()))
        return;
    setPlace(corner);
    report(note()->isVisible());
}

void VSAnnotationObj::setPlace(const Position& corner)
{
    const EVPane& pane = *getVSContext();
    // Its cell is one of the embedded sheet, so only the offset from it changes.
    if (isEmbedded()) {
        // A move from 100, 100 to 110, 95 turns the offset 5, 5 into 15, 0.
        const Position from = getPixelPosition();
        const Position offset = note()->getPixelOffset().value_or(Position());
        note()->setPixelOffset(Position(offset.x + corner.x - from.x, offset.y + corner.y - from.y));
    } else if (const std::optional<Position> cell = pane.locateCell(corner.x, corner.y, 0, 0)) {
        // The place is stored as a cell and the rest within it: a corner at 90 in a column that
        // starts at 70 leaves the offset 20. Without a cell there, nothing changes.
        setGridPosition(*cell);
        note()->setPixelOffset(
            Position(corner.x - pane.getCellX(toInt32(cell->x)), corner.y - pane.getCellY(toInt32(cell->y))));
    }
}

void VSAnnotationObj::resetResizeInfo()
{
    setResizeInfo(bounds());
}

void VSAnnotationObj::report(bool visible)
{
    // A delayed report may run after the info has gone.
    if (note())
        ObjUtil::annotationChanged(*getVSContext(), getName(), visible, getGridPosition(),
                                   note()->getPixelOffset());
}

// Moves the annotation along with its data point. The infos of its line and rectangle keep the old place
// until the server sends new ones.
void VSAnnotationObj::followData(const VSAnnotatable& owner)
{
    const Ref<VSObject> line = note() ? getVSContext()->getObject(note()->getLine()) : nullptr;
    const Ref<VSObject> rectangle = note() ? getVSContext()->getObject(note()->getRectangle()) : nullptr;
    if (!line || !rectangle)
        return;
    const auto reportLater = [&](bool visible) {
        EventQueue::getEventQueue().addEvent(u"report", {this, [this, visible] { report(visible); }},
                                             kReportDelay);
    };
    const bool isOnChart = as<const VSChart>(&owner);
    // A note that isn't available on its chart is only reported as hidden; its views don't move.
    if (isOnChart && !note()->isAvailable())
        return reportLater(false);

    const Text measure = note()->getValue() ? note()->getValue()->getMeasureName() : Text();
    const auto anchor =
        owner.getAnnotationAnchor(toInt32(note()->getRow()), toInt32(note()->getCol()), measure);
    // Without an anchor, the notes of a table are hidden until a later call finds one. Those of a
    // chart stay as they are. Neither is reported.
    if (!anchor && !isOnChart) {
        for (VSObject* part : {static_cast<VSObject*>(this), line.get(), rectangle.get()})
            part->setVisible(false);
    }
    if (!anchor)
        return;

    const Position corner(anchor->point.x - endOf(*line).x, anchor->point.y - endOf(*line).y);
    // Both places are read before anything moves, as the rectangle keeps its distance from the
    // line. If the line goes from 100, 100 to 90, 60, a rectangle at 130, 50 goes to 120, 10.
    const Position from = line->getPixelPosition(), box = rectangle->getPixelPosition();
    put(*line, corner, anchor->isInSight && isDrawn(*line));
    put(*rectangle, {box.x + corner.x - from.x, box.y + corner.y - from.y}, anchor->isInSight);
    put(*this, corner, anchor->isInSight);
    note()->setVisible(anchor->isInSight);
    resetResizeInfo();
    reportLater(anchor->isInSight);
}

// ---- Its line.

bool VSAnnotationLineObj::setSelected(bool selected, bool part, bool withContainer)
{
    const bool changes = VSLineObj::setSelected(selected, part, withContainer);
    // Only selecting is passed on to the rectangle here, not clearing.
    if (changes && selected)
        selectPartner(*this, part, withContainer);
    return changes;
}

void VSAnnotationLineObj::processInfoChanged()
{
    VSLineObj::processInfoChanged();
    setVisible(VSUtil::isAnnotationVisible(getVSContext()) && isObjectVisible() && isDrawn(*this));
}

Ref<LineResizeBox> VSAnnotationLineObj::createLineResizeBox()
{
    return make<AnnoLineResizeBox>(this);
}

// ---- Its rectangle.

VSAnnotationRectangleObj::VSAnnotationRectangleObj() : content_(make<VSCell>())
{
    const auto format = make<VSCompositeFormat>();
    // Lets long text break at the width that paintShape sets.
    format->getUserDefinedFormat()->setWrapping(true);
    content_->setFormat(format);
}

void VSAnnotationRectangleObj::createChildren()
{
    VSRectangleObj::createChildren();
    addChild(content_);
    listen(on::move, Handler(this, &VSAnnotationRectangleObj::moved));
}

bool VSAnnotationRectangleObj::setSelected(bool selected, bool part, bool withContainer)
{
    const bool changes = VSRectangleObj::setSelected(selected, part, withContainer);
    if (changes && selected)
        selectPartner(*this, part, withContainer);
    return changes;
}

void VSAnnotationRectangleObj::processInfoChanged()
{
    VSRectangleObj::processInfoChanged();
    const auto* info = infoAs<AnnotationRectangleVSAssemblyInfo>();
    if (!info)
        return;
    setVisible(VSUtil::isAnnotationVisible(getVSContext()) && isObjectVisible());
    if (isVisible())
        stayOnSheet();
    content_->setText(info->getContent(), true);
    requestLayout();
}

void VSAnnotationRectangleObj::stayOnSheet()
{
    const platform::Rect box = getPixelBounds();
    // Moves a box that sticks out at the left or top: -12, 30 becomes 0, 30, with the same size.
    // If setResizeInfo returns false, no event is sent.
    if (!(box.x < 0 || box.y < 0) ||
        !setResizeInfo({std::max(box.x, 0.0), std::max(box.y, 0.0), box.width, box.height}))
        return;
    const Ref<AssetEvent> event = make<EditPropertyOverEvent>(getAssemblyInfo());
    event->putFlag(u"move_resize", true);
    getVSContext()->fireAssetEvent(event);
}

// Places the text so that it doesn't touch the rounded corners.
void VSAnnotationRectangleObj::paintShape(const platform::Rect& box)
{
    VSRectangleObj::paintShape(box);
    // The corner is a quarter of a circle with the diameter getRoundCorner(). Its arc crosses the
    // diagonal at about 0.146 of that diameter from each side, so a corner of 20 moves the text in
    // by about 2.9. The min below caps corners that are larger than the box.
    const double share = (1 - 1 / std::numbers::sqrt2) / 2;
    const double across = std::min(getRoundCorner(), box.width) * share;
    const double down = std::min(getRoundCorner(), box.height) * share;
    content_->move(box.x + across, box.y + down);
    // The text is markup with its own font sizes, so it is scaled as a whole.
    const double scale = markScaleOf(*this);
    content_->setScale(scale);
    // Divided by the scale, so that the scaled text fills the box again: 94 at scale 2 is laid out
    // 47 wide.
    content_->setExplicitSize((box.width - 2 * across) / scale, (box.height - 2 * down) / scale);
    content_->setActualSize(content_->explicitWidth(), content_->explicitHeight());
}

void VSAnnotationRectangleObj::moved(Event& event)
{
    // The event goes no further, unless the view is disabled or something is being dragged.
    if (isEnabled() && !platform::DragManager::isDragging())
        event.stop();
}

}  // namespace fl
