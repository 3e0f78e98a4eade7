// The configuration of research.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace collegeDesRead {

std::string getName(TechnologyId tid);
std::string getDes(TechnologyId tid);
std::string getIcon(TechnologyId tid);
std::string getType(TechnologyId tid);  // the technology's tree, from TECHNOLOGY_ATTR
Table getTree(const Value& category);   // ids as text, in the order of the tree

Table row(TechnologyId tid);
bool has(TechnologyId tid);
Table costOfLevel(TechnologyId tid, int level);
double timeOfLevel(TechnologyId tid, int level);
double effectOfLevel(TechnologyId tid, int level);  // per mille

}  // namespace collegeDesRead
