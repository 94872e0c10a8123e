/*
 * Reads random bytes as a block of rows, changes it as a form would and then asks for everything
 * about each cell. Bytes that can't be read end the run quietly. After a good read, a missing cell
 * or missing hyperlinks abort, wherever in the block they are.
 */
#include "fl/data/DataClasses.h"
#include "fl/data/vs/ViewsheetClasses.h"
#include "fl/data/vs/table/VSTableLens.h"
#include "platform/data/ByteReader.h"

#include <cstdlib>

using namespace fl;

// A block of rows. One that was read answers for all its cells, and takes what a form does to it.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    static const bool isReady = (registerDataClasses(), registerViewsheetClasses(), true);
    const auto lens = make<VSTableLens>();
    ByteReader bytes(QByteArray(data, qsizetype(size)));
    try {
        if (!isReady || !lens->parseData(bytes))
            return 0;
    } catch (const platform::ReadError&) {
        return 0;
    }

    lens->addRow(1);
    // A block may have no columns, and then there is no first cell to edit.
    if (lens->getCell(0, 0))
        lens->editCell(0, 0, u"x");
    lens->deleteRow(0);
    for (int row = 0; row < lens->getRowCount(); ++row) {
        // Counts rows from the start of the table, while the calls below count from the start of
        // the block.
        lens->getLineCount(lens->getStart() + row);
        for (int col = 0; col < lens->getColCount(); ++col) {
            if (!lens->getCell(row, col) || !lens->getHyperlinks(row, col))
                std::abort();
            lens->getFormat(row, col);
            lens->getTableDataPath(row, col);
            lens->getHyperlink(row, col);
        }
    }
    return 0;
}
