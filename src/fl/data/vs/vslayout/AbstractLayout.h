#pragma once

#include "fl/data/vs/vslayout/DeviceInfo.h"

namespace fl {

class PrintInfo;
class VSAssemblyInfo;
class VSAssemblyLayout;

// Where the objects of a viewsheet stand, other than on the sheet itself.
class AbstractLayout : public XMLCloneable, public AssetObject
{
    CLASS_NAME(AbstractLayout, XMLCloneable, "quorvane.fl.data.vs.vslayout.AbstractLayout",
               "quorvane.uql.viewsheet.vslayout.AbstractLayout")
public:
    using Entries = List<Ref<VSAssemblyLayout>>;

    AbstractLayout();

    const Text& getID() const { return id_; }
    void setID(const Text& id) { id_ = id; }
    // NaN when unset.
    double getScaleFont() const { return scaleFont_; }
    void setScaleFont(double scale) { scaleFont_ = scale; }
    // Whether a page lies on its long side.
    bool isHorizontalScreen() const { return isHorizontal_; }
    void setHorizontalScreen(bool flag) { isHorizontal_ = flag; }

    // An entry for each object that the layout places. A page also has some outside its body.
    virtual Entries getVSAssemblyLayouts(bool inBodyOnly = false) const { return entries_; }
    void setVSAssemblyLayouts(const Entries& entries) { entries_ = entries; }
    void addVSAssemblyLayout(const Ref<VSAssemblyLayout>& entry) { entries_->add(entry); }
    void removeVSAssemblyLayout(const Ref<VSAssemblyLayout>& entry) { remove(entries_, entry); }
    bool containAssembly(const Text& name) const { return bool(getVSAssemblyLayout(name)); }
    // None when the layout doesn't place that object.
    Ref<VSAssemblyLayout> getVSAssemblyLayout(const Text& name) const;

    // The names of the sheet's objects when the author last opened the layout. An object that is missing is
    // new.
    const List<Text>& getObjectList() const { return objects_; }
    void setObjectList(const std::vector<Ref<VSAssemblyInfo>>& objects);
    // Follows an object to its new name.
    void renameLayout(const Text& from, const Text& to);

protected:
    void describe(Fields& f) override;
    static void remove(const Entries& entries, const Ref<VSAssemblyLayout>& entry);

private:
    Text id_;
    double scaleFont_ = kNaN;
    bool isHorizontal_ = false;
    Entries entries_;
    List<Text> objects_;
};

// A layout for the screens of some devices.
class ViewsheetLayout : public AbstractLayout, public platform::HasText
{
    CLASS_NAME(ViewsheetLayout, AbstractLayout, "quorvane.fl.data.vs.vslayout.ViewsheetLayout",
               "quorvane.uql.viewsheet.vslayout.ViewsheetLayout")
public:
    using Devices = List<Ref<DeviceInfo>>;

    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }
    bool isScaleToScreen() const { return scalesToScreen_; }
    void setScaleToScreen(bool flag) { scalesToScreen_ = flag; }
    bool isFitToWidth() const { return fitsToWidth_; }
    void setFitToWidth(bool flag) { fitsToWidth_ = flag; }
    bool isMobileOnly() const { return isMobileOnly_; }
    void setMobileOnly(bool flag) { isMobileOnly_ = flag; }
    const List<Text>& getDeviceIds() const { return deviceIds_; }
    void setDeviceIds(const List<Text>& ids) { deviceIds_ = ids; }
    bool isContainDevice(const DeviceInfo& device) const { return deviceIds_->contains(device.getId()); }

    // The widths of its devices together. Devices that aren't known don't count.
    LayoutBounds getLayoutBounds(const Devices& devices) const;
    static LayoutBounds createLayoutBounds(const List<Text>& ids, const Devices& devices);

    Text toText() const override { return name_; }

protected:
    void describe(Fields& f) override;

private:
    Text name_;
    bool scalesToScreen_ = true;
    bool fitsToWidth_ = true;
    bool isMobileOnly_ = true;
    List<Text> deviceIds_ = make<ListObject<Text>>();
};

// A layout for paper, with a header and a footer on each page.
class PrintLayout : public AbstractLayout
{
    CLASS_NAME(PrintLayout, AbstractLayout, "quorvane.fl.data.vs.vslayout.PrintLayout",
               "quorvane.uql.viewsheet.vslayout.PrintLayout")
public:
    explicit PrintLayout(const Ref<PrintInfo>& page = {});

    const Ref<PrintInfo>& getPrintInfo() const { return page_; }
    void setPrintInfo(const Ref<PrintInfo>& page) { page_ = page; }
    const Entries& getHeaderLayouts() const { return header_; }
    void setHeaderLayouts(const Entries& entries) { header_ = entries; }
    void addHeaderLayout(const Ref<VSAssemblyLayout>& entry) { header_->add(entry); }
    void removeHeaderLayout(const Ref<VSAssemblyLayout>& entry) { remove(header_, entry); }
    const Entries& getFooterLayouts() const { return footer_; }
    void setFooterLayouts(const Entries& entries) { footer_ = entries; }
    void addFooterLayout(const Ref<VSAssemblyLayout>& entry) { footer_->add(entry); }
    void removeFooterLayout(const Ref<VSAssemblyLayout>& entry) { remove(footer_, entry); }

    // A new list, of the body, the header and the footer, unless the body alone is asked for.
    Entries getVSAssemblyLayouts(bool inBodyOnly = false) const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<PrintInfo> page_;
    Entries header_;
    Entries footer_;
};

}  // namespace fl
