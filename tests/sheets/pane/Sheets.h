/*
 * Builds text and container elements for scripted sheets, and compares a sent event with expected
 * pairs of key and text.
 */
#pragma once

#include "tests/sheets/support/ScriptedSheet.h"

namespace mobile::script {

inline Element text(const Word& name, const platform::Rect& pixels = {10, 10, 120, 30},
                    const Word& words = {})
{
    // Only null words bring the default, so a text named "A" reads "Text of A".
    return withLook(infoAt("Text", name, pixels), {})
        .addTexts({{"text", words.isNull() ? Word(QStringLiteral("Text of ") + name) : words}});
}

inline Element container(const Word& kind, const Word& name, const QStringList& children)
{
    return info(kind, name, {0, 0, 4, 1}).addList("assemblies", "assembly", children);
}

inline testing::AssertionResult says(const Sent& event, Words expected)
{
    // Stops at the first pair that differs and reports what was sent; no pairs at all succeed.
    for (const auto& [key, text] : expected) {
        if (event.text(key) != text)
            return testing::AssertionFailure()
                   << qPrintable(key) << " is \"" << qPrintable(event.text(key)) << '"';
    }
    return testing::AssertionSuccess();
}

}  // namespace mobile::script
