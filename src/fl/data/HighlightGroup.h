#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/SimpleMap.h"

namespace fl {

class TextHighlight;

// The first of "highlight1", "highlight2" and so on that isn't taken.
template <class F>
Text nextHighlightName(F isTaken)
{
    for (int i = 1;; ++i) {
        const Text name = u"highlight" + platform::numberText(i);
        if (!isTaken(name))
            return name;
    }
}

// Highlights by level and name, in order. Functions whose names end in 0 take a level, all others use the
// default.
class HighlightGroup : public XMLCloneable
{
    CLASS_NAME(HighlightGroup, XMLCloneable, "quorvane.fl.data.HighlightGroup")
public:
    static constexpr char16_t DEFAULT_LEVEL[] = u"{DEFAULT}";

    std::vector<Text> getLevels() const { return levels_.names(); }

    // Replaces the highlight of that name, or adds it at the end.
    void addHighlight(const Text& name, const Ref<TextHighlight>& highlight)
    {
        addHighlight0(DEFAULT_LEVEL, name, highlight);
    }
    void addHighlight0(const Text& level, const Text& name, const Ref<TextHighlight>& highlight);
    // Inserts the highlight at that position, even beside another one of that name.
    void addHighlight(const Text& name, const Ref<TextHighlight>& highlight, int position)
    {
        addHighlight0(DEFAULT_LEVEL, name, highlight, position);
    }
    void addHighlight0(const Text& level, const Text& name, const Ref<TextHighlight>& highlight,
                       int position);

    Ref<TextHighlight> getHighlight(const Text& name) const { return getHighlight0(DEFAULT_LEVEL, name); }
    Ref<TextHighlight> getHighlight0(const Text& level, const Text& name) const;
    bool containsHighlight(const Text& name) const { return containsHighlight0(DEFAULT_LEVEL, name); }
    bool containsHighlight0(const Text& level, const Text& name) const
    {
        return bool(getHighlight0(level, name));
    }
    void removeHighlight(const Text& name) { removeHighlight0(DEFAULT_LEVEL, name); }
    void removeHighlight0(const Text& level, const Text& name);
    // Changes the key alone; the highlight keeps its own name. Does nothing when the new key is taken.
    void renameHighlight(const Text& from, const Text& to) { renameHighlight0(DEFAULT_LEVEL, from, to); }
    void renameHighlight0(const Text& level, const Text& from, const Text& to);
    // Swaps a highlight with the one that stands `offset` further on.
    void moveHighlight(int index, int offset) { moveHighlight0(DEFAULT_LEVEL, index, offset); }
    void moveHighlight0(const Text& level, int index, int offset);

    std::vector<Text> names() const { return names0(DEFAULT_LEVEL); }
    std::vector<Text> names0(const Text& level) const;
    bool isEmpty() const { return isEmpty0(DEFAULT_LEVEL); }
    bool isEmpty0(const Text& level) const { return names0(level).empty(); }
    Text getNextName() const
    {
        return nextHighlightName([&](const Text& name) { return containsHighlight(name); });
    }

    // For each highlight a record with its `label` and, as `data`, a copy.
    Ref<ValueList> toView() const { return toView0(DEFAULT_LEVEL); }
    Ref<ValueList> toView0(const Text& level) const;

    bool parseXML(const Xml& element) override;
    // Writes nothing while the default level is empty.
    Xml writeXML(Xml parent) const override;

protected:
    void describe(Fields& f) override;

private:
    // For a level that isn't there the first gives none, and the second makes one.
    Ref<SimpleMap> level(const Text& name) const;
    Ref<SimpleMap> ensureLevel(const Text& name);
    bool readLevel(const Text& level, const Xml& element);

    SimpleMap levels_;
};

}  // namespace fl
