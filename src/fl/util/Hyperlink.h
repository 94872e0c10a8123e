#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// The link of an object, a table cell or a chart field.
class Hyperlink : public XMLCloneable, public platform::HasEquals, public platform::HasText
{
    CLASS_NAME(Hyperlink, XMLCloneable, "quorvane.fl.util.Hyperlink")
public:
    static constexpr int REPORT_LINK = 0;
    static constexpr int WEB_LINK = 1;
    static constexpr int ARCHIVE_LINK = 2;
    static constexpr int DRILL_LINK = 4;
    static constexpr int VIEWSHEET_LINK = 8;

    struct Parameter
    {
        Text label;   // the parameter's name
        Text label2;  // the label of the field that feeds it; not compared
        Text data;    // the name of that field
        Text type;    // the data type, only in `paraArray2`

        friend bool operator==(const Parameter& a, const Parameter& b)
        {
            return a.label == b.label && a.data == b.data && a.type == b.type;
        }
    };

    explicit Hyperlink(const Text& link = {}) : link(link) {}

    Text link;
    Text targetFrame;
    Text tooltip;
    // A bookmark to open in the target, and the user that it belongs to.
    Text bookmarkName;
    Text bookmarkUser;
    std::vector<Parameter> paraArray;
    std::vector<Parameter> paraArray2;
    // Whether the current parameters and selections are sent to the target.
    bool sendParameters = false;
    bool sendSelectionParameters = false;
    bool disablePrompting = false;
    double linkType = kNaN;
    bool isSnapshot = false;

    bool equals(const Value& other) const override;
    Text toText() const override { return link; }

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
