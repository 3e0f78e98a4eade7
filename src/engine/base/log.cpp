#include "engine/base/log.h"

#include <cstdio>

namespace {

LogRecorder* recorder = nullptr;
bool areNotesPrinted = true;

}  // namespace

void writeLog(LogLevel level, std::string_view text) {
  if (recorder) recorder->lines_.push_back({level, std::string(text)});
  if (level == LogLevel::Note && !areNotesPrinted) return;
  const char* word = level == LogLevel::Note      ? ""
                     : level == LogLevel::Warning ? "warning: "
                                                  : "error: ";
  std::fprintf(level == LogLevel::Note ? stdout : stderr, "%s%.*s\n", word, int(text.size()),
               text.data());
  std::fflush(stdout);  // keeps notes in order with errors, even when both go to a file
}

void logNote(std::string_view text) { writeLog(LogLevel::Note, text); }
void logWarning(std::string_view text) { writeLog(LogLevel::Warning, text); }
void logError(std::string_view text) { writeLog(LogLevel::Error, text); }
void printNotes(bool arePrinted) { areNotesPrinted = arePrinted; }

LogRecorder::LogRecorder() : outer_(recorder) { recorder = this; }
LogRecorder::~LogRecorder() {
  recorder = outer_;
  if (outer_) outer_->lines_.insert(outer_->lines_.end(), lines_.begin(), lines_.end());
}

std::vector<std::string> LogRecorder::errors() const {
  std::vector<std::string> found;
  for (const Line& line : lines_)
    if (line.level == LogLevel::Error) found.push_back(line.text);
  return found;
}

bool LogRecorder::has(std::string_view part) const {
  for (const Line& line : lines_)
    if (line.text.find(part) != std::string::npos) return true;
  return false;
}
