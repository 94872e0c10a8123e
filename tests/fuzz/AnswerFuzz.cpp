/*
 * Feeds random answers to an AssetCommand, as binary data or as XML, and checks each command that
 * comes out of them. The callback does the checking, so it is set before anything is parsed. An
 * input that can't be read is no failure; an abort is.
 */
#include "fl/Class2.h"
#include "fl/control/vs/command/SessionCommands.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/ws/WorksheetCommand.h"
#include "fl/control/ws/command/MessageCommand.h"
#include "fl/data/AssetEntry.h"
#include "fl/util/ItemList.h"
#include "fl/util/ItemMap.h"

#include <cstdlib>

using namespace fl;

namespace {

// Returns true just so that it can fill a static variable, which makes it run once per process,
// before the first input is parsed.
bool registerClasses()
{
    Class2::addClass<AssetEntry>();
    Class2::addClass<AssetCommand>();
    Class2::addClass<AssetEvent>();
    Class2::addClass<ContinueCommand>();
    Class2::addClass<GridCommand>();
    Class2::addClass<ItemList>();
    Class2::addClass<ItemMap>();
    Class2::addClass<MessageCommand>();
    Class2::addClass<OnClickEvent>();
    Class2::addClass<PropertyDataCommand>();
    Class2::addClass<WorksheetCommand>();
    return true;
}

QByteArray write(const AssetCommand& command)
{
    return command.writeXML(Xml("fuzz")).write();
}

}  // namespace

// An answer of the server: the first byte says whether it is in binary form. A command that was read can be
// copied; from the first copy on nothing is lost.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    static const bool isReady = registerClasses();
    if (!isReady || size == 0)
        return 0;
    const QByteArray answer(data + 1, qsizetype(size - 1));
    const auto root = make<AssetCommand>();
    root->setCallback([](const Ref<AssetCommand>& command) {
        const Ref<AssetCommand> copy = cloneOf(command);
        // Compares a copy with its own copy, not with the command, as the first copy may still
        // lose something.
        if (write(*cloneOf(copy)) != write(*copy))
            std::abort();
    });
    // The lowest bit decides: an input that starts with the character 1 (0x31) is binary, one with
    // 0 (0x30) is XML.
    if (data[0] & 1) {
        ByteReader bytes(answer);
        try {
            root->parseData(bytes);
        } catch (const platform::ReadError&) {
            // A reader that throws must also remember its failure.
            if (!bytes.hasFailed())
                std::abort();
        }
    } else {
        root->parseXML(Xml::parse(answer));
    }
    return 0;
}
