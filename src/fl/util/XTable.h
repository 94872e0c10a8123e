#pragma once

#include "fl/Platform.h"

namespace fl {

// A source of tabular data.
class XTable
{
public:
    // Whether there is a row at this index.
    virtual bool moreRows(int row) const = 0;
    virtual int getRowCount() const = 0;
    virtual int getColCount() const = 0;
    virtual int getHeaderRowCount() const = 0;
    virtual int getHeaderColCount() const = 0;
    virtual int getTrailerRowCount() const = 0;
    virtual int getTrailerColCount() const = 0;

    virtual Value getObject(int row, int col) const = 0;
    virtual void setObject(int row, int col, const Value& value) = 0;
    // The data type of a column, as XSchema names it.
    virtual Text getColType(int col) const = 0;
    virtual void dispose() = 0;
    virtual Text getColumnIdentifier(int col) const = 0;
    virtual void setColumnIdentifier(int col, const Text& identifier) = 0;

protected:
    ~XTable() = default;
};

// Checks names that the user types into the formula editor.
class NameValidater
{
public:
    virtual bool isNameValid(const Value& object) const = 0;

protected:
    ~NameValidater() = default;
};

}  // namespace fl
