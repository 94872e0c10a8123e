#include "platform/base/Guard.h"
#include "platform/data/Numbers.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace platform;

namespace {

const double kInfinity = std::numeric_limits<double>::infinity();

class Price : public Object, public HasText, public HasEquals
{
    CLASS_NAME(Price, Object, "quorvane.test.Price")
public:
    explicit Price(double amount) : amount(amount) {}
    Text toText() const override { return numberText(amount) + u" EUR"; }
    bool equals(const Value& other) const override
    {
        const auto price = other.object<Price>();
        return price && price->amount == amount;
    }
    double amount;
};

// NaN counts as equal, so that it can stand in a table.
bool same(double a, double b)
{
    return a == b || (std::isnan(a) && std::isnan(b));
}

}  // namespace

TEST(Numbers, TheirTextIsTheShortestThatReadsBack)
{
    const std::pair<double, Text> cases[] = {
        {0, u"0"},
        {-0.0, u"0"},
        {1000000, u"1000000"},
        {16711680, u"16711680"},
        {-2.5, u"-2.5"},
        {0.1, u"0.1"},
        {1e-6, u"0.000001"},
        {1.5e-7, u"1.5e-7"},
        {123456789012345680000.0, u"123456789012345680000"},
        {1e21, u"1e+21"},
        {-1.25e30, u"-1.25e+30"},
        {1.7976931348623157e308, u"1.7976931348623157e+308"},
        {5e-324, u"5e-324"},
        {9007199254740993.0, u"9007199254740992"},
        {1234.5678, u"1234.5678"},
        {kNaN, u"NaN"},
        {-kInfinity, u"-Infinity"},
    };
    for (const auto& [number, text] : cases) {
        EXPECT_EQ(numberText(number), text) << text.utf8();
        if (std::isfinite(number))
            EXPECT_EQ(readReal(text), number) << text.utf8();
    }
}

TEST(Numbers, AreReadFromTheStartOfATextOrFromAllOfIt)
{
    struct Case
    {
        Text text;
        double integer, real, whole;
    };
    const Case cases[] = {
        {u"", kNaN, kNaN, 0},
        {Text(), kNaN, kNaN, 0},
        {u"  ", kNaN, kNaN, 0},
        {u" \n5 ", 5, 5, 5},
        {u"2.7", 2, 2.7, 2.7},
        {u"12abc", 12, 12, kNaN},
        {u"12px", 12, 12, kNaN},
        {u"0.5x", 0, 0.5, kNaN},
        {u"-.5", kNaN, -0.5, -0.5},
        {u"+7", 7, 7, 7},
        {u"- 7", kNaN, kNaN, kNaN},
        {u".", kNaN, kNaN, kNaN},
        {u"5.", 5, 5, 5},
        {u"1e3", 1, 1000, 1000},
        {u"1e+", 1, 1, kNaN},
        {u"1e999", 1, kInfinity, kInfinity},
        {u"-1e-999", -1, 0, 0},
        {u"0x1Fg", 31, 0, kNaN},
        {u"0xff", 255, 0, 255},
        {u"0x", 0, 0, kNaN},
        {u"1\u00e4", 1, 1, kNaN},
        {u"nan", kNaN, kNaN, kNaN},
        {u"infinity", kNaN, kNaN, kNaN},
        {u"12345678901234567890", 12345678901234567890.0, 12345678901234567890.0, 12345678901234567890.0},
    };
    for (const Case& c : cases) {
        EXPECT_PRED2(same, readInt(c.text), c.integer) << c.text.utf8();
        EXPECT_PRED2(same, readReal(c.text), c.real) << c.text.utf8();
        EXPECT_PRED2(same, readWhole(c.text), c.whole) << c.text.utf8();
    }
}

TEST(Numbers, BecomeIntegersWithoutUndefinedCasts)
{
    EXPECT_EQ(toInt32(-2.9), -2);
    EXPECT_EQ(toInt32(kNaN), 0);
    EXPECT_EQ(toInt32(-kInfinity), 0);
    EXPECT_EQ(toInt32(4294967295.0), -1);
    EXPECT_EQ(toInt32(2147483648.0), INT32_MIN);
    EXPECT_EQ(toInt32(1e300), 0);
    EXPECT_EQ(rgb24(-11974057), 0x494A57u);
}

TEST(Numbers, HaveTwoRoundingsOfTheirOwn)
{
    const double cases[][3] = {
        // number, nearest, away
        {2.5, 3, 3},
        {-2.5, -2, -3},
        {-2.6, -3, -3},
        {0.49999999999999994, 0, 1},
        {4503599627370497, 4503599627370497, 4503599627370497},
    };
    for (const auto& [number, near, outer] : cases) {
        EXPECT_EQ(nearest(number), near);
        EXPECT_EQ(away(number), outer);
    }
}

TEST(Values, AreLooselyEqual)
{
    const auto price = make<Price>(3);
    const auto record = make<Record>();
    const Value texts = listOf<Value>({u"1", u"2"});
    const std::tuple<Value, Value, bool> cases[] = {
        {u"1", 1, true},
        {u" 1 ", 1, true},
        {true, 1, true},
        {true, u"1", true},
        {true, u"true", false},
        {0, u"", true},
        {0, nullptr, false},
        {u"", nullptr, false},
        {nullptr, nullptr, true},
        {kNaN, kNaN, true},
        {kNaN, u"x", false},
        {u"a", u"A", false},
        {price, make<Price>(3), true},
        {price, make<Price>(4), false},
        {price, u"3 EUR", true},
        {record, record, true},
        {record, make<Record>(), false},
        {texts, listOf<double>({1, 2}), true},
        {texts, listOf<double>({1}), false},
        {texts, u"1,2", true},
        {texts, price, false},
        {listOf<Text>({u"a", Text()}), listOf<Text>({u"a", u""}), false},
        {listOf<Ref<Price>>({price}), listOf<Value>({make<Price>(3)}), true},
    };
    for (const auto& [a, b, expected] : cases)
        EXPECT_EQ(looseEquals(a, b), expected) << textOf(a).utf8() << " and " << textOf(b).utf8();
}

TEST(Values, HaveATextForJoining)
{
    const Value list = listOf<Value>({nullptr, true, 2.5, u"x", make<Price>(1), listOf<double>({1, 2})});
    EXPECT_EQ(textOf(list), u"null,true,2.5,x,1 EUR,1,2");
    EXPECT_EQ(textOf(make<Record>()), u"Map");
    EXPECT_EQ(textOf(ClassToken{&Price::kClass}), u"Price");
}
