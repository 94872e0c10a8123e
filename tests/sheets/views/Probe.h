/*
 * Gives tests a view with as little behaviour of its own as possible, and a sheet that can show
 * it. ProbedSheet registers ProbeInfo and ProbeObj when it is made, after which elements of the
 * kind "Probe" can be opened. A test then steers the ProbeObj through its public fields and reads
 * from them what the program asked of it. The free functions at the end build elements for such
 * sheets.
 */
#pragma once

#include "fl/Class2.h"
#include "fl/data/vs/DataVSAssemblyInfo.h"
#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/base/VSCompositeObj.h"
#include "fl/util/Fields.h"
#include "tests/sheets/support/ScriptedSheet.h"

namespace fl {

using namespace Qt::StringLiterals;
using namespace mobile::script;
using mobile::ScriptedSheet;
using platform::Point;
using platform::Rect;

// An action that counts how often it ran.
class CountedAction : public AnalyzerAction
{
    CLASS_NAME(CountedAction, AnalyzerAction, "quorvane.test.CountedAction")

public:
    explicit CountedAction(const Text& label = {}, const Text& icon = u"filter") : AnalyzerAction(label)
    {
        setIconResource(u":/icons/" + icon + u".svg");
    }

    bool isEnabled() const override { return enabled; }
    // Counts each run, whatever enabled says; holding back a disabled action is up to the caller.
    void actionPerformed(Event*) override { ++runs; }

    bool enabled = true;
    int runs = 0;
};

class ProbeInfo : public DataVSAssemblyInfo, public TitledVSAssemblyInfo
{
    CLASS_NAME(ProbeInfo, DataVSAssemblyInfo, "quorvane.test.ProbeInfo",
               "quorvane.uql.viewsheet.internal.ProbeVSAssemblyInfo")

public:
    Text getViewName() const override { return u"Probe"; }

protected:
    void describe(Fields& f) override
    {
        // The title is a second base that the first knows nothing of, so its fields are added
        // separately.
        DataVSAssemblyInfo::describe(f);
        describeTitle(f);
    }
};

// A titled view that is nothing but its base, and what a test gives it.
class ProbeObj : public VSCompositeObj, public virtual VSAnnotatable
{
    CLASS_NAME(ProbeObj, VSCompositeObj, "quorvane.fl.gui.vs.object.ProbeObj")

public:
    using VSCompositeObj::isMaskVisible;

    void changeMultiSelect() override { isMulti = !isMulti; }
    // While anchor is empty there is no place for a note on data, which hides such a note.
    std::optional<Anchor> getAnnotationAnchor(int, int, const Text&) const override { return anchor; }
    Ref<AnalyzerAction> createPropertyAction() override { return make<CountedAction>(u"Properties"); }

    Actions actions;
    bool offersMulti = false;
    bool isMulti = false;
    bool selectsRanges = false;
    std::vector<Rect> ranges;
    std::optional<Anchor> anchor;
    int processed = 0;

protected:
    // The base has done its work by the time the count goes up.
    void processInfoChanged() override { VSCompositeObj::processInfoChanged(), ++processed; }
    Actions getActions() override
    {
        // A copy, so that the multi-select action is made anew from isMulti at each call and never
        // piles up in the field.
        Actions all = actions;
        if (offersMulti)
            all.push_back(createMultiSelectAction(isMulti));
        return all;
    }
    bool isRangeSelection() const override { return selectsRanges; }
    void selectRange(const Rect& range) override { ranges.push_back(range); }
};

// A scripted sheet that also knows the kind "Probe".
class ProbedSheet : public ScriptedSheet
{
public:
    explicit ProbedSheet(double width = 1024, double height = 768, int density = 160)
        : ScriptedSheet(width, height, density)
    {
        Class2::addClass<ProbeInfo>();
        VSModule::addViews<ProbeObj>();
    }

    ProbeObj& probe(const QString& name) const { return view<ProbeObj>(name); }
    // Drags from a point of an object, in its own coordinates, by this way, and lets go.
    void drag(const platform::DisplayObject& object, Point from, Point by)
    {
        // Taken before the drag, as the object may move with the finger.
        const Point start = object.localToStage(from);
        harness.drag(start, start + by);
        harness.release();
        step(400);
    }
};

inline Element flagged(Element info, const Word& flag, bool value)
{
    // The caller's element stays as it was, because info is a copy. So a test can send a changed
    // version and go on with the first.
    return info.add(element(flag, {{"value", value}}));
}

inline Element holding(Element container, const QStringList& children)
{
    return container.addList("assemblies", "assembly", children);
}

inline Element text(const Word& name, const Rect& pixels, const Word& words = "Sales")
{
    return infoAt("Text", name, pixels).addTexts({{"text", words}});
}

}  // namespace fl
