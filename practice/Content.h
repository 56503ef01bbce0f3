#pragma once
#include <map>
#include <string>

#include "engine/Value.h"

namespace Practice {

// What the client downloads besides tables and texts: a folder of files that are named by their
// paths in it.
//
//   android/X.json    the asset bundle X; "needs" lists the bundles that it depends on
//   raw/json/X.json   JSON for the client
//   others            bytes as they are
//
// Characters, faces and icons that the tables speak of get plain assets where the folder has none,
// so a new row needs no file. The lists of all bundles and assets are made here too.
std::map<std::string, std::string> ReadContent(const std::string& folder,
                                               const Engine::Value& tables);

}  // namespace Practice
