#include <malloc.h>

#include <cstdio>

#include "app/start/clientLoop.h"
#include "app/start/contactSheet.h"
#include "app/start/tour.h"

namespace {

// Memory of this size and more goes back to the system as soon as it is free: pictures on their way
// from a file to the screen leave none behind.
constexpr int kLargeMemory = 256 * 1024;

}  // namespace

int main(int count, char** words) {
  mallopt(M_MMAP_THRESHOLD, kLargeMemory);
  std::string error;
  std::optional<CommandLine> line = readCommandLine(count, words, error);
  if (!line) {
    std::fprintf(stderr, "%s\n%s", error.c_str(), kUsage);
    return 2;
  }
  if (line->isHelp) {
    std::fputs(kUsage, stdout);
    return 0;
  }
  if (line->isTour) return tourScreens(line->open, TourKind::Taps);
  if (line->isLooks) return tourScreens(line->open, TourKind::Looks);
  return line->sheet.empty() ? runClient(*line) : drawContactSheets(*line);
}
