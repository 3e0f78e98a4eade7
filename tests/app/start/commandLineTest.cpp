/*
 * Checks how the words of a command line become a CommandLine, and which message comes back when
 * they can't. The tests go through a small helper that builds the argument array from strings. A
 * successful reading gives a value; a failed one gives none and fills the error text.
 */
#include <gtest/gtest.h>

#include "app/start/commandLine.h"

namespace {

// The leading null takes the place of the program's name, which comes first in argv. The words are
// taken by value, so that their buffers are writable and live until the reading is done.
std::optional<CommandLine> read(std::vector<std::string> words, std::string& error) {
  std::vector<char*> all = {nullptr};
  for (std::string& word : words) all.push_back(word.data());
  return readCommandLine(int(all.size()), all.data(), error);
}

}  // namespace

TEST(CommandLineTest, ReadsItsSwitches) {
  std::string error;
  CommandLine line = read({"--open", "a", "--data", "[1, \"b\"]", "--shot", "a.png", "--edition",
                           "zym", "--language", "ar", "--height", "960"},
                          error)
                         .value();
  EXPECT_EQ(line.open, "a");
  EXPECT_EQ(line.data, (Args{1, "b"}));
  EXPECT_EQ(line.shot, "a.png");
  // Joins both fields to check them at once: "zym" and "ar" give "zymar".
  EXPECT_EQ(line.run.edition + line.run.language, "zymar");
  EXPECT_EQ(line.run.height, 960);
  EXPECT_FALSE(line.run.isPlayed);
  EXPECT_TRUE(read({}, error).value().run.isPlayed);
  EXPECT_TRUE(read({"--help"}, error).value().isHelp);
  const CommandLine anew = read({"--new-realm"}, error).value();
  EXPECT_TRUE(anew.isNewRealm && anew.run.isPlayed);
  EXPECT_TRUE(read({"--new-lord"}, error).value().isNewLord);
}

TEST(CommandLineTest, SaysWhatItCantUnderstand) {
  const std::pair<std::vector<std::string>, std::string> cases[] = {
      {{"--fly"}, "there is no switch --fly"},
      {{"--open"}, "--open needs a value"},
      {{"--data", "{"}, "--data: line 1"},
      {{"--edition", "third"}, "--edition can't be \"third\""},
      {{"--height", "1e9"}, "--height can't be \"1e9\""},
  };
  for (const auto& [words, told] : cases) {
    std::string error;
    EXPECT_FALSE(read(words, error));
    EXPECT_TRUE(error.starts_with(told)) << error;
  }
}
