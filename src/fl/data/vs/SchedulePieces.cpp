#include "fl/data/vs/SchedulePieces.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void EmailInfo::setFrom(const Text& sender)
{
    if (sender.isFilled())
        sender_ = sender;
}

void EmailInfo::describe(Fields& f)
{
    f.element("MailTo");
    f.filled().escaped().attribute("email", recipients_);
    f.escaped().attribute("from", sender_);
    if (format_.isFilled()) {
        f.escaped().attribute("format", format_);
        f.attribute("compressFile", isCompressed_);
        f.attribute("matched", matchesLayout_);
        f.attribute("password", password_);
    }
    // The server expects "++n" for a line break.
    Text message = Tool::replaceStr(message_, u"\n", u"++n");
    f.filled().escaped().attribute("message", message);
    f.filled().escaped().attribute("attachmentName", attachmentName_);
    f.filled().escaped().attribute("subject", subject_);
}

void ViewsheetAction::describe(Fields& f)
{
    f.plainElement("Action");
    Text type = u"Viewsheet";
    f.attribute("type", type);
    f.always().escaped().attribute("viewsheet", viewsheet_);
    if (bookmarkName_.isFilled() && bookmarkUser_.isFilled()) {
        f.attribute("bookmarkName", bookmarkName_);
        f.attribute("bookmarkUser", bookmarkUser_);
        f.attribute("bookmarkType", bookmarkType_);
    }
    Text className = serverName();
    f.attribute("class", className);
    f.object("MailTo", email_);
}

Ref<TimeCondition> TimeCondition::at(int hour, int minute)
{
    const Ref<TimeCondition> condition = make<TimeCondition>();
    condition->type_ = EVERY_DAY;
    condition->hour_ = hour;
    condition->minute_ = minute;
    return condition;
}

void TimeCondition::describe(Fields& f)
{
    f.plainElement("Condition");
    Text type = u"TimeCondition";
    f.attribute("type", type);
    f.attribute("timeType", type_);
    Text className = serverName();
    f.attribute("class", className);
    f.attribute("hour", hour_);
    f.attribute("minute", minute_);
    int second = 0;
    f.attribute("second", second);

    const auto list = [&](const char* name, const List<double>& numbers) {
        Text text = numbers && !numbers->isEmpty() ? textOf(numbers) : Text();
        f.attribute(name, text);
    };
    if (type_ == EVERY_DAY)
        f.attribute("weekday", isWeekdayOnly_);
    if (type_ == EVERY_WEEK)
        list("daysOfWeek", daysOfWeek_);
    if ((type_ == EVERY_DAY || type_ == EVERY_WEEK) && interval_ > 0)
        f.attribute("interval", interval_);
    if (type_ == EVERY_MONTH) {
        f.filled().attribute("dayOfMonth", dayOfMonth_);
        f.filled().attribute("dayOfWeek", dayOfWeek_);
        f.filled().attribute("weekOfMonth", weekOfMonth_);
        list("monthsOfYear", monthsOfYear_);
    }
}

}  // namespace fl
