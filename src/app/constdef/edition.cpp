#include "app/constdef/edition.h"

namespace {

// Empty until the first edition test.
std::string& projName() {
  static auto* name = new std::string;
  return *name;
}

}  // namespace

std::string VornDProjType() {
  projName() = "err";
  return projName();
}

bool gzym() {
  if (projName().empty()) VornDProjType();
  return projName() == "zym";
}

std::string VornDConverToZYMName(std::string_view name) { return "zym_" + std::string(name); }

void setEdition(std::string_view name) { projName() = name; }
