/*
 * Plays seeded gestures on the filters of a sales sheet and compares what the sheet shows with
 * separate accounts of what it should show. A gesture on a filter passes through change(), which
 * records the new selection in deeds, while the bookmark and mail gestures keep their records in
 * bookmarks_ and posted_. expectAgreement() then holds the mails and the numbers beside the
 * filters against the server. Selections are compared as text, which selectedIn() makes for deeds
 * and bookmarks alike. The order in kFilters ties the two together, since a bookmark is stored as
 * one line for each filter in that order.
 */
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/data/vs/selection/CalendarVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "mobile/components/StyleLabel.h"
#include "platform/control/input/TextInput.h"
#include "sample/kit/sheet/Conditions.h"
#include "sample/kit/sheet/Field.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/sheets/support/Viewer.h"

using namespace Qt::StringLiterals;

namespace mobile {
namespace {

// A user who filters the sales, keeps choices in bookmarks and mails what shows. What the filters show, the
// numbers beside them and a direct query must say the same, and each filter and bookmark what was chosen.
class FiltersPlayer : public Viewer
{
public:
    explicit FiltersPlayer(unsigned seed)
        : Viewer(u"Orrin Vale Foods/Sales/Sales Explorer"_s, seed, 1024, 1400)
    {
        // The home bookmark has to be recorded before reopened() runs, since reopened() looks it
        // up by name and expects the present choices among the texts it may hold. The same call
        // then gives deeds its starting point.
        bookmarks_.begin({{u"(Home)"_s, choices()}});
        reopened();
    }

    void expectAgreement() override
    {
        Player::expectAgreement();
        bookmarks_.arrived();
        // A recipient belongs to a single form, so the mails to it can be counted. One mail is
        // right in either case, none is accepted when send() returned false, and two or more fail
        // even then, which catches a form that went out twice.
        for (const auto& each : posted_) {
            const auto& [recipient, isSure] = each;
            const auto count = std::ranges::count_if(
                server.received(), [&](const auto& mail) { return mail.texts[u"to"_s] == each.first; });
            EXPECT_TRUE(count == 1 || (count == 0 && !isSure))
                << count << " for " << qPrintable(recipient) << story();
        }
        // Mails can be counted from anywhere, but the comparison below reads the views of the
        // filters and so needs the sheet.
        if (!isOnTheSheet())
            return;
        // Formatted texts are compared here, not amounts, so the format has to be the one that the
        // filter uses on the sheet. A wrong format would fail even with the right sums.
        for (const auto& [filter, column, format] : {std::tuple{u"Products"_s, u"Category"_s, u"short"_s},
                                                     std::tuple{u"Store"_s, u"Store"_s, u"money"_s}})
            EXPECT_EQ(shownIn(filter), queried(filter, column, format)) << qPrintable(filter) << story();
    }

protected:
    bool isReady() const override { return pane().getObject(u"Products") && pane().getObject(u"Period"); }
    void reopened() override
    {
        // A bookmark may have more than one possible text, so the present choices have to be among
        // them. After that deeds starts afresh from what is shown, and later gestures are judged
        // from there.
        EXPECT_TRUE(bookmarks_.shown(u"(Home)"_s).contains(choices())) << qPrintable(choices()) << story();
        deeds.begin(shown());
    }
    void heed(const QString& message) override
    {
        // These messages return before wasTold(), so they don't count as word of trouble. The one
        // about an existing bookmark is let through just when addBookmark() used a taken name; at
        // other times it is handled like the rest.
        if (message.contains(u"has been noted") || (isTaken_ && message.contains(u"You have a bookmark")))
            return;
        bookmarks_.wasTold();
        Player::heed(message);
    }
    Values shown() override
    {
        Values all;
        for (const QString& filter : kFilters)
            all[filter] = selectedIn(filter);
        return all;
    }

    std::vector<Gesture> gestures() override
    {
        return {
            {6, [this] { change(u"Products"_s, [this] { tapRow(u"Products"_s); }); }},
            {3, [this] { change(u"Store"_s, [this] { tapRow(u"Store"_s); }); }},
            {3, [this] { change(u"Channel"_s, [this] { tapRow(u"Channel"_s); }); }},
            {3, [this] { change(u"Days"_s, [this] { tapDay(); }); }},
            {2, [this] { change(u"Period"_s, [this] { dragThumb(); }); }},
            {2, [this] { clear(); }},
            {1, [this] { turn(); }},
            {1, [this] { refresh(); }},
            {1, [this] { leave(); }},
            {2, [this] { followLink(); }},
            {2, [this] { stepBackAndForth([this] { change(u"Store"_s, [this] { tapRow(u"Store"_s); }); }); }},
            {2, [this] { addBookmark(); }},
            {2, [this] { saveBookmark(); }},
            {4, [this] { openBookmark(); }},
            {1, [this] { post(u"Email"_s, u"Mail To"_s); }},
            {1, [this] { post(u"Schedule"_s, u"Emails"_s); }}};
    }

private:
    // The order matters: choices() writes one line for each of these names, and openBookmark()
    // finds a filter's line again by its index. Both have to go through this list.
    const std::vector<QString> kFilters{u"Products"_s, u"Days"_s, u"Channel"_s, u"Store"_s, u"Period"_s};

    // Makes one gesture on a filter, and notes what the filter shows then.
    template <class Gesture>
    void change(const QString& filter, Gesture gesture)
    {
        // The text from before the gesture tells whether it had an effect. A tap that merely opens
        // a closed list, or a drag back to the same mark, leaves the text equal and adds nothing
        // to deeds.
        const QString before = selectedIn(filter);
        gesture();
        // Whether the sheet shows is asked first, because selectedIn() reads the filter's view on
        // it.
        if (!showsTheSheet() || selectedIn(filter) == before)
            return;
        tell(filter + u": "_s + selectedIn(filter));
        deeds.add(filter, selectedIn(filter));
    }

    // Clears the filter that the toolbar belongs to.
    void clear()
    {
        // The toolbar may belong to no object, or to one that isn't a filter of this list. Its
        // Clear is used just for a name in kFilters, since change() has to read the selection of
        // that name.
        const fl::VSObject* filter = pane().getMiniToolbar()->parentObj();
        if (filter && std::ranges::find(kFilters, filter->getName().string()) != kFilters.end())
            change(filter->getName().string(), [this] { tapAction(u"Clear"_s); });
    }
    void followLink()
    {
        if (!harness.find(u"Open the store ranking"_s))
            return;
        harness.tapText(u"Open the store ranking"_s);
        tell(u"follows a link"_s);
    }

    // ---- Bookmarks and mails.

    void fill(const platform::DisplayObject& input, const QString& text)
    {
        harness.tap(input);
        replaceText(text);
    }
    // Sends the form. When the user is told of trouble, it stays, and is left.
    bool send()
    {
        makeTrouble();
        harness.tapText(u"OK"_s);
        harness.step(400);
        // A sheet in view means that the form closed, which counts as sent for certain. Otherwise
        // comeToRest() decides how sure the user can be, and a form that is still open is left
        // with back, so that the next gesture finds the sheet.
        if (showsTheSheet())
            return true;
        const bool isSure = comeToRest();
        if (!showsTheSheet())
            harness.back();
        harness.step(400);
        return isSure;
    }
    QString choices() const
    {
        QStringList all;
        // A filter without a choice still adds its empty line. With nothing chosen but a store,
        // the text has three empty lines, then the store, then an empty one for the period, so the
        // indexes stay right.
        for (const QString& filter : kFilters)
            all << selectedIn(filter);
        return all.join(u'\n');
    }
    // The name may be taken.
    void addBookmark()
    {
        if (!openBy(u"Bookmark"_s))
            return;
        const QStringList known = bookmarks_.things();
        // About one time in four the name is one that bookmarks_ already knows, the home bookmark
        // included. Otherwise the raised counter makes a new one, such as Choice 3.
        const QString name = below(4) == 0 ? known[below(int(known.size()))] : u"Choice %1"_s.arg(++last_);
        // This has to be read while the list of bookmarks is open, before the form for the new
        // name replaces it. heed() uses the answer to tell an expected message from trouble.
        isTaken_ = harness.find(name);
        harness.tapText(u"Save As New Bookmark"_s);
        settle();
        fill(*platform::findAncestor<StyleLabel>(harness.find(u"Name"_s))->textInput(), name);
        tell(u"calls this "_s + name);
        // A taken name adds nothing, so the bookmark that has it keeps its recorded choices. A new
        // one is recorded before the form is sent, so that a message during the sending finds it
        // there.
        if (!isTaken_)
            bookmarks_.add(name, choices());
        send();
    }
    void saveBookmark()
    {
        if (!openBy(u"Bookmark"_s))
            return;
        // The name is that of the bookmark in use, so the choices are added to the record under
        // that same name, not to a new one.
        const QString name = pane().currentBookmark().get()->name.string();
        tell(u"saves "_s + name);
        makeTrouble();
        harness.tapText(u"Save Current Bookmark"_s);
        bookmarks_.add(name, choices());
    }
    void openBookmark()
    {
        if (!openBy(u"Bookmark"_s))
            return;
        const QStringList known = bookmarks_.things();
        const QString name = known[below(int(known.size()))];
        // bookmarks_ can know a name that the list doesn't offer, as when its form was sent in
        // vain. The list is then closed again and nothing is recorded.
        if (!harness.find(name))
            return void(harness.back());
        makeTrouble();
        harness.tapText(name);
        tell(u"opens "_s + name);
        const QStringList possible = bookmarks_.shown(name);
        // The possible texts are split up by filter. If a bookmark may hold two texts whose fourth
        // lines are Oslo and Rome, Store gets both as values of which one has to show. A line that
        // isn't there counts as an empty selection.
        for (std::size_t i = 0; i < kFilters.size(); ++i) {
            QStringList values;
            for (const QString& choices : possible)
                values << choices.split(u'\n').value(qsizetype(i));
            deeds.addOneOf(kFilters[i], values);
        }
        harness.step(400);
    }
    // Sends a mail or a schedule, known by its recipient.
    void post(const QString& form, const QString& recipients)
    {
        if (!openBy(form, {recipients}))
            return;
        // The raised counter gives each form a recipient of its own, and expectAgreement() relies
        // on that when it counts mails.
        const QString recipient = u"eve%1@example.org"_s.arg(++last_);
        fill(*harness.find<platform::TextInput>(), recipient);
        harness.tapText(form);
        settle();
        tell(u"sends a %1 to %2"_s.arg(form, recipient));
        posted_[recipient] = send();
    }

    void tapRow(const QString& filter)
    {
        std::vector<const fl::SelectionListCell*> cells;
        harness.findWhere([&](platform::DisplayObject& object) {
            const auto* cell = dynamic_cast<const fl::SelectionListCell*>(&object);
            if (cell && cell->isShown() && cell->getSelectionValue() && cell->isInside(&view(filter)))
                cells.push_back(cell);
            // The answer is no for each object, so the search doesn't stop at the first match and
            // cells collects all rows of the filter that show.
            return false;
        });
        if (!cells.empty())
            return harness.tap(*any(cells));
        // A closed one opens first.
        const platform::Point arrow = view(filter).localToStage({view(filter).width() - 12, 10});
        harness.tap(arrow.x, arrow.y);
    }
    void tapDay()
    {
        // Days 1 to 28 exist in every month, whichever page is open.
        const QString day = QString::number(1 + below(28));
        if (const platform::DisplayObject* cell = harness.findWhere([&](platform::DisplayObject& object) {
                return object.isInside(&view(u"Days"_s)) && object.shownText() == day;
            }))
            harness.tap(*cell);
    }
    void dragThumb()
    {
        const auto& slider = view<fl::VSTimeSliderObj>(u"Period"_s);
        const fl::SliderTrack track = slider.track();
        const fl::SliderRun run = slider.run();
        const bool fromLeft = below(2);
        // A run at position 2 with length 3 has its thumbs at the marks 2 and 5. The drag starts
        // at one of them and moves that end of the period.
        const int edge = fromLeft ? run.position : run.position + run.length;
        const double y = slider.height() * 0.6;
        // There is one mark more than there are intervals, hence the added 1: four intervals have
        // the marks 0 to 4.
        harness.drag(slider.localToStage({track.xOf(edge), y}),
                     slider.localToStage({track.xOf(below(track.intervals + 1)), y}), 4);
        harness.release();
    }

    // ---- What is selected.

    static void addSelected(const fl::SelectionValues& values, const QString& path, QStringList& all)
    {
        for (const Ref<fl::SelectionValue>& value : values) {
            // An unselected value is skipped together with all that lies below it.
            if (!value->isSelected())
                continue;
            const QString own = path + value->getValue().string();
            const qsizetype before = all.size();
            addSelected(fl::childrenOf(*value), own + u'/', all);
            // A parent is listed by itself just when no child added anything. Snacks with the
            // selected child Nuts gives Snacks/Nuts, and Snacks without selected children gives
            // Snacks.
            if (all.size() == before)
                all << own;
        }
    }
    QStringList valuesIn(const QString& filter) const
    {
        QStringList all;
        if (const auto* calendar = view(filter).infoAs<fl::CalendarVSAssemblyInfo>()) {
            // A calendar may have no array of dates at all, which counts as nothing selected.
            for (int i = 0; calendar->getDates() && i < calendar->getDates()->size(); ++i)
                all << calendar->getDates()->at(i).string();
        } else if (const auto* slider = as<fl::VSTimeSliderObj>(&view(filter))) {
            addSelected(fl::valuesOf(slider->getStateSelectionList()), {}, all);
        } else {
            addSelected(fl::valuesOf(view<fl::VSSelectionListObj>(filter).getSelectionList()), {}, all);
        }
        return all;
    }
    QString selectedIn(const QString& filter) const { return valuesIn(filter).join(u", "); }

    // ---- The numbers.

    std::map<QString, QString> shownIn(const QString& filter) const
    {
        std::map<QString, QString> all;
        for (const Ref<fl::SelectionValue>& value :
             fl::valuesOf(view<fl::VSSelectionListObj>(filter).getSelectionList())) {
            // Rows without a measure are left out, because the grouped query has no row for a
            // value without matching sales either.
            if (value->getMeasureLabel().isFilled())
                all[value->getLabel().string()] = value->getMeasureLabel().string();
        }
        return all;
    }
    QString conditionOf(const QString& filter) const
    {
        QStringList terms;
        for (const QString& value : valuesIn(filter)) {
            if (filter == u"Days") {
                // A chosen date can stand for more than a single day, so it becomes a span from
                // its first to its last day, both included.
                const auto [first, last] = sample::daysOf(value);
                terms << u"Day BETWEEN '%1' AND '%2'"_s.arg(first.toString(Qt::ISODate),
                                                            last.toString(Qt::ISODate));
            } else if (filter == u"Products") {
                // The filter's paths have the form Category/Product, and the condition compares
                // beginnings. A chosen category thus covers the products below it without a
                // separate case for the level.
                terms << u"Category || '/' || Product LIKE '%1%'"_s.arg(value);
            } else {
                terms << u"%1 = '%2'"_s.arg(filter == u"Period" ? u"Month"_s : filter, value);
            }
        }
        // No choice means no restriction, so the condition is 1, which holds for each row. The
        // brackets keep the ORs of one filter together when queried() joins the filters with AND.
        return terms.isEmpty() ? u"1"_s : u'(' + terms.join(u" OR ") + u')';
    }
    std::map<QString, QString> queried(const QString& filter, const QString& column, const QString& format)
    {
        QStringList conditions;
        for (const QString& other : kFilters) {
            // A filter's own choice doesn't narrow the numbers beside its rows; the choices in the
            // other four do. With a store chosen, the other stores still keep their sums.
            if (other != filter)
                conditions << conditionOf(other);
        }
        const sample::Field revenue = sample::Field::parse(u"Revenue | SUM(Revenue) | "_s + format);
        std::map<QString, QString> all;
        for (const QVariantList& row :
             server.query(u"SELECT %1, SUM(Revenue) FROM sales WHERE %2 GROUP BY 1"_s.arg(
                 column, conditions.join(u" AND "))))
            all[row[0].toString()] = revenue.show(row[1]);
        return all;
    }

    // What each bookmark keeps, a line for each filter.
    Deeds bookmarks_;
    // Whether the name of the last new one was taken.
    bool isTaken_ = false;
    // Whether the user knows that each was sent, by their recipients.
    std::map<QString, bool> posted_;
    // Counts for bookmark names and recipients together. It is raised before each use, so no
    // number serves twice.
    int last_ = 0;
};

}  // namespace

class FiltersAgreementTest : public testing::TestWithParam<int>
{};
// The seeds run from 0 to 7, as the end of the range is left out.
INSTANTIATE_TEST_SUITE_P(, FiltersAgreementTest, testing::Range(0, 8));

TEST_P(FiltersAgreementTest, WhatIsChosenFiltersOrTheUserWasTold)
{
    playRounds<FiltersPlayer>(GetParam());
}

}  // namespace mobile
