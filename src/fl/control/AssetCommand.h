#pragma once

#include "fl/control/AssetContainer.h"

#include <vector>

namespace fl {

class AnalyzerContext;
class GridContext;

// A message from the server. The answer to an event is one root command, which holds the others in order;
// each is handed to the root's callback before the next one is read, so it finds the effects of those before
// it.
class AssetCommand : public AssetContainer
{
    CLASS_NAME(AssetCommand, AssetContainer, "quorvane.fl.control.AssetCommand",
               "quorvane.report.composition.AssetCommand")
public:
    // Carries the command out on the application.
    virtual void execute(AnalyzerContext& context) {}

    void setCallback(Callback<Ref<AssetCommand>> callback) { callback_ = std::move(callback); }
    bool isSuccessful() const { return !(getText(u"successful") == u"false"); }

    int getCommandCount() const { return int(commands_.size()); }
    const Ref<AssetCommand>& getCommand(int index) const { return commands_.at(std::size_t(index)); }
    void addCommand(const Ref<AssetCommand>& command);
    void removeCommand(int index);
    void clear() override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
    bool parseContents2(ByteReader& bytes) override;

private:
    std::vector<Ref<AssetCommand>> commands_;
    Callback<Ref<AssetCommand>> callback_;
};

// A command for one sheet.
class GridCommand : public AssetCommand
{
    CLASS_NAME(GridCommand, AssetCommand, "quorvane.fl.control.GridCommand",
               "quorvane.report.composition.command.GridCommand")
public:
    using AssetCommand::execute;
    virtual void execute(GridContext& sheet) {}

    Text getID() const { return getText(u"__ID__"); }
    void setID(const Text& id) { putObject(u"__ID__", id); }
};

// Marks a command that brings data to whoever sent the event.
class DataCommand : public virtual AssetObject
{
public:
    virtual Value getData() const = 0;

protected:
    ~DataCommand() = default;
};

}  // namespace fl
