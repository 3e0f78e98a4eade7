#include <cstdio>

#include "app/start/clientLoop.h"
#include "app/start/tour.h"

int main(int count, char** words) {
  std::string error;
  std::optional<CommandLine> line = readCommandLine(count, words, error);
  if (!line) {
    std::fprintf(stderr, "%s\n%s", error.c_str(), kUsage);
    return 2;
  }
  return line->isTour ? tourScreens() : runClient(*line);
}
