#pragma once

#include "fl/XMLCloneable.h"

// What a request to schedule a viewsheet consists of: what to run, where to send the result, and when. The
// server never sends any of it, so nothing is ever read, and a copy is a new piece.

namespace fl {

class SchedulePiece : public XMLCloneable
{
    CLASS_NAME(SchedulePiece, XMLCloneable, "quorvane.fl.data.vs.SchedulePiece")
public:
    bool parseXML(const Xml&) override { return false; }
};

// The mail that brings the result.
class EmailInfo : public SchedulePiece
{
    CLASS_NAME(EmailInfo, SchedulePiece, "quorvane.fl.data.vs.EmailInfo", "quorvane.vrel.schedule.EmailInfo")
public:
    // Stands for users who entered no address of their own.
    static constexpr char16_t DEFAULT_SENDER[] = u"viewer@example.com";

    // Addresses and names of users, as they were typed.
    void setEmails(const Text& recipients) { recipients_ = recipients; }
    // None or an empty one leaves the sender as it is.
    void setFrom(const Text& sender);
    void setSubject(const Text& subject) { subject_ = subject; }
    void setMessage(const Text& message) { message_ = message; }

    // The attachment: its format, such as "PDF", whether it looks as the screen does, whether it is packed,
    // and under which password.
    void setFileFormat(const Text& format) { format_ = format; }
    void setMatchLayout(bool flag) { matchesLayout_ = flag; }
    void setAttachmentName(const Text& name) { attachmentName_ = name; }
    void setCompress(bool flag) { isCompressed_ = flag; }
    void setPassword(const Text& password) { password_ = password; }

protected:
    void describe(Fields& f) override;

private:
    Text recipients_ = u"";
    Text sender_ = DEFAULT_SENDER;
    Text format_ = u"PDF";
    bool isCompressed_ = false;
    bool matchesLayout_ = false;
    Text attachmentName_;
    Text message_;
    Text subject_;
    Text password_;
};

// Runs a viewsheet, perhaps as a bookmark shows it.
class ViewsheetAction : public SchedulePiece
{
    CLASS_NAME(ViewsheetAction, SchedulePiece, "quorvane.fl.data.vs.ViewsheetAction",
               "quorvane.vrel.schedule.ViewsheetAction")
public:
    // The identifier of its entry.
    void setViewsheet(const Text& identifier) { viewsheet_ = identifier; }
    // There is no bookmark unless both a name and an owner are set.
    void setBookMarkName(const Text& name) { bookmarkName_ = name; }
    void setBookMarkUser(const Text& owner) { bookmarkUser_ = owner; }
    // A type of `VSBookmarkInfo`.
    void setBookMarkType(double type) { bookmarkType_ = type; }
    const Ref<EmailInfo>& getEmail() const { return email_; }
    void setEmail(const Ref<EmailInfo>& email) { email_ = email; }

protected:
    void describe(Fields& f) override;

private:
    Text viewsheet_;
    Text bookmarkName_;
    Text bookmarkUser_;
    double bookmarkType_ = kNaN;
    Ref<EmailInfo> email_;
};

class TimeCondition : public SchedulePiece
{
    CLASS_NAME(TimeCondition, SchedulePiece, "quorvane.fl.data.vs.TimeCondition",
               "quorvane.vrel.schedule.TimeCondition")
public:
    static constexpr int AT = 0;
    static constexpr int EVERY_DAY = 1;
    static constexpr int DAY_OF_MONTH = 2;
    static constexpr int DAY_OF_WEEK = 3;
    static constexpr int WEEK_OF_MONTH = 4;
    static constexpr int WEEK_OF_YEAR = 5;
    static constexpr int EVERY_WEEK = 6;
    static constexpr int EVERY_MONTH = 7;
    static constexpr int EVERY_HOUR = 8;

    // Every day at that time.
    static Ref<TimeCondition> at(int hour, int minute);

    void setType(int type) { type_ = type; }
    // How many days or weeks lie between two runs.
    void setInterval(int interval) { interval_ = interval; }
    void setWeekdayOnly(bool flag) { isWeekdayOnly_ = flag; }
    // Each week on these days, from 1 for Sunday on.
    void setDaysOfWeek(const List<double>& days) { daysOfWeek_ = days; }

    // The day of each month: -1 is the last one, and -2 the one before it.
    double getDayOfMonth() const { return dayOfMonth_; }
    void setDayOfMonth(double day) { dayOfMonth_ = day; }
    // Instead of a day: the week of each month, from 1 on, and the day of that week.
    double getWeekOfMonth() const { return weekOfMonth_; }
    void setWeekOfMonth(double week) { weekOfMonth_ = week; }
    double getDayOfWeek() const { return dayOfWeek_; }
    void setDayOfWeek(double day) { dayOfWeek_ = day; }
    // The months in which it runs, from 0 on.
    void setMonthsOfYear(const List<double>& months) { monthsOfYear_ = months; }

protected:
    void describe(Fields& f) override;

private:
    int type_ = AT;
    int hour_ = -1;
    int minute_ = -1;
    int interval_ = -1;
    bool isWeekdayOnly_ = false;
    List<double> daysOfWeek_;
    double dayOfMonth_ = kNaN;
    double weekOfMonth_ = kNaN;
    double dayOfWeek_ = kNaN;
    List<double> monthsOfYear_;
};

}  // namespace fl
