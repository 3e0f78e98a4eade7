// The configuration of research.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace collegeDesRead {

std::string getName(const Value& tid);
std::string getDes(const Value& tid);
std::string getIcon(const Value& tid);
std::string getType(const Value& tid);  // its tree, of TECHNOLOGY_ATTR
Table getTree(const Value& category);   // ids as text, in the order of the tree

Table row(const Value& tid);
bool has(const Value& tid);
Table costOfLevel(const Value& tid, int level);
double timeOfLevel(const Value& tid, int level);
double effectOfLevel(const Value& tid, int level);  // per mille

}  // namespace collegeDesRead
