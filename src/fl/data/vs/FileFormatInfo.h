#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// What to export of a viewsheet, and as what.
class FileFormatInfo : public XMLCloneable, public AssetObject, public platform::HasText
{
    CLASS_NAME(FileFormatInfo, XMLCloneable, "quorvane.fl.data.vs.FileFormatInfo",
               "quorvane.uql.viewsheet.FileFormatInfo")
public:
    static constexpr int EXPORT_TYPE_EXCEL = 0;
    static constexpr int EXPORT_TYPE_POWERPOINT = 1;
    static constexpr int EXPORT_TYPE_PDF = 2;
    static constexpr int EXPORT_TYPE_SNAPSHOT = 3;

    double getFormat() const { return type_; }
    void setFormat(double type) { type_ = type; }
    // The present view and these bookmarks, by the labels that the user sees.
    bool isIncludingCurrent() const { return includesCurrent_; }
    void setIncludingCurrent(bool flag) { includesCurrent_ = flag; }
    const List<Text>& getSelectedBookmarks() const { return bookmarks_; }
    void setSelectedBookmarks(const List<Text>& bookmarks) { bookmarks_ = bookmarks; }
    // Whether the file looks as the screen does. Otherwise tables and charts show whole.
    bool isMatchLayout() const { return matchesLayout_; }
    void setMatchLayout(bool flag) { matchesLayout_ = flag; }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    double type_ = EXPORT_TYPE_EXCEL;
    bool includesCurrent_ = true;
    List<Text> bookmarks_;
    bool matchesLayout_ = true;
};

}  // namespace fl
