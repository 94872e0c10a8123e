#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// How the server reads a data file into a table.
class CSVInfo : public XMLCloneable, public AssetObject, public platform::HasEquals, public platform::HasText
{
    CLASS_NAME(CSVInfo, XMLCloneable, "quorvane.fl.data.ws.CSVInfo", "quorvane.report.composition.CSVInfo")
public:
    bool isRemoveQuotationMark() const { return removesQuotes_; }
    void setRemoveQuotationMark(bool remove) { removesQuotes_ = remove; }
    const Text& getDelimiter() const { return delimiter_; }
    void setDelimiter(const Text& delimiter) { delimiter_ = delimiter; }
    const Text& getEncode() const { return encoding_; }
    void setEncode(const Text& encoding) { encoding_ = encoding; }
    bool isFirstRowAsHeader() const { return hasHeader_; }
    void setFirstRowAsHeader(bool header) { hasHeader_ = header; }
    bool isUnpivot() const { return unpivot_; }
    void setUnpivot(bool unpivot) { unpivot_ = unpivot; }
    int getHeaderColCount() const { return headerColumns_; }
    void setHeaderColCount(int count) { headerColumns_ = count; }
    const Text& getFileType() const { return fileType_; }
    void setFileType(const Text& type) { fileType_ = type; }
    // The sheet to read, and all that the file has, which only the server says.
    const Text& getSheet() const { return sheet_; }
    void setSheet(const Text& sheet) { sheet_ = sheet; }
    const Text& getSheets() const { return sheets_; }

    // Compares all that goes to the server.
    bool equals(const Value& other) const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    bool removesQuotes_ = false;
    Text delimiter_;
    Text encoding_;
    bool hasHeader_ = false;
    bool unpivot_ = false;
    std::int32_t headerColumns_ = 1;
    Text fileType_;
    Text sheet_;
    Text sheets_;
};

}  // namespace fl
