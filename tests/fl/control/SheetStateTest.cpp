/*
 * Checks three small objects that travel between client and server or follow what the server
 * reports: the answers to a variable, the date ranges on offer and the position among the undo
 * points. The first two are compared through their XML, with attention to what is missing or
 * unknown. The third is set by hand and asked which way it can go.
 */
#include "fl/Class2.h"
#include "fl/control/ws/DateRangeProvider.h"
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/control/ws/VariableValue.h"
#include "fl/data/AttributeRef.h"

#include <gtest/gtest.h>

using namespace fl;

TEST(VariableValueTest, KeepsAnswersAndTheirPlaces)
{
    // The empty and the missing text are both written as an empty element. They come back as empty
    // entries, so the list still has three places.
    const auto answer = make<VariableValue>(u"region", u"string", listOf<Text>({u"a", u"", {}}));
    EXPECT_EQ(
        answer->writeXML(Xml("p")).write().toStdString(),
        R"(<variableValue class="quorvane.report.composition.event.CollectVariablesOverEvent$VariableValue" )"
        R"(name="region" type="string"><values><value>a</value><value/><value/></values></variableValue>)");
    const auto copy = cloneOf(answer);
    EXPECT_EQ(copy->values->items(), (std::vector<Text>{u"a", {}, {}}));
    // No list and an empty list are different answers, and cloning keeps them apart.
    EXPECT_FALSE(cloneOf(make<VariableValue>())->values);
    EXPECT_TRUE(cloneOf(make<VariableValue>(u"n", u"t", make<ListObject<Text>>()))->values);
}

TEST(DateRangeProviderTest, LeavesOutWhatNobodyRegistered)
{
    // Only AttributeRef is registered. The element x names an unknown class and is dropped without
    // spoiling the one after it.
    Class2::addClass<AttributeRef>();
    const auto provider = make<DateRangeProvider>();
    provider->parseXML(
        Xml::parse(QByteArray(R"(<dateRangeProvider><range><x class="no.such.Class"/>)"
                              R"(<dataRef class="quorvane.uql.erm.AttributeRef" attribute="a"/>)"
                              R"(</range></dateRangeProvider>)")));
    EXPECT_EQ(
        provider->writeXML(Xml("p")).write().toStdString(),
        R"(<dateRangeProvider class="quorvane.report.composition.DateRangeProvider"><range>)"
        R"(<dataRef class="quorvane.uql.erm.AttributeRef" attribute="a" refType="0"/></range><builtin/>)"
        R"(</dateRangeProvider>)");
}

TEST(RedoUndoManagerTest, KnowsWhetherThereIsAPointOnEachSide)
{
    struct Case
    {
        int count, current;
        bool undoable, redoable;
    };
    // Positions count from 0. Undoing needs a point before the current one, redoing one after it:
    // with 3 points, 0 can only redo and 2 only undo. Without points the position is -1 and
    // neither works.
    const Case cases[] = {
        {0, -1, false, false}, {3, 0, false, true}, {3, 1, true, true}, {3, 2, true, false}};
    for (const Case& c : cases) {
        const auto points = make<RedoUndoManager>();
        points->setUndoCount(c.count);
        points->setCurrent(c.current);
        EXPECT_EQ(points->isUndoable(), c.undoable) << c.current;
        EXPECT_EQ(points->isRedoable(), c.redoable) << c.current;
    }
}
