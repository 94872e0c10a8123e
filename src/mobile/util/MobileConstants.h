#pragma once

#include "mobile/Platform.h"

namespace mobile::MobileConstants {

// How much of the screen's width and height a dialog takes.
inline double DIALOG_DW_RATE = 0.68;
inline double DIALOG_DH_RATE = 0.65;

// Keys of the stored settings.
inline constexpr char16_t KEY_RECENTOPENFILE[] = u"recentOpenFileKey";
inline constexpr char16_t KEY_AUTOUPDATE[] = u"autoUpdateKey";
inline constexpr char16_t LOGIN_NAME[] = u"LoginName";
inline constexpr char16_t LOCALE[] = u"locale";

// The server must have the same version.
inline constexpr char16_t MOBILE_APPLICATION_VERSION[] = u"12.1";

// How a scheduled task repeats.
inline constexpr char16_t PERIOD_TYPE_DAILY[] = u"dailyPeriodType";
inline constexpr char16_t PERIOD_TYPE_WEEKLY[] = u"weeklyPeriodType";
inline constexpr char16_t PERIOD_TYPE_MONTHLY[] = u"monthlyPeriodType";
inline constexpr char16_t DAY_TYPE_EVERYDAY[] = u"everyDayType";
inline constexpr char16_t DAY_TYPE_WEEKYDAYS[] = u"weekdaysDayType";
inline constexpr char16_t MONTH_DAY_OF[] = u"dayOfMonth";
inline constexpr char16_t MONTH_WEEK_OF[] = u"weekOfMonth";

}  // namespace mobile::MobileConstants
