#pragma once

#include "sample/kit/events/Session.h"
#include "sample/kit/wire/HttpServer.h"

namespace sample {

// A request for a picture or a file of an open sheet, or one that brings a file.
struct Transfer
{
    // Of the address; empty when missing.
    std::function<QString(const Word& name)> parameter;
    const QByteArray& body;
    Store& store;
    const Sheet& sheet;
};

// Throws a `Fault` for what there isn't.
HttpAnswer answerTo(const Transfer& transfer);

}  // namespace sample
