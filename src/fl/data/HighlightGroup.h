#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/SimpleMap.h"

namespace fl {

class TextHighlight;

// "highlight1" and so on, the first that isn't taken.
template <class F>
Text nextHighlightName(F isTaken)
{
    for (int i = 1;; ++i) {
        const Text name = u"highlight" + platform::numberText(i);
        if (!isTaken(name))
            return name;
    }
}

// Highlights by level and name, in order. An operation without a level is for the default one.
class HighlightGroup : public XMLCloneable
{
    CLASS_NAME(HighlightGroup, XMLCloneable, "quorvane.fl.data.HighlightGroup")
public:
    static constexpr char16_t DEFAULT_LEVEL[] = u"{DEFAULT}";

    std::vector<Text> getLevels() const { return levels_.names(); }

    // In place of one of that name, or at the end.
    void addHighlight(const Text& name, const Ref<TextHighlight>& highlight)
    {
        addHighlight0(DEFAULT_LEVEL, name, highlight);
    }
    void addHighlight0(const Text& level, const Text& name, const Ref<TextHighlight>& highlight);
    // At that place, even beside one of that name.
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
    // The key alone; the highlight keeps its name. Nothing when the new one is taken.
    void renameHighlight(const Text& from, const Text& to) { renameHighlight0(DEFAULT_LEVEL, from, to); }
    void renameHighlight0(const Text& level, const Text& from, const Text& to);
    // Changes places with the one that stands `offset` further on.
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
    // Nothing while the default level is empty.
    Xml writeXML(Xml parent) const override;

protected:
    void describe(Fields& f) override;

private:
    // None, or a new one, for a level that isn't there.
    Ref<SimpleMap> level(const Text& name) const;
    Ref<SimpleMap> madeLevel(const Text& name);
    bool readLevel(const Text& level, const Xml& element);

    SimpleMap levels_;
};

}  // namespace fl
