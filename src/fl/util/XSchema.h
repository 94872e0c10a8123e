/*
 * Names the data types as constants and sorts them into numeric and date types by comparing text.
 * A name in neither group, such as "string", "boolean" or "char", fails both checks.
 */
#pragma once

#include "fl/Platform.h"

namespace fl {

// The names of data types, as columns, conditions, variables and formats carry them.
struct XSchema
{
    static constexpr char16_t STRING[] = u"string";
    static constexpr char16_t BOOLEAN[] = u"boolean";
    static constexpr char16_t FLOAT[] = u"float";
    static constexpr char16_t DOUBLE[] = u"double";
    static constexpr char16_t CHARACTER[] = u"character";
    static constexpr char16_t CHAR[] = u"char";
    static constexpr char16_t BYTE[] = u"byte";
    static constexpr char16_t SHORT[] = u"short";
    static constexpr char16_t INTEGER[] = u"integer";
    static constexpr char16_t LONG[] = u"long";
    static constexpr char16_t TIME_INSTANT[] = u"timeInstant";
    static constexpr char16_t DATE[] = u"date";
    static constexpr char16_t TIME[] = u"time";
    static constexpr char16_t ENUM[] = u"enum";
    static constexpr char16_t USER_DEFINED[] = u"userDefined";

    // Kinds of named group infos.
    static constexpr int EXPERT_NAMEDGROUP_INFO = 1;
    static constexpr int SIMPLE_NAMEDGROUP_INFO = 2;

    static bool isNumericType(const Text& name)
    {
        // `typedValue` reads these types as whole numbers, apart from FLOAT and DOUBLE, so another
        // type with decimals needs a case there too.
        return name == BYTE || name == SHORT || name == INTEGER || name == LONG || name == FLOAT ||
               name == DOUBLE;
    }
    // A time of day without a date counts as well.
    static bool isDateType(const Text& name) { return name == DATE || name == TIME || name == TIME_INSTANT; }
};

}  // namespace fl
