/*
 * Renders the current call stack as text, one line per call with the innermost first. Where
 * execinfo.h doesn't exist the text is empty.
 */
#include "engine/callTrace.h"

#if __has_include(<execinfo.h>)
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdio>
#include <cstdlib>

namespace {

constexpr int kMostCalls = 64;

std::string callLine(void* address) {
  Dl_info info{};
  if (!dladdr(address, &info)) return "?";
  if (info.dli_sname) {
    int status = 0;
    char* name = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &status);
    std::string line = name ? name : info.dli_sname;
    std::free(name);
    return line;
  }
  // Without a symbol name, address 0x5010 in a module loaded at 0x4000 becomes the module's path
  // and "+0x1010".
  char place[32];
  std::snprintf(place, sizeof place, "+0x%zx",
                std::size_t(static_cast<char*>(address) - static_cast<char*>(info.dli_fbase)));
  return (info.dli_fname ? info.dli_fname : "") + std::string(place);
}

}  // namespace

std::string callTrace(int skipped) {
  void* calls[kMostCalls];
  int count = backtrace(calls, kMostCalls);
  std::string trace;
  // Entry 0 is this function itself, so with `skipped` 0 the trace starts at its caller.
  for (int i = 1 + skipped; i < count; ++i) trace += callLine(calls[i]) + "\n";
  return trace;
}
#else
std::string callTrace(int) { return {}; }
#endif
