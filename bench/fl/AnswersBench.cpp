/*
 * Makes answers as XML and in binary form, packs them, and compares the time of `carryOut`, the
 * program's own way through them, with that of `readBare`. Before anything is timed,
 * `compareAnswer` carries the answer out once and aborts unless the callback came once for each
 * command, so that a ratio can't come from an answer read in part.
 */
#include "bench/Ratio.h"
#include "fl/Class2.h"
#include "fl/control/AssetCommand.h"

#include <pugixml.hpp>
#include <random>
#include <zlib.h>

#include <QtEndian>

using namespace fl;

// Answers of the server, from the packed bytes to the last command carried out, against the bare inflater and
// the bare parser on the same bytes.

namespace {

// Raised by the callback in `carryOut`. It is set to 0 before the check and just goes on growing
// during the timed runs.
int carriedOut = 0;

class Step : public AssetCommand
{
    CLASS_NAME(Step, AssetCommand, "quorvane.bench.Step",
               "quorvane.analytic.composition.command.AddObjectStep")
public:
    void execute(AnalyzerContext&) override {}
};

// Words as names and values have them, so that they pack as real answers do.
QByteArray words(std::mt19937& random, int size)
{
    QByteArray text;
    // Adds a word of 2 to 9 letters and one space or digit at a time, so the text may grow too
    // long and is cut to the exact size below.
    while (text.size() < size) {
        for (unsigned letter = 2 + random() % 8; letter > 0; --letter)
            text += char('a' + random() % 26);
        text += random() % 4 ? ' ' : char('0' + random() % 10);
    }
    text.truncate(size);
    return text;
}

template <class T>
QByteArray number(T value)
{
    char bytes[sizeof(T)];
    qToBigEndian(value, bytes);
    return {bytes, sizeof(T)};
}

QByteArray utf(const QByteArray& text)
{
    // The length takes two bytes, so a text may have at most 65,535; the longest here has 33,000.
    // "key0" becomes 0, 4 and its four letters.
    return number(quint16(text.size())) + text;
}

struct Answer
{
    QByteArray plain;
    // In binary form each command ends with an element.
    int elements = 0;
    // Packed from `plain` when the initialiser leaves it out, so it must stay declared after
    // `plain`.
    QByteArray packed = platform::deflate(plain);
};

constexpr int kKeys = 3;
const QByteArray kElement = "<assetContainer/>";

Answer xmlAnswer(int commands, int textSize)
{
    std::mt19937 random(1);
    QByteArray text =
        "<xmlMessage><head><__successful__>true</__successful__></head><body><assetContainer><commands>";
    for (int i = 0; i < commands; ++i) {
        text += "<assetContainer class=\"" + QByteArray(Step::kClass.serverName().data()) + "\">";
        for (int key = 0; key < kKeys; ++key)
            text += "<pairEntry><key>key" + QByteArray::number(key) +
                    "</key><value string=\"true\" class=\"java.lang.String\">" + words(random, textSize) +
                    "</value></pairEntry>";
        text += "</assetContainer>";
    }
    return {.plain = text + "</commands></assetContainer></body></xmlMessage>"};
}

Answer binaryAnswer(int commands, int textSize)
{
    std::mt19937 random(1);
    // `carryOut` takes the first byte with `readFlag` before `parseData` gets the rest. The second
    // number is how many commands follow.
    QByteArray bytes = '\1' + number(qint32(0)) + number(qint32(commands));
    for (int i = 0; i < commands; ++i) {
        bytes += utf(QByteArray(Step::kClass.serverName().data())) + number(qint32(kKeys));
        for (int key = 0; key < kKeys; ++key)
            bytes += utf("key" + QByteArray::number(key)) + '\1' + utf(words(random, textSize));
        bytes += number(qint32(0)) + number(qint32(1)) + utf(kElement);
    }
    return {.plain = bytes, .elements = commands};
}

void parseBare(QByteArray& bytes)
{
    pugi::xml_document document;
    // The parser writes into the buffer, so callers must pass bytes of their own that they can
    // spare.
    document.load_buffer_inplace(bytes.data(), std::size_t(bytes.size()));
}

void readBare(const Answer& answer)
{
    QByteArray plain(answer.plain.size(), Qt::Uninitialized);
    // Goes in as the room there is and comes back as the number of bytes written.
    uLongf size = uLongf(plain.size());
    uncompress(reinterpret_cast<Bytef*>(plain.data()), &size,
               reinterpret_cast<const Bytef*>(answer.packed.constData()), uLong(answer.packed.size()));
    if (answer.elements == 0)
        parseBare(plain);
    for (int i = 0; i < answer.elements; ++i) {
        // A copy for each round: the parser changes it, and `data()` detaches it first, so
        // `kElement` stays as it is.
        QByteArray element = kElement;
        parseBare(element);
    }
}

void carryOut(const Answer& answer)
{
    const QByteArray plain = platform::inflate(answer.packed);
    const Ref<AssetCommand> root = make<AssetCommand>();
    root->setCallback([&](const Ref<AssetCommand>& command) {
        // Takes the command off the root as soon as it is reported, so that they don't gather
        // there.
        root->removeCommand(0);
        ++carriedOut;
    });
    if (answer.elements > 0) {
        ByteReader bytes(plain);
        bytes.readFlag();
        root->parseData(bytes);
    } else {
        // The commands hang below the first element of `body`; the head is passed over.
        root->parseXML(Xml::parse(plain).child("body").firstElement());
    }
}

void compareAnswer(const char* what, const Answer& answer, int commands)
{
    Class2::addClass<Step>();
    carriedOut = 0;
    carryOut(answer);
    if (carriedOut != commands)
        std::abort();
    // The outer functions prepare nothing; only the inner ones are timed. Carrying an answer out
    // may take three times as long as the bare reading.
    bench::compare(
        what, 3.0, [&] { return [&] { carryOut(answer); }; }, [&] { return [&] { readBare(answer); }; });
}

}  // namespace

BENCH(answersOfManyCommands)
{
    compareAnswer("10,000 commands as XML", xmlAnswer(10'000, 40), 10'000);
    compareAnswer("10,000 commands in binary form", binaryAnswer(10'000, 40), 10'000);
}

BENCH(answersOfTwentyMegabytes)
{
    // 200 commands with three values of 33,000 letters are 19.8 MB of text, while the case above
    // has 1.2 MB in far more commands. So one shows the cost of a command, the other that of a
    // byte.
    compareAnswer("20 MB as XML", xmlAnswer(200, 33'000), 200);
    compareAnswer("20 MB in binary form", binaryAnswer(200, 33'000), 200);
}
