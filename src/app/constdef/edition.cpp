/*
 * Keeps the edition's name in one string for the whole process, filled from the marker on first
 * use; gzym() and resbw() choose by it, and setEdition() overwrites it.
 */
#include "app/constdef/edition.h"

#include "app/constdef/zym_resImgKeyDef.h"
#include "engine/system/json.h"

namespace {

// Empty until the edition is first asked for.
std::string& projName() {
  // Allocated once and never freed, so the name stays readable while other statics are destroyed
  // at exit.
  static auto* name = new std::string;
  return *name;
}

}  // namespace

// "err" is stored like a real name, so a missing marker isn't looked up again on each call; only
// setEdition("") makes the next call read it again.
std::string VornDProjType() {
  if (projName().empty()) projName() = json::readFileIfAny("_proj.json")["name"].text();
  if (projName().empty()) projName() = "err";
  return projName();
}

bool gzym() {
  if (projName().empty()) VornDProjType();
  return projName() == "zym";
}

std::string VornDConverToZYMName(std::string_view name) { return "zym_" + std::string(name); }

// An image for which the second edition's table gives an empty name keeps `resKey`, in either
// edition.
std::string resbw(std::string_view resKey) {
  std::string_view own = gzym() ? zym_resImgKeyDef(resKey) : std::string_view();
  return std::string(own.empty() ? resKey : own);
}

void setEdition(std::string_view name) { projName() = name; }
