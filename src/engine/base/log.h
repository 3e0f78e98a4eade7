// The engine's log, one line per entry. Bad input (a missing layout, a broken table) is reported
// here with the file's name and the place in it, and the client goes on.
#pragma once

#include <string>
#include <string_view>
#include <vector>

enum class LogLevel { Note, Warning, Error };

void logNote(std::string_view text);
void logWarning(std::string_view text);
void logError(std::string_view text);
// Sets whether notes are printed; on phones they aren't. Warnings and errors always are.
void printNotes(bool arePrinted);

// Keeps the lines that are logged during its lifetime.
class LogRecorder {
 public:
  struct Line {
    LogLevel level;
    std::string text;
  };
  LogRecorder();
  ~LogRecorder();
  const std::vector<Line>& lines() const { return lines_; }
  std::vector<std::string> errors() const;
  bool has(std::string_view part) const;
  void clear() { lines_.clear(); }

 private:
  friend void writeLog(LogLevel, std::string_view);
  LogRecorder* outer_;
  std::vector<Line> lines_;
};
