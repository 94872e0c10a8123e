#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/vs/input/ListData.h"
#include "fl/data/vs/input/ListInputVSAssemblyInfo.h"
#include "fl/data/vs/input/NumericRangeVSAssemblyInfo.h"
#include "fl/data/vs/input/TextInputVSAssemblyInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/util/Boxed.h"
#include "platform/base/StepClock.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

template <class T>
Ref<T> optionWithMessage(const Text& message = u"Bad: {0}, {0}")
{
    const Ref<T> option = make<T>();
    option->setErrorMessage(message);
    return option;
}

Value day(double day)
{
    return boxed(ZandleDate(2024, 3, day));
}

}  // namespace

TEST(ColumnOptionTest, SaysWhyAValueIsRefused)
{
    const auto digits = optionWithMessage<TextColumnOption>();
    digits->setPattern(u"^[0-9]+$");
    const auto hasDigit = optionWithMessage<TextColumnOption>();
    hasDigit->setPattern(u"[0-9]");
    const auto integer = optionWithMessage<IntegerColumnOption>();
    const auto upToTen = optionWithMessage<IntegerColumnOption>();
    upToTen->setMaximum(10);
    const auto real = optionWithMessage<FloatColumnOption>();
    real->setMaximum(u"999");
    real->setMinimum(u"abc");
    const auto date = optionWithMessage<DateColumnOption>();
    date->setMaximum(ZandleDate(2024, 3, 5));

    const struct
    {
        Ref<ColumnOption> option;
        Value value;
        // The message for a value that is refused; none for one that is accepted.
        Text refused;
        Text mode = u"";
    } cases[] = {
        {digits, u"12", {}},
        {digits, u"12a", u"12a"},
        {digits, u"", {}},
        {digits, {}, {}},
        {digits, u"12\rab", u"ab", u"m"},
        {digits, u"12\r", u"", u"m"},
        {digits, u"12\r34", {}, u"m"},
        {hasDigit, u"a1", {}},
        {integer, u"2147483648", u"2147483648"},
        {integer, u"-2147483648", {}},
        {integer, u"12abc", {}},
        {integer, u"abc", u""},
        {integer, u"", {}},
        {upToTen, u"10", {}},
        {upToTen, u"0011", u"11"},
        {real, u"1e3", u"1000"},
        {real, u"-1e9", {}},
        {real, 2.5, {}},
        {real, u"x", u""},
        {date, day(5), {}},
        {date, day(6), u"2024-03-06"},
        {date, {}, {}},
        {optionWithMessage<BooleanColumnOption>(), u"x", {}},
    };
    for (const auto& [option, value, refused, mode] : cases) {
        const Text message = refused ? u"Bad: " + refused + u", " + refused : Text();
        EXPECT_EQ(option->validate(value, mode), message) << textOf(value).utf8();
    }
}

TEST(ColumnOptionTest, ReadsThePatternsOfBrowsers)
{
    const auto accepts = [](const Text& pattern, const Text& text) {
        TextColumnOption option;
        option.setPattern(pattern);
        return option.validate(text).isNone();
    };
    const struct
    {
        Text pattern, accepted, refused;
    } cases[] = {
        {u"^[\\u00e4-\\u00FC]+\\x41$", u"\u00f6A", u"aA"},
        {u"^(?:(?=a)a)+(?!b)c$", u"aac", u"ac\n"},
        {u"^.$", u"\U0001F600", u"ab"},
        {u"^[\\w-\\.]+@([\\w-]+\\.)+[\\w-]{2,4}$", u"jo-e.x@some-where.com", u"jo e@where.com"},
        {u"^[+-\\d]+$", u"+4-9", u"4.9"},
        {u"^[^][^]$", u"a\n", u"a"},
        {u"a[]|^b$", u"b", u"a"},
        {u"^[[:a]+$", u"[a:", u"b"},
        {u"^\\@\\i\\\\u0041$", u"@i\\u0041", u"@iA"},
        {u"^\\S+\\s[\\s]$", u"a\u00A0\u3000", u"a\u00A0b"},
    };
    for (const auto& [pattern, accepted, refused] : cases) {
        EXPECT_TRUE(accepts(pattern, accepted)) << pattern.utf8();
        EXPECT_FALSE(accepts(pattern, refused)) << pattern.utf8();
    }
    // One that can't be read lets every text pass.
    EXPECT_TRUE(accepts(u"(a", u"x"));
    // One that would search for years is given up.
    EXPECT_FALSE(accepts(u"^(a+)+$", Text(QString(60, u'a') + u'!')));
}

TEST(ColumnOptionTest, LacksOfADateAreThoseOfTheDay)
{
    platform::StepClock::begin();
    const Xml element = Xml::parse(u"<ColumnOption maximum=\"{d 'yyyy-01-02'}\"/>");
    for (const double year : {2020, 2020, 2020, 2021}) {
        platform::StepClock::setWall(ZandleDateTime(year, 3, 4, 5, 6, 7).toMilliseconds());
        DateColumnOption option;
        option.parseXML(element);
        EXPECT_EQ(option.getMaximum(), ZandleDate(year, 1, 2));
    }
    platform::StepClock::end();
}

TEST(ColumnOptionTest, RefusesWithTheSystemsMessageWhereTheAuthorHasNone)
{
    const auto option = optionWithMessage<IntegerColumnOption>(u"");
    EXPECT_EQ(option->validate(u"x"), ColumnOption::DEF_ERROR_MESSSAGE);
}

TEST(ColumnOptionTest, NeverShowsAPassword)
{
    const auto option = optionWithMessage<PasswordColumnOption>();
    option->setPattern(u"[0-9]");
    EXPECT_EQ(option->validate(u"secret"), u"Bad: , ");

    TextInputVSAssemblyInfo info;
    info.setValue(u"secret");
    EXPECT_TRUE(info.toText().string().contains(u"secret"));
    info.setColumnOption(option);
    EXPECT_FALSE(info.toText().string().contains(u"secret"));
}

TEST(InputInfosTest, TakeOverTheValueOfADroppedCellUnlessItIsTyped)
{
    NumericRangeVSAssemblyInfo range;
    const std::pair<Value, double> numbers[] = {
        {u"12", 12}, {12.75, 12.75}, {u"abc", 12.75}, {{}, 12.75}, {u"1e3", 1}};
    for (const auto& [value, number] : numbers) {
        range.setDefaultValue(value);
        EXPECT_EQ(range.getValue(), number) << textOf(value).utf8();
    }

    TextInputVSAssemblyInfo typed;
    typed.setValue(u"typed");
    ComboBoxVSAssemblyInfo combo;
    CheckBoxVSAssemblyInfo boxes;
    RadioButtonVSAssemblyInfo buttons;
    for (InputVSAssemblyInfo* info :
         std::initializer_list<InputVSAssemblyInfo*>{&typed, &combo, &boxes, &buttons}) {
        info->setDefaultValue(u"a");
        info->setDefaultValue(5);
    }
    EXPECT_EQ(typed.getValue(), u"typed");
    EXPECT_FALSE(combo.getSelectedObject());
    EXPECT_EQ(boxes.getSelectedObjects()->items(), std::vector<Text>{u"a"});
    EXPECT_EQ(buttons.getSelectedObject(), u"a");
}

TEST(InputInfosTest, SayInATraceWhatIsSelectedAndWhereItGoes)
{
    ComboBoxVSAssemblyInfo combo;
    CheckBoxVSAssemblyInfo boxes;
    RadioButtonVSAssemblyInfo buttons;
    for (InputVSAssemblyInfo* info : std::initializer_list<InputVSAssemblyInfo*>{&combo, &boxes, &buttons}) {
        info->setTableName(u"Orders");
        info->setDefaultValue(u"picked");
        const QString text = info->toText().string();
        EXPECT_TRUE(text.contains(u"Orders") && text.contains(u"picked")) << text.toStdString();
    }
}

TEST(InputInfosTest, ComboBoxOpensAtLeastOneRow)
{
    ComboBoxVSAssemblyInfo info;
    for (const double rows : {0., -1., kNaN, std::numeric_limits<double>::infinity()})
        info.setRowCountValue(rows);
    EXPECT_EQ(info.getRowCountValue(), 5);
    info.setRowCountValue(8);
    EXPECT_EQ(info.getRowCountValue(), 8);
}

TEST(InputInfosTest, EachKindOfListSaysItsDataType)
{
    ListInputVSAssemblyInfo info;
    info.setDataType(u"date");
    EXPECT_EQ(static_cast<ListValueInfo&>(info).getDataType(), u"date");
    EXPECT_EQ(info.getListData()->getDataType(), u"string");

    ComboBoxColumnOption option;
    EXPECT_FALSE(option.getDataType());
    option.setDataType(u"date");
    EXPECT_EQ(option.getListData()->getDataType(), u"date");

    EXPECT_EQ(info.getListBindingInfo()->getDataType(), u"string");
    const auto column = make<ColumnRef>();
    column->setDataType(u"double");
    info.getListBindingInfo()->setValueColumn(column);
    EXPECT_EQ(info.getListBindingInfo()->getDataType(), u"double");
}
