#include "fl/data/ws/CSVInfo.h"

#include "fl/util/Fields.h"

#include <tuple>

namespace fl {

bool CSVInfo::equals(const Value& other) const
{
    const auto options = [](const CSVInfo& i) {
        return std::tie(i.removesQuotes_, i.delimiter_, i.encoding_, i.hasHeader_, i.unpivot_,
                        i.headerColumns_, i.fileType_, i.sheet_);
    };
    const auto info = other.object<CSVInfo>();
    return info && options(*info) == options(*this);
}

Text CSVInfo::toText() const
{
    return u"CSVInfo[ encode=" + textOf(encoding_) + u", delimiter=" + textOf(delimiter_) +
           u", firstRowAsHeader=" + textOf(hasHeader_) + u", removeQuotationMark=" + textOf(removesQuotes_) +
           u", unpivot=" + textOf(unpivot_) + u", hcol=" + textOf(headerColumns_) + u"]";
}

void CSVInfo::describe(Fields& f)
{
    f.required("invalid CSV info found").plainElement("CSVInfo");
    f.attribute("removeQuotationMark", removesQuotes_);
    f.attribute("delimiter", delimiter_);
    f.attribute("encode", encoding_);
    f.attribute("firstRowAsHeader", hasHeader_);
    f.attribute("unpivot", unpivot_);
    f.attribute("hcol", headerColumns_);
    f.attribute("type", fileType_, u"DELIMITED");
    f.attribute("sheet", sheet_);
    f.received().attribute("sheets", sheets_);
}

}  // namespace fl
