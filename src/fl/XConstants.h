#pragma once

namespace fl {

// Constants about data, as the server knows them.
struct XConstants
{
    // Layout gaps in pixels.
    static constexpr int H_GAP = 10;
    static constexpr int I_H_GAP = 5;
    static constexpr int V_GAP = 10;

    // Sort orders. The bit 16 means sorting by the value of an aggregate instead of by the group itself.
    static constexpr int SORT_NONE = 0;
    static constexpr int SORT_ASC = 1;
    static constexpr int SORT_DESC = 2;
    static constexpr int SORT_ORIGINAL = 4;
    static constexpr int SORT_SPECIFIC = 8;
    static constexpr int SORT_VALUE_ASC = SORT_ASC | 16;
    static constexpr int SORT_VALUE_DESC = SORT_DESC | 16;

    // Date groups that are intervals and give date-times. Their numbers don't follow their length.
    static constexpr int NONE_DATE_GROUP = 0;
    static constexpr int DAY_DATE_GROUP = 1;
    static constexpr int WEEK_DATE_GROUP = 2;
    static constexpr int MONTH_DATE_GROUP = 3;
    static constexpr int QUARTER_DATE_GROUP = 4;
    static constexpr int YEAR_DATE_GROUP = 5;
    static constexpr int SECOND_DATE_GROUP = 6;
    static constexpr int MINUTE_DATE_GROUP = 7;
    static constexpr int HOUR_DATE_GROUP = 8;
    static constexpr int AM_PM_DATE_GROUP = 9;
    static constexpr int MILLISECOND_DATE_GROUP = 10;

    // Date groups that are parts of a date and give integers.
    static constexpr int PART_DATE_GROUP = 512;
    static constexpr int QUARTER_OF_YEAR_DATE_GROUP = 1 | PART_DATE_GROUP;
    static constexpr int MONTH_OF_YEAR_DATE_GROUP = 2 | PART_DATE_GROUP;
    static constexpr int WEEK_OF_YEAR_DATE_GROUP = 3 | PART_DATE_GROUP;
    static constexpr int WEEK_OF_MONTH_DATE_GROUP = 4 | PART_DATE_GROUP;
    static constexpr int DAY_OF_YEAR_DATE_GROUP = 5 | PART_DATE_GROUP;
    static constexpr int DAY_OF_MONTH_DATE_GROUP = 6 | PART_DATE_GROUP;
    static constexpr int DAY_OF_WEEK_DATE_GROUP = 7 | PART_DATE_GROUP;
    static constexpr int AM_PM_OF_DAY_DATE_GROUP = 8 | PART_DATE_GROUP;
    static constexpr int HOUR_OF_DAY_DATE_GROUP = 9 | PART_DATE_GROUP;

    // Aggregate formulas.
    static constexpr char16_t NONE_FORMULA[] = u"none";
    static constexpr char16_t AVERAGE_FORMULA[] = u"Average";
    static constexpr char16_t COUNT_FORMULA[] = u"Count";
    static constexpr char16_t DISTINCTCOUNT_FORMULA[] = u"DistinctCount";
    static constexpr char16_t MAX_FORMULA[] = u"Max";
    static constexpr char16_t MIN_FORMULA[] = u"Min";
    static constexpr char16_t PRODUCT_FORMULA[] = u"Product";
    static constexpr char16_t SUM_FORMULA[] = u"Sum";
    static constexpr char16_t CONCAT_FORMULA[] = u"Concat";
    static constexpr char16_t STANDARDDEVIATION_FORMULA[] = u"StandardDeviation";
    static constexpr char16_t VARIANCE_FORMULA[] = u"Variance";
    static constexpr char16_t POPULATIONSTANDARDDEVIATION_FORMULA[] = u"PopulationStandardDeviation";
    static constexpr char16_t POPULATIONVARIANCE_FORMULA[] = u"PopulationVariance";
    static constexpr char16_t CORRELATION_FORMULA[] = u"Correlation";
    static constexpr char16_t COVARIANCE_FORMULA[] = u"Covariance";
    static constexpr char16_t MEDIAN_FORMULA[] = u"Median";
    static constexpr char16_t MODE_FORMULA[] = u"Mode";
    static constexpr char16_t NTHLARGEST_FORMULA[] = u"NthLargest";
    static constexpr char16_t NTHMOSTFREQUENT_FORMULA[] = u"NthMostFrequent";
    static constexpr char16_t NTHSMALLEST_FORMULA[] = u"NthSmallest";
    static constexpr char16_t PTHPERCENTILE_FORMULA[] = u"PthPercentile";
    static constexpr char16_t WEIGHTEDAVERAGE_FORMULA[] = u"WeightedAverage";
    static constexpr char16_t FIRST_FORMULA[] = u"First";
    static constexpr char16_t LAST_FORMULA[] = u"Last";

    // Kinds of formats.
    static constexpr char16_t DATE_FORMAT[] = u"DateFormat";
    static constexpr char16_t DECIMAL_FORMAT[] = u"DecimalFormat";
    static constexpr char16_t CURRENCY_FORMAT[] = u"CurrencyFormat";
    static constexpr char16_t PERCENT_FORMAT[] = u"PercentFormat";
    static constexpr char16_t MESSAGE_FORMAT[] = u"MessageFormat";

    // What happens to values outside the named groups: they become one group, or are left as they are.
    static constexpr int GROUP_OTHERS = 1;
    static constexpr int LEAVE_OTHERS = 2;
};

}  // namespace fl
