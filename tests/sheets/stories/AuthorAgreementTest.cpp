#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/control/window/PopUps.h"
#include "tests/sheets/stories/Author.h"
#include "tests/support/Soak.h"

#include <random>

using namespace Qt::StringLiterals;

namespace host {
namespace {

using namespace fl;
using platform::Point;
namespace key = platform::key;

constexpr int kColumn = 70, kRow = 36;

// What a sheet holds: "Text1.text", "Table1.columns" ...
using State = std::map<QString, QString>;

QString written(const State& state)
{
    QStringList lines;
    for (const auto& [what, value] : state)
        lines << what + u" = "_s + value;
    return lines.join(u'\n');
}

// Designs a viewsheet at a bad line, and remembers what it should look like.
class Player : public Author
{
public:
    Player(Sample& sample, unsigned seed) : Author(sample), sample_(sample), random_(seed)
    {
        click(u"New Viewsheet"_s);
        choose(u"Data"_s, u"Samples/orders"_s);
        click(u"OK"_s);
        drag(onRow(u"Text"_s), inCell(1, 1));
        drag(onRow(u"Text"_s), inCell(8, 1));
        drag(onRow(u"Table"_s), inCell(1, 12));
        unfold({u"orders"_s});
        drag(onRow(u"Article"_s), endOfTable());
        click(u"Save"_s);
        write(u"Stock"_s);
        key(key::enter);
        expected_ = seen();
        sample_.heard = [this](const sample::Event& event) {
            if (event.name() != u"TouchAssetEvent")
                tell(u"    > "_s + event.name());
        };
    }
    ~Player() override
    {
        sample_.heard = [](const sample::Event&) {};
    }

    void play(int steps)
    {
        for (; steps > 0 && !testing::Test::HasFatalFailure(); --steps) {
            answerQuestions();
            makeTrouble();
            act();
            let();
        }
        sample_.calmDown();
        rest();
        answerQuestions();
    }

    void expectAgreement()
    {
        click(free());
        rest();
        answerQuestions();
        expect("on the screen");
        click(u"Save"_s);
        rest();
        answerQuestions();
        EXPECT_EQ(tabTitles(), QStringList(u"Stock"_s)) << qPrintable(story());
        const std::string shown = written(seen()).toStdString();
        closeTab();
        ASSERT_TRUE(tabTitles().isEmpty()) << qPrintable(story());
        unfold({u"Global Viewsheet"_s});
        doubleClick(onRow(u"Stock"_s));
        rest();
        EXPECT_EQ(written(seen()).toStdString(), shown) << qPrintable(story());
        expect("in the file");
    }

private:
    int below(int limit) { return int(random_() % unsigned(limit)); }
    void tell(const QString& what) { story_ << what; }
    QString story() const { return u"\n  "_s + story_.join(u"\n  "_s); }
    Point free() const { return inCell(15, 28); }
    Point endOfTable() const
    {
        const VSObject& table = view(u"Table1"_s);
        return table.localToStage({std::max(20., table.width() - 3), 30});
    }
    BaseTable& table() const { return view<BaseTable>(u"Table1"_s); }

    State seen() const
    {
        State state;
        for (const Ref<VSObject>& view : pane().getObjects()) {
            const QString name = view->getName().string() + u'.';
            const platform::Rect box = view->getPixelBounds();
            state[name + u"place"_s] = u"%1 %2"_s.arg(box.x).arg(box.y);
            if (const auto* info = view->infoAs<TextVSAssemblyInfo>()) {
                state[name + u"size"_s] = u"%1 %2"_s.arg(box.width).arg(box.height);
                state[name + u"text"_s] = info->getTextValue().string();
                state[name + u"font"_s] = QString::number(info->getFormat()->getFont()->getStyle());
            }
            if (const auto* info = view->infoAs<TableVSAssemblyInfo>()) {
                QStringList columns;
                for (const Ref<DataRef>& column : *info->getColumnSelection()->getAttributes())
                    columns << column->getName().string();
                columns.sort();
                state[name + u"columns"_s] = columns.join(u'|');
            }
        }
        return state;
    }
    void expect(const char* where)
    {
        if (!wasTold_)
            EXPECT_EQ(written(seen()).toStdString(), written(expected_).toStdString())
                << where << qPrintable(story());
    }

    void answerQuestions()
    {
        for (int i = 0; i < 6 && !platform::PopUps::open().empty(); ++i) {
            for (const QString& button : {u"Yes"_s, u"OK"_s}) {
                if (!harness.find(button))
                    continue;
                tell(u"is told something"_s);
                wasTold_ = true;
                answerAlert(button);
                break;
            }
        }
    }
    void makeTrouble()
    {
        if (below(3) == 0 && sample_.heldAnswers() == 0) {
            sample_.holdAnswers();
            tell(u"(the line gets slow)"_s);
        }
    }
    // Only few connections may be open at a time.
    void let()
    {
        while (sample_.heldAnswers() > 3) {
            sample_.releaseAnswer();
            tell(u"(an answer comes)"_s);
            rest();
        }
        if (below(5) == 0) {
            sample_.calmDown();
            tell(u"(all answers come)"_s);
            rest();
        }
    }

    void act()
    {
        const int kind = below(12);
        const QString text = below(2) ? u"Text1"_s : u"Text2"_s;
        if (kind < 3)
            retype(text);
        else if (kind < 5)
            embellish(text);
        else if (kind < 7)
            move(below(3) ? text : u"Table1"_s);
        else if (kind < 8)
            resize(text);
        else if (kind < 11)
            addColumn();
        else
            click(u"Save"_s), tell(u"saves"_s);
    }
    void retype(const QString& name)
    {
        const QString text = u"Words %1"_s.arg(++words_);
        tell(u"types %1 into %2"_s.arg(text, name));
        click(free());
        doubleClick(middleOf(name));
        write(text);
        click(free());
        expected_[name + u".text"_s] = text;
    }
    void embellish(const QString& name)
    {
        click(free());
        click(name);
        int style = expected_[name + u".font"_s].toInt();
        for (int i = 1 + below(3); i > 0; --i) {
            const auto [letter, bit] = std::initializer_list<std::pair<char, int>>{
                {'B', ZandleFont::BOLD},
                {'I', ZandleFont::ITALIC},
                {'U',
                 ZandleFont::UNDERLINE}}.begin()[below(3)];
            tell(u"presses Ctrl+%1 on %2"_s.arg(QChar(char16_t(letter)), name));
            key(letter, {.ctrl = true});
            style ^= bit;
        }
        expected_[name + u".font"_s] = QString::number(style);
    }
    Point edgeOf(const QString& name) const { return view(name).localToStage({24, 0}); }
    void move(const QString& name)
    {
        const QStringList place = expected_[name + u".place"_s].split(u' ');
        const Point from{place[0].toDouble(), place[1].toDouble()};
        const Point by{0, double(from.y / kRow > (name == u"Table1"_s ? 14 : 5) ? -kRow : kRow)};
        tell(u"moves %1 by a row"_s.arg(name));
        click(free());
        click(name);
        const Point edge = edgeOf(name);
        harness.save(u"move-%1"_s.arg(story_.size()));
        drag(edge, edge + by);
        expected_[name + u".place"_s] = u"%1 %2"_s.arg(from.x + by.x).arg(from.y + by.y);
    }
    void resize(const QString& name)
    {
        const QStringList size = expected_[name + u".size"_s].split(u' ');
        const Point from{size[0].toDouble(), size[1].toDouble()};
        const Point by{double(from.x / kColumn > 3 ? -kColumn : kColumn), 0};
        tell(u"widens %1 by %2"_s.arg(name).arg(by.x));
        click(free());
        click(name);
        const VSObject& object = view(name);
        const Point corner = object.localToStage({object.width(), object.height()});
        drag(corner, corner + by);
        expected_[name + u".size"_s] = u"%1 %2"_s.arg(from.x + by.x).arg(from.y + by.y);
    }
    void addColumn()
    {
        QStringList columns = expected_[u"Table1.columns"_s].split(u'|');
        for (const QString& column : {u"Supplier"_s, u"Quantity"_s, u"Price"_s, u"Due"_s, u"Urgent"_s}) {
            if (columns.contains(column))
                continue;
            tell(u"drops %1 on the table"_s.arg(column));
            drag(onRow(column), endOfTable());
            columns << column;
            columns.sort();
            expected_[u"Table1.columns"_s] = columns.join(u'|');
            return;
        }
    }

    Sample& sample_;
    std::mt19937 random_;
    State expected_;
    int words_ = 0;
    bool wasTold_ = false;
    QStringList story_;
};

TEST(AuthorAgreement, EachEditStandsInTheSavedSheetOrItsAuthorWasTold)
{
    const int first = test::soakSetting("SOAK_SEED", 1);
    for (int seed = first; seed < first + test::soakSetting("SOAK_ROUNDS", 2); ++seed) {
        SCOPED_TRACE(seed);
        Sample server;
        Player player(server, unsigned(seed));
        player.play(test::soakSetting("SOAK_STEPS", 12));
        player.expectAgreement();
        if (testing::Test::HasFailure())
            return;
    }
}

}  // namespace
}  // namespace host
