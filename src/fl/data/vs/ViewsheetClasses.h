#pragma once

namespace fl {

// Makes the formats, infos and values of viewsheets known by the names that the server uses for them.
void registerViewsheetClasses();

}  // namespace fl
