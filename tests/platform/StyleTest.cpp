/*
 * Checks how styles get from a sheet to a component: parsing, the order in which rules win,
 * inheritance from the parent, and the notice of changes. The loaded sheet is shared by the
 * process, so the fixture loads the built-in one again after a test. StyledBase and Styled form a
 * small class chain for type rules, and `told` records which keys they were notified of. The
 * harness supplies the stage, whose density turns dp into pixels, and collects the traces of
 * faulty sheets.
 */
#include "platform/display/Style.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

#include <QFile>

using namespace platform;

namespace {

class StyledBase : public Component
{
    CLASS_NAME(StyledBase, Component, "quorvane.test.StyledBase")
public:
    // Styles can already be read in a constructor.
    StyledBase() : early(style(u"early")) {}

    const Value early;
    QString told;

protected:
    void styleChanged(Name key) override
    {
        Component::styleChanged(key);
        // A null key stands for a change of any style and is recorded as "all".
        told += key.text().stringOr(QStringLiteral("all")) + u' ';
    }
};

class Styled : public StyledBase
{
    CLASS_NAME(Styled, StyledBase, "quorvane.test.Styled")
};

class StyleTest : public testing::Test
{
protected:
    void load(const char* sheet) { StyleSheet::load(Text::fromUtf8(sheet)); }
    void TearDown() override { StyleSheet::load(StyleSheet::builtIn()); }

    Harness harness;
};

}  // namespace

TEST_F(StyleTest, ADenseScreenAndTheUsersScaleMakeAllLarger)
{
    const struct
    {
        double dotsPerInch, scale;
        int density;
    } cases[] = {{96, 1, 160},  {96, 1.5, 240}, {96, 2, 320},  {160, 1.25, 240},
                 {300, 1, 320}, {300, 2, 320},  {420, 2, 480}, {kNaN, 1, 160}};
    // With 0 the density follows the screen given below instead of a fixed number. Dots and scale
    // are not multiplied: 300 gives 320 at scale 1 and at scale 2.
    harness.stage().setDensity(0);
    for (const auto& [dotsPerInch, scale, density] : cases) {
        harness.stage().setScreen(dotsPerInch, scale);
        EXPECT_EQ(harness.stage().density(), density) << dotsPerInch << " at " << scale;
    }
}

TEST_F(StyleTest, SheetHoldsValuesOfAllKinds)
{
    // At 320 a dp is two pixels, so 12dp is read as 24.
    harness.stage().setDensity(320);
    load(R"(
        palette { ink: #102030; }
        /* a comment { } */
        .Cursors, "quorvane.fl.gui.vs.action.BoldAction" {
            colour: #FF8000; number: -2.5; size: 12dp; flag: true; word: bold;
            quoted: "a; b"; picture: url(icons/bold.svg); named: $ink
        }
        Other { colour: #12; number: 7; }
        Broken { number 5; last: 1; })");
    struct Case
    {
        const char16_t* key;
        Value value;
    };
    const Case cases[] = {{u"colour", 0xFF8000}, {u"number", -2.5},     {u"size", 24},
                          {u"flag", true},       {u"word", u"bold"},    {u"quoted", u"a; b"},
                          {u"named", 0x102030},  {u"missing", nullptr}, {u"picture", u":/icons/bold.svg"}};
    for (const Case& c : cases) {
        const Name key{QStringView(c.key)};
        EXPECT_EQ(StyleSheet::declared(u".Cursors", key), c.value) << key.text().utf8();
        EXPECT_EQ(StyleSheet::declared(u"quorvane.fl.gui.vs.action.BoldAction", key), c.value);
    }
    EXPECT_EQ(StyleSheet::declared(u"Other", u"number"), Value(7));
    EXPECT_EQ(StyleSheet::declared(u"Broken", u"last"), Value(1));
    // One trace comes from the colour `#12` and one from `number 5`, which has no colon. Only the
    // faulty declaration is lost: the rest of its rule is still read.
    EXPECT_EQ(harness.traces().size(), 2u);
}

TEST_F(StyleTest, LooksFromTheObjectItselfToTheGlobalRule)
{
    load(R"(
        * { gap: 1; fontSize: 1; early: 5; }
        StyledBase { gap: 2; fontSize: 2; }
        Styled { gap: 3; }
        .special { gap: 4; })");
    const auto parent = make<StyledBase>();
    const auto child = make<Styled>();
    const auto plain = make<Component>();
    parent->addChild(child);
    parent->addChild(plain);
    EXPECT_EQ(child->early, Value(5));
    EXPECT_EQ(parent->styleNumber(u"gap"), 2);
    EXPECT_EQ(child->styleNumber(u"gap"), 3);
    child->setStyleName(u"special");
    EXPECT_EQ(child->styleNumber(u"gap"), 4);
    child->setStyle(u"gap", 0);
    // 0 is a value of its own and hides the rule's 4; setting an empty value takes it away again.
    EXPECT_EQ(child->style(u"gap"), Value(0));
    child->setStyle(u"gap", {});
    EXPECT_EQ(child->styleNumber(u"gap"), 4);

    // Only text styles come from the parent.
    EXPECT_EQ(plain->styleNumber(u"gap"), 1);
    parent->setStyle(u"fontSize", 9);
    // The parent's 9 wins over the 1 of the global rule, but not over the 2 that `child` gets from
    // the rule for its base class.
    EXPECT_EQ(plain->styleNumber(u"fontSize"), 9);
    EXPECT_EQ(child->styleNumber(u"fontSize"), 2);
    EXPECT_TRUE(plain->style(u"missing").isNone());
}

TEST_F(StyleTest, ChangesReachThoseWhoMayLookDifferent)
{
    const auto parent = make<StyledBase>();
    const auto child = make<Styled>();
    const auto borrower = make<Styled>();
    parent->addChild(child);
    borrower->borrowStyles(*parent, {u"gap"});
    harness.show(parent);
    const auto told = [&] {
        const QString all = parent->told + u'|' + child->told + u'|' + borrower->told;
        parent->told = child->told = borrower->told = QString();
        return all;
    };
    told();
    parent->setStyle(u"gap", 7);
    EXPECT_EQ(borrower->styleNumber(u"gap"), 7);
    // `gap` is not inherited, so the child hears nothing, while the borrower is told although it
    // is not on the stage.
    EXPECT_EQ(told(), u"gap ||gap ");
    parent->setStyle(u"color", 7);
    EXPECT_EQ(told(), u"color |color |");
    StyleSheet::setGlobal(u"fontFamily", u"Other");
    EXPECT_EQ(child->styleText(u"fontFamily"), u"Other");
    EXPECT_EQ(told(), u"fontFamily |fontFamily |");

    // A component that was off the stage learns of the change when it comes back, and below another parent it
    // may look different.
    parent->removeChild(child.get());
    StyleSheet::setGlobal(u"fontFamily", {});
    EXPECT_EQ(child->told, u"");
    parent->addChild(child);
    // The child is told "all" and not the key that changed in the meantime. Without a change in
    // between, the same way out and back tells nothing.
    EXPECT_EQ(child->told, u"all ");
    told();
    parent->removeChild(child.get());
    parent->addChild(child);
    EXPECT_EQ(child->told, u"");
    harness.application().addChild(child);
    EXPECT_EQ(child->told, u"all ");
}

TEST_F(StyleTest, OwnSheetIsWholeAndItsPicturesExist)
{
    TearDown();
    EXPECT_TRUE(harness.traces().empty());
    EXPECT_EQ(harness.application().styleNumber(u"fontSize"), 14);
    const QStringList parts = StyleSheet::builtIn().string().split(QStringLiteral("url("));
    // Without a single picture the loop would check nothing and pass.
    ASSERT_GT(parts.size(), 1);
    for (const QString& part : parts.mid(1))
        EXPECT_TRUE(QFile::exists(QStringLiteral(":/") + part.left(part.indexOf(u')'))))
            << part.left(40).toStdString();
}
