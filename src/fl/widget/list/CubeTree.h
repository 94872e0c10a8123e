#pragma once

#include "fl/control/Contexts.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/widget/list/Tree2.h"

namespace fl {

class SourceInfo;

// An object of a viewsheet that can be bound to data.
class IBoundObject
{
public:
    // The full name, which includes the viewsheets that it is embedded in: "Sheet1.Chart1".
    virtual Text getName() const = 0;
    // Its own binding pane, or none.
    virtual Observer getBindingPane() const { return {}; }

protected:
    ~IBoundObject() = default;
};

// A pane that binds an object. As a `WSObserver`, it also hears how its actions ended.
class IBindingPane
{
public:
    virtual IRef<IBoundObject> getBoundObject() const = 0;

protected:
    ~IBindingPane() = default;
};

// The tree of data sources beside the object that is being bound. It shows worksheets, tables, models, cubes
// with their dimensions and measures, columns and calculated fields. Its menu turns columns into dimensions
// or measures, and works on calculated fields.
class CubeTree : public Tree2
{
    CLASS_NAME(CubeTree, Tree2, "quorvane.fl.widget.CubeTree")
public:
    static constexpr int CONVERT_TO_MEASURE = 1;
    static constexpr int CONVERT_TO_DIMENSION = 2;

    CubeTree();

    // With `refresh`, the tree shows the model at once.
    void setModel(const Ref<AssetTreeModel>& model, bool refresh = true);
    Ref<AssetEntry> getEntry(const Text& id) const { return model_ ? model_->getEntry(id) : nullptr; }
    Ref<AssetEntry> getEntry2(const Xml& item) const { return getEntry(item.attribute("data")); }
    Ref<AssetTreeNode> getNode(const Text& id) const { return model_ ? model_->getNode(id) : nullptr; }
    Ref<AssetTreeNode> getNode(const Xml& item) const { return getNode(item.attribute("data")); }
    Ref<AssetEntry> getSelectedEntry() const { return getEntry2(selectedNode()); }
    // The level of an entry in its hierarchy; -1 when it has none.
    double getLevelNo(const Text& id) const;
    // The table that an item belongs to. The entry may name one in a property, which can be ignored.
    static Text getTableName(const Xml& item, const AssetTreeModel& model, bool ignoresProperty = false);

    // From the context it learns which object is being bound, and by which pane.
    void setContext(const Ref<AnalyzerContext>& context);
    Ref<AnalyzerContext> getContext() const { return context_.lock(); }

    // The menu is empty unless conversion is enabled and has a function.
    bool isConvertEnabled() const { return convertEnabled_; }
    void setConvertEnabled(bool enabled) { convertEnabled_ = enabled; }
    using ConvertFunction = std::function<void(int code, const Xml& item)>;
    void setConvertFunc(ConvertFunction function) { convert_ = std::move(function); }

    // Opens the branches of a source and scrolls there. For a cube, only branches with one of the entries are
    // opened.
    void expandCurrent(const Ref<SourceInfo>& source, const std::vector<Ref<AssetEntry>>& entries = {},
                       const Text& tableName = {}, bool openAll = false);
    // Handles a key that was pressed elsewhere.
    void processKeyDown(const platform::KeyEvent& event);

    // These are only stored for the pane.
    bool isHaveValidSource() const { return validSource_; }
    void setHaveValidSource(bool valid) { validSource_ = valid; }
    const Ref<SourceInfo>& getCurrentSource() const { return currentSource_; }
    void setCurrentSource(const Ref<SourceInfo>& source) { currentSource_ = source; }

protected:
    void createChildren() override;

private:
    Name iconOf(const Xml& item) const;
    Name columnIcon(const AssetEntry& entry) const;
    Name folderIcon(const AssetEntry& entry, const Xml& item) const;
    void fillMenu();
    void addConversion(const AssetEntry& entry);
    void opened(platform::TreeEvent& event);
    void scrollTo(const Xml& item);
    void openWithParents(Xml item);
    void openCube(const Text& name, const std::vector<Ref<AssetEntry>>& entries);
    void openTable(const Text& source, const Text& tableName);
    void openFirst();

    Ref<AssetTreeModel> model_;
    Weak<AnalyzerContext> context_;
    Text objectName_;
    Weak<Object> observer_;
    ConvertFunction convert_;
    Ref<SourceInfo> currentSource_;
    bool convertEnabled_ = false;
    bool validSource_ = true;
};

}  // namespace fl
