/*
 * Sets up the heap and the locale for dates, then returns 2 for a bad command line, 0 for help, or
 * the result of `runClient`.
 */
#include <clocale>
#include <cstdio>

#include "app/start/clientLoop.h"
#include "app/start/heap.h"

int main(int count, char** words) {
  setUpHeap();
  std::setlocale(LC_TIME, "");  // dates in the device's own form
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
  return runClient(*line);
}
