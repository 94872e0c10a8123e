#include "fl/control/AssetCommand.h"

#include "fl/util/Elements.h"
#include "fl/util/XMLTool.h"

namespace fl {

void AssetCommand::addCommand(const Ref<AssetCommand>& command)
{
    if (!command)
        return;
    commands_.push_back(command);
    callback_(command);
}

void AssetCommand::removeCommand(int index)
{
    if (index >= 0 && index < getCommandCount())
        commands_.erase(commands_.begin() + index);
}

void AssetCommand::clear()
{
    AssetContainer::clear();
    commands_.clear();
}

void AssetCommand::writeContents(Xml element) const
{
    const Xml commands = element.append("commands");
    for (const Ref<AssetCommand>& command : commands_)
        command->writeXML(commands);
}

bool AssetCommand::parseContents(const Xml& element)
{
    for (const Xml& command : named(element.child("commands"), "assetContainer")) {
        // A command that can't be read is left out; the rest of the answer still runs.
        platform::guarded([&] { addCommand(Tool::createObject<AssetCommand>(command)); });
    }
    return true;
}

bool AssetCommand::parseContents2(ByteReader& bytes)
{
    const int count = bytes.readCount(6);
    // A command without others in binary form follows whole as its element, those others included.
    if (count == 0)
        XMLTool::parseXMLSerializableData(bytes, *this);
    for (int i = 0; i < count; ++i)
        addCommand(Ref<AssetCommand>(dynamic_cast<AssetCommand*>(XMLTool::readObject(bytes).get())));
    return true;
}

}  // namespace fl
