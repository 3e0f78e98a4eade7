#include <clocale>
#include <cstdio>

#include "app/start/clientLoop.h"
#include "app/start/contactSheet.h"
#include "app/start/diary.h"
#include "app/start/heap.h"
#include "app/start/tour.h"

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
  if (line->isTour) return tourScreens(line->open, TourKind::Taps);
  if (line->isDoors) return tourScreens(line->open, TourKind::Doors);
  if (line->isRecovery) return tourScreens(line->open, TourKind::Recovery);
  if (line->isLooks) return tourScreens(line->open, TourKind::Looks, line->run.language);
  if (!line->diary.empty()) return writeDiary(line->diary, line->open, line->run);
  return line->sheet.empty() ? runClient(*line) : drawContactSheets(*line);
}
