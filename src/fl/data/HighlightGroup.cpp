/*
 * Keeps highlights two maps deep: levels_ leads from a level name to a SimpleMap, and that from a
 * highlight name to the highlight. Adding makes the level on demand through ensureLevel, while
 * lookups, removals, renames and moves find nothing to do for a level that doesn't exist. Reading
 * clears the group and rebuilds it through readLevel, which adds each highlight the same way.
 */
#include "fl/data/HighlightGroup.h"

#include "fl/data/TextHighlight.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

namespace {

// Null for any other type makes readLevel fail, and with it the reading of the whole group.
Ref<TextHighlight> newHighlight(const Xml& element)
{
    const Text type = element.attribute("type");
    if (type == TextHighlight::TEXT)
        return make<TextHighlight>();
    if (type == TextHighlight::TABLE)
        return make<ColumnHighlight>();
    trace(u"invalid HighlightAttr node type found" + Text(QString::fromUtf8(element.write())));
    return {};
}

}  // namespace

Ref<SimpleMap> HighlightGroup::level(const Text& name) const
{
    return levels_.get(name).object<SimpleMap>();
}

Ref<SimpleMap> HighlightGroup::ensureLevel(const Text& name)
{
    if (!level(name))
        levels_.put(name, make<SimpleMap>());
    return level(name);
}

void HighlightGroup::addHighlight0(const Text& level, const Text& name, const Ref<TextHighlight>& highlight)
{
    if (level)
        ensureLevel(level)->put(name, highlight);
}

void HighlightGroup::addHighlight0(const Text& level, const Text& name, const Ref<TextHighlight>& highlight,
                                   int position)
{
    if (level)
        ensureLevel(level)->put(name, highlight, position);
}

Ref<TextHighlight> HighlightGroup::getHighlight0(const Text& level, const Text& name) const
{
    // The parameter hides the method of the same name, hence this->.
    const Ref<SimpleMap> highlights = this->level(level);
    return highlights ? highlights->get(name).object<TextHighlight>() : Ref<TextHighlight>();
}

void HighlightGroup::removeHighlight0(const Text& level, const Text& name)
{
    if (const Ref<SimpleMap> highlights = this->level(level))
        highlights->remove(name);
}

void HighlightGroup::renameHighlight0(const Text& level, const Text& from, const Text& to)
{
    if (const Ref<SimpleMap> highlights = this->level(level))
        highlights->replace(from, to);
}

void HighlightGroup::moveHighlight0(const Text& level, int index, int offset)
{
    // An offset of -1 at index 2 exchanges entries 2 and 1.
    if (const Ref<SimpleMap> highlights = this->level(level))
        highlights->exchange0(index, index + offset);
}

std::vector<Text> HighlightGroup::names0(const Text& level) const
{
    const Ref<SimpleMap> highlights = this->level(level);
    return highlights ? highlights->names() : std::vector<Text>();
}

Ref<ValueList> HighlightGroup::toView0(const Text& level) const
{
    const auto view = make<ValueList>();
    for (const Text& name : names0(level))
        view->add(recordOf({{u"label", name}, {u"data", cloneOf(getHighlight0(level, name))}}));
    return view;
}

Xml HighlightGroup::writeXML(Xml parent) const
{
    // An empty group leaves no element at all, and the caller gets an empty Xml.
    return isEmpty() ? Xml() : XMLCloneable::writeXML(parent);
}

bool HighlightGroup::parseXML(const Xml& element)
{
    // Done before the check, so a failed read leaves none of the old highlights, though those read
    // before the failure stay.
    levels_.clear();
    if (element)
        return XMLCloneable::parseXML(element);
    trace(u"invalid HighlightGroup node found");
    return false;
}

void HighlightGroup::describe(Fields& f)
{
    f.plainElement("HighlightGroup");
    if (f.isWriting()) {
        Xml group = f.xml();
        for (const auto& [name, highlights] : levels_) {
            Xml element = group.append("level");
            Tool::createVNode(element, "name", name);
            // The map's key is not written. readLevel files each highlight under its own name, so
            // key and name have to agree for the key to survive a round trip.
            for (const auto& [key, highlight] : *highlights.object<SimpleMap>())
                as<XMLSerializable>(highlight.object())->writeXML(element);
        }
    } else if (f.isReading()) {
        // Older groups have no levels.
        if (!f.xml().child("level") && !readLevel(DEFAULT_LEVEL, f.xml()))
            f.fail();
        // A group without levels was read above and has nothing left for this loop.
        for (const Xml& element : named(f.xml(), "level")) {
            if (!readLevel(Tool::parseVNode(element, "name"), element))
                return f.fail();
        }
    }
}

bool HighlightGroup::readLevel(const Text& level, const Xml& element)
{
    for (const Xml& child : named(element, "HighlightAttr")) {
        const Ref<TextHighlight> highlight = newHighlight(child);
        if (!highlight || !highlight->parseXML(child))
            return false;
        addHighlight0(level, highlight->name, highlight);
    }
    return true;
}

}  // namespace fl
