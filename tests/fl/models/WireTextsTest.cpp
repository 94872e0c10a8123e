#include "fl/Class2.h"
#include "fl/XMLCloneable.h"
#include "fl/control/ws/SheetMessages.h"
#include "fl/data/DataClasses.h"
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/ChartClasses.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/vs/ViewsheetClasses.h"
#include "fl/data/vs/graph/VSAestheticRef.h"

#include <fstream>
#include <gtest/gtest.h>
#include <set>

#include <QDir>
#include <QRegularExpression>

// Reads what the server sends, as the text files beside this one list it, and compares what is written back.
// A line "@name text" lets the lines below it say @name for that text.

using namespace fl;

namespace {

void registerModels()
{
    registerChartClasses();
    registerDataClasses();
    registerViewsheetClasses();
    registerSheetMessages();
    registerComposerMessages();

    // The owners of these classes make them; only the samples name them.
    Class2::addClass<AxisDescriptor>();
    Class2::addClass<CSSTextFormat>();
    Class2::addClass<ChartDescriptor>();
    Class2::addClass<CompositeTextFormat>();
    Class2::addClass<LegendsDescriptor>();
    Class2::addClass<TextFormat>();
    Class2::addClass<VSAestheticRef>();
}

struct Sample
{
    std::string className;
    std::string received;
    std::string written;
    int line = 0;
};

std::vector<Sample> readSamples(const std::string& file)
{
    std::ifstream in(std::string(WIRE_TEXTS "/") + file);
    std::vector<Sample> samples;
    std::vector<std::pair<std::string, std::string>> shortened;
    std::string line;
    for (int number = 1; std::getline(in, line); ++number) {
        if (line.empty() || line[0] == '#')
            continue;
        for (const auto& [name, text] : shortened) {
            for (std::size_t at = 0; (at = line.find(name, at)) != line.npos; at += text.size())
                line.replace(at, name.size(), text);
        }
        if (line[0] == '@') {
            const std::size_t end = line.find(' ');
            shortened.emplace_back(line.substr(0, end), line.substr(end + 1));
            continue;
        }
        if (line.starts_with("-> ")) {
            samples.back().written = line.substr(3);
            continue;
        }
        Sample& sample = samples.emplace_back();
        sample.line = number;
        if (line[0] != '<') {
            const std::size_t end = line.find(' ');
            sample.className = line.substr(0, end);
            line = line.substr(end + 1);
        }
        sample.received = sample.written = line;
    }
    return samples;
}

std::string classOf(const Sample& sample)
{
    if (!sample.className.empty())
        return sample.className;
    const Xml element = Xml::parse(QByteArray::fromStdString(sample.received));
    return std::string(element.attributeBytes(element.hasAttribute("class") ? "class" : "classname"));
}

// The text as the writer spells it, so that a sample may write <a></a>.
std::string canonical(const std::string& text)
{
    const Xml element = Xml::parse(QByteArray::fromStdString(text));
    return element ? element.write().toStdString() : "not well-formed: " + text;
}

std::string written(const XMLCloneable& model)
{
    const Xml element = model.writeXML(Xml("test"));
    return element ? element.write().toStdString() : "";
}

bool read(XMLCloneable& model, const std::string& received)
{
    if (received[0] == '<')
        return model.parseXML(Xml::parse(QByteArray::fromStdString(received)));
    ByteReader bytes(QByteArray::fromHex(QByteArray::fromStdString(received)));
    return as<DataSerializable>(&model)->parseData(bytes) && bytes.left() == 0;
}

// Collects each element inside this one.
void collect(const Xml& element, std::vector<Xml>& all)
{
    for (const Xml& child : elements(element)) {
        all.push_back(child);
        collect(child, all);
    }
}

// Copies of the element that each lack one part: an attribute, an element inside it, the content of one, or
// the class of one.
std::vector<Xml> withoutAPart(const Xml& whole)
{
    std::vector<Xml> results;
    std::vector<Xml> all = {whole};
    collect(whole, all);
    const auto change = [&](std::size_t place, const auto& takeOut) {
        std::vector<Xml> copies = {whole.clone()};
        collect(copies.front(), copies);
        takeOut(copies[place]);
        results.push_back(copies.front());
    };
    for (const auto& attribute : whole.attributes())
        change(0, [&](Xml& element) { element.setAttribute(attribute.first.c_str(), Text()); });
    for (std::size_t i = 1; i < all.size(); ++i) {
        change(i, [](Xml& element) { element.detach(); });
        change(i, [](Xml& element) { element.removeChildren(); });
        if (all[i].hasAttribute("class"))
            change(i, [](Xml& element) { element.setAttribute("class", u"unknown"); });
    }
    return results;
}

class WireTextsTest : public testing::TestWithParam<std::string>
{};

std::vector<std::string> files()
{
    std::vector<std::string> names;
    for (const QString& name : QDir(QStringLiteral(WIRE_TEXTS)).entryList({QStringLiteral("*.txt")}))
        names.push_back(name.toStdString());
    return names;
}

}  // namespace

TEST_P(WireTextsTest, AreWrittenAsTheyWereRead)
{
    registerModels();
    for (const Sample& sample : readSamples(GetParam())) {
        SCOPED_TRACE(GetParam() + ":" + std::to_string(sample.line));
        const Ref<Object> object = Class2::newInstance(classOf(sample));
        auto* model = as<XMLCloneable>(object);
        ASSERT_TRUE(model) << "no model of class " << classOf(sample);

        EXPECT_TRUE(read(*model, sample.received));
        const std::string first = written(*model);
        EXPECT_EQ(first, canonical(sample.written));
        EXPECT_NO_THROW(platform::textOf(object)) << "in a trace";
        // Only elements are compared, as binary data can hold what no element can, such as an empty text.
        if (sample.received[0] == '<')
            EXPECT_EQ(written(*as<XMLCloneable>(model->clone())), first) << "in the copy";
    }
}

// A server of another version may leave out or cut parts that ours always sends.
TEST_P(WireTextsTest, MayLackAnyOfTheirParts)
{
    registerModels();
    for (const Sample& sample : readSamples(GetParam())) {
        SCOPED_TRACE(GetParam() + ":" + std::to_string(sample.line));
        const auto newModel = [&] { return Class2::newInstance(classOf(sample)); };
        if (sample.received[0] != '<') {
            const QByteArray bytes = QByteArray::fromHex(QByteArray::fromStdString(sample.received));
            for (int size = 0; size < bytes.size(); ++size) {
                ByteReader cut(bytes.first(size));
                EXPECT_THROW(as<DataSerializable>(newModel())->parseData(cut), platform::ReadError) << size;
            }
            continue;
        }
        for (const Xml& element : withoutAPart(Xml::parse(QByteArray::fromStdString(sample.received)))) {
            SCOPED_TRACE(element.write().toStdString());
            const Ref<Object> model = newModel();
            as<XMLCloneable>(model)->parseXML(element);
            EXPECT_NO_THROW(as<XMLCloneable>(model)->clone());
            EXPECT_NO_THROW(platform::textOf(model));

            // The element reads the same in a document, and again and again, as in a tree that was built.
            const std::string first = written(*as<XMLCloneable>(model));
            const Xml document = Xml::parse("<all>" + element.write().repeated(3) + "</all>");
            for (const Xml& same : elements(document)) {
                const Ref<Object> another = newModel();
                as<XMLCloneable>(another)->parseXML(same);
                EXPECT_EQ(written(*as<XMLCloneable>(another)), first);
            }
        }
    }
}

TEST(WireTextFilesTest, HoldEveryModelThatTheServerNames)
{
    registerModels();
    std::set<std::string> found;
    for (const std::string& file : files()) {
        for (const Sample& sample : readSamples(file))
            found.insert(classOf(sample));
    }
    for (const platform::ClassInfo* type : Class2::classes()) {
        const bool isModel =
            type->name.starts_with("quorvane.fl.data.") || type->name.starts_with("quorvane.fl.info.");
        if (isModel && type->isA(XMLCloneable::kClass) && !found.contains(std::string(type->serverName())))
            ADD_FAILURE() << "no text for " << type->serverName();
    }
}

INSTANTIATE_TEST_SUITE_P(Models, WireTextsTest, testing::ValuesIn(files()),
                         [](const auto& info) { return info.param.substr(0, info.param.find('.')); });
