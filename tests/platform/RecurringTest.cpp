/*
 * Checks that sharedText gives the same text as plain decoding, for empty, long, non-ASCII and
 * very many inputs.
 */
#include "platform/base/Recurring.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(Recurring, GivesWhatTheBytesReadAs)
{
    const QString longest(30, u'x');
    // The second round asks again for texts that the many numbers may have pushed out.
    for (int round = 0; round < 2; ++round) {
        EXPECT_TRUE(sharedText("").isEmpty());
        for (const QString& text : {longest, longest + u'y', QStringLiteral("\u00E4\u20AC")})
            EXPECT_EQ(sharedText(text.toStdString()), Text(text));
        // More than are kept.
        for (int i = 0; i < 2000; ++i)
            ASSERT_EQ(sharedText(std::to_string(i)), Text(QString::number(i)));
    }
}
