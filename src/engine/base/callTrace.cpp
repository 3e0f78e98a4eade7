/*
 * Records return addresses when a CallPlaces is made and looks up their names only when text() is
 * called. On platforms without execinfo.h the trace is empty.
 */
#include "engine/base/callTrace.h"

#if __has_include(<execinfo.h>)
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdio>
#include <cstdlib>

namespace {

std::string callLine(void* address) {
  Dl_info info{};
  if (!dladdr(address, &info)) return "?";
  if (info.dli_sname) {
    int status = 0;
    // Null for names that aren't mangled, such as C functions; the raw symbol then serves. The
    // result is from malloc, hence the free.
    char* name = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &status);
    std::string line = name ? name : info.dli_sname;
    std::free(name);
    return line;
  }
  char place[32];
  std::snprintf(place, sizeof place, "+0x%zx",
                std::size_t(static_cast<char*>(address) - static_cast<char*>(info.dli_fbase)));
  return (info.dli_fname ? info.dli_fname : "") + std::string(place);
}

}  // namespace

CallPlaces::CallPlaces() : count_(backtrace(calls_, kMostCalls)) {}

std::string CallPlaces::text(int skipped) const {
  std::string trace;
  // Entry 0 is the constructor itself.
  for (int i = 1 + skipped; i < count_; ++i) trace += callLine(calls_[i]) + "\n";
  return trace;
}
#else
CallPlaces::CallPlaces() = default;
std::string CallPlaces::text(int) const { return {}; }
#endif

std::string callTrace(int skipped) { return CallPlaces().text(1 + skipped); }
