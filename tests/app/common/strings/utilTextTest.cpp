/*
 * Checks text patterns and the helpers that format, split, cut, look up and log text. Tables of
 * cases go through one function at a time, and found and joined turn matches and lists into short
 * strings to compare. TextPattern is also held against SlowPattern, a backtracking matcher, on
 * generated input. Language texts, log level and tag list outlive a test, so the tests that change
 * them reset them at the end.
 */
#include <gtest/gtest.h>

#include "app/common/strings/logger.h"
#include "app/common/strings/textPattern.h"
#include "app/common/strings/utilText.h"
#include "app/common/strings/util_utf8.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/system/files.h"
#include "fakeNative.h"
#include "scratchFolder.h"

namespace {

// Returns the match as "begin-end capture capture", counted from 0.
std::string found(const char* pattern, std::string_view text) {
  auto match = TextPattern(pattern).find(text);
  if (!match) return "none";
  std::string result = std::to_string(match->begin) + "-" + std::to_string(match->end);
  for (std::string_view capture : match->captures) result += " " + std::string(capture);
  return result;
}

std::string joined(const Value& list) {
  if (!list.isTable()) return "nothing";
  std::string text;
  for (const Value& v : list.table().values()) text += "<" + v.text() + ">";
  return text;
}

}  // namespace

// Positions count bytes, with the end one past the match, so é after a gives 1-3. The leftmost
// match wins, even an empty one: a* in baa gives 0-0. A sign out of its special place is literal,
// such as $ inside a$b. In the last case the lazy group stays empty and the greedy one takes aaa,
// hence two spaces.
TEST(TextPattern, MatchesAsWritten) {
  struct Case {
    const char* pattern;
    const char* text;
    const char* result;
  } cases[] = {{"b", "abc", "1-2"},
               {"", "abc", "0-0"},
               {"a.c", "xabc", "1-4"},
               {"%.", "a.b", "1-2"},
               {"a*", "baa", "0-0"},
               {"a+", "baac", "1-3"},
               {"a-b", "aaab", "0-4"},
               {"<(.-)>", "<a><b>", "0-3 a"},
               {"<(.*)>", "<a><b>", "0-6 a><b"},
               {"<(.-)>$", "<a><b>", "0-6 a><b"},
               {"colou?r", "a color", "2-7"},
               {"^b", "ab", "none"},
               {"b$", "ba", "none"},
               {"a$b", "a$b", "0-3"},
               {"(%a+)=(%d+)", "x: key=42;", "3-9 key 42"},
               {"((a)(b))", "ab", "0-2 ab a b"},
               {"[%a_][%w_]*", "1 _x9-", "2-5"},
               {"[^%s]+", "  ab c", "2-4"},
               {"[]]", "a]", "1-2"},
               {"[^]]", "]a", "1-2"},
               {"[a-c]+", "xabcd", "1-4"},
               {"[a-]+", "x-a-b", "1-4"},
               {"[c-a]", "abc", "none"},
               {"%u%L", "aBcD1", "3-5"},
               {"%x+", "xyzaF9g", "3-6"},
               {"%S+%s%p%c", "a !\n", "0-4"},
               {"*a", "*a", "0-2"},
               {"é", "aé", "1-3"},
               {"a?a?aa", "aa", "0-2"},
               {"(a-)(a*)", "aaa", "0-3  aaa"}};
  for (auto& c : cases) EXPECT_EQ(found(c.pattern, c.text), c.result) << c.pattern;
  // Open sets and groups, a stray closing parenthesis and a lone % are refused when the pattern is
  // built, before a text is searched.
  for (const char* bad : {"[a", "[", "%", "a%", "(a", "a)", "[%", "[a-"}) {
    EXPECT_THROW(TextPattern{bad}, Error) << bad;
  }
}

// The text has no b, so no way to share 3000 bytes among 60 repetitions succeeds. A matcher that
// tries them one by one would not finish in reasonable time.
TEST(TextPattern, TakesNoLongerForBadLuck) {
  std::string pattern, text(3000, 'a');
  for (int i = 0; i < 30; ++i) pattern += "a-.*";
  EXPECT_FALSE(TextPattern(pattern + "b").find(text));
}

namespace {

// A simple matcher that tries one way after the other. `TextPattern` must find the same.
struct SlowPattern {
  struct Item {
    char byte;    // '.' matches any byte, '(' and ')' capture
    char suffix;  // the sign for repetition, or 0
  };
  std::vector<Item> items;

  bool fits(char byte, std::string_view text, std::size_t at) const {
    return at < text.size() && (byte == '.' || byte == text[at]);
  }
  // Returns where a match that begins at `at` ends; -1 if there is none.
  int end(std::string_view text, int at, std::size_t item, std::vector<int>& marks) const {
    if (item == items.size()) return at;
    auto [byte, suffix] = items[item];
    if (byte == '(' || byte == ')') {
      // Marks hold the start and end of each capture in turn. If the rest does not match, the mark
      // is taken back, or the next attempt would read a stale position.
      marks.push_back(at);
      int result = end(text, at, item + 1, marks);
      if (result < 0) marks.pop_back();
      return result;
    }
    // 1000 stands for no limit, which is enough because the generated texts have at most 7 bytes.
    int least = suffix == 0 || suffix == '+', most = suffix == 0 || suffix == '?' ? 1 : 1000;
    int run = 0;
    while (run < most && fits(byte, text, at + run)) ++run;
    if (run < least) return -1;
    for (int i = 0; i <= run - least; ++i) {
      // A lazy - tries the shortest run first, the others the longest: with a run of 3, + tries 3,
      // 2, 1 and - tries 0, 1, 2, 3.
      int length = suffix == '-' ? i : run - i;
      int result = end(text, at + length, item + 1, marks);
      if (result >= 0) return result;
    }
    return -1;
  }
  std::string found(std::string_view text) const {
    // begin may equal the size, because an empty match at the very end counts too.
    for (int begin = 0; begin <= int(text.size()); ++begin) {
      std::vector<int> marks;
      int last = end(text, begin, 0, marks);
      if (last < 0) continue;
      std::string result = std::to_string(begin) + "-" + std::to_string(last);
      // Generated groups are not nested, so the marks come in pairs of start and end.
      for (std::size_t i = 0; i < marks.size(); i += 2)
        result += " " + std::string(text.substr(marks[i], marks[i + 1] - marks[i]));
      return result;
    }
    return "none";
  }
};

}  // namespace

TEST(TextPattern, FindsWhatTryingEveryWayFinds) {
  // The fixed seed gives the same patterns on each run, so a failure can be repeated. The unsigned
  // arithmetic may wrap around.
  unsigned state = 1;
  auto next = [&](unsigned below) {
    return (state = state * 1664525 + 1013904223) / 65536 % below;
  };
  for (int round = 0; round < 3000; ++round) {
    SlowPattern slow;
    std::string pattern, text;
    // Groups open and close in turn, which keeps them flat, as SlowPattern needs.
    bool isOpen = false;
    for (unsigned i = 1 + next(6); i > 0; --i) {
      if (next(3) == 0) {
        slow.items.push_back({isOpen ? ')' : '(', 0});
        pattern += slow.items.back().byte;
        isOpen = !isOpen;
      }
      slow.items.push_back({"ab."[next(3)], "\0\0*+-?"[next(6)]});
      pattern += slow.items.back().byte;
      // A zero must stay out of the pattern, since found takes it as a C string, which would end
      // there.
      if (slow.items.back().suffix) pattern += slow.items.back().suffix;
    }
    if (isOpen) {
      slow.items.push_back({')', 0});
      pattern += ')';
    }
    for (unsigned i = next(8); i > 0; --i) text += "ab"[next(2)];
    ASSERT_EQ(found(pattern.c_str(), text), slow.found(text)) << pattern << " in " << text;
  }
}

// Arguments are converted to what the directive needs: 3.9 becomes 3 for %d, and the text 12
// passes as a number. A missing argument prints nil, and a directive that is not accepted, such as
// %999d, stays as written.
TEST(UtilText, FormatsValues) {
  struct Case {
    const char* format;
    Args args;
    const char* text;
  } cases[] = {{"%s=%d", {"a", 3.9}, "a=3"},
               {"%5.2f|%-4s|%04d", {2.345, "ab", 7}, " 2.35|ab  |0007"},
               {"100%% %x %c", {255, 65}, "100% ff A"},
               {"%s %s %s", {Value(), true}, "nil true nil"},
               {"%d", {"12"}, "12"},
               {"50% off", {1}, "501ff"},  // "% o" is a directive like any other
               {"5%", {1}, "5%"},
               {"%999d %y", {1}, "%999d %y"},
               {"%g", {0.5}, "0.5"}};
  for (auto& c : cases) EXPECT_EQ(string::format(c.format, c.args), c.text) << c.format;
}

// startwith takes a pattern, so %. means a dot. endwith respects case unless its third argument is
// true, and a number does not count as text.
TEST(UtilText, KnowsBeginningsAndEndings) {
  EXPECT_TRUE(string::startwith(".x", "%."));
  EXPECT_FALSE(string::startwith("a.x", "%."));
  EXPECT_TRUE(string::endwith("PIC.PNG", ".png", true));
  EXPECT_FALSE(string::endwith("PIC.PNG", ".png"));
  EXPECT_FALSE(string::endwith(5, "5"));
  EXPECT_EQ(string::lcfirst("ABc"), "aBc");
  EXPECT_TRUE(string::isalnum("aB9"));
  EXPECT_TRUE(string::isalnum(""));
  EXPECT_FALSE(string::isalnum("é"));
  EXPECT_FALSE(string::isalnum(Value()));
}

// A separator at either edge gives none, since both halves must hold text. The positions of
// findlast count from 1 and include the last byte.
TEST(UtilText, FindsTheLast) {
  struct Case {
    const char* text;
    const char* separator;
    const char* halves;
  } cases[] = {{"a/b/c", "/", "a/b|c"},
               {"a/b/", "/", "none"},
               {"/a", "/", "none"},
               {"abc", "/", "none"},
               {"a..b", "%.", "a.|b"}};
  for (auto& c : cases) {
    auto halves = string::splitlast(c.text, c.separator);
    EXPECT_EQ(halves ? halves->before + "|" + halves->after : "none", c.halves) << c.text;
  }
  auto last = string::findlast("aaabaa", "aa");
  ASSERT_TRUE(last);
  EXPECT_EQ(last->first, 5);
  EXPECT_EQ(last->last, 6);
  // Matches do not overlap: bytes 1 to 2 are taken, so 2 to 3 is not reported.
  EXPECT_EQ(string::findlast("aaa", "aa")->first, 1);
  EXPECT_FALSE(string::findlast("aaa", ""));
}

// Empty pieces between and after delimiters are kept, but an empty match does not split: x* cuts
// axxb at xx alone. An empty text or a missing argument gives no table.
TEST(UtilText, SplitsAtPatterns) {
  struct Case {
    Value text;
    Value delimiter;
    const char* pieces;
  } cases[] = {
      {"a,b,,c,", ",", "<a><b><><c><>"}, {"a1b22c", "%d+", "<a><b><c>"}, {"", ",", "nothing"},
      {Value(), ",", "nothing"},         {"a", Value(), "nothing"},      {"abc", "", "<abc>"},
      {"axxb", "x*", "<a><b>"}};
  for (auto& c : cases) EXPECT_EQ(joined(util::split(c.text, c.delimiter)), c.pieces);
  EXPECT_EQ(joined(util::splitNum("1,x,,2.5", ",")), "<1><2.5>");
  Table digits = util::string2number("1a3");
  EXPECT_EQ(digits[1], 1);
  // The a leaves a gap at its own place, so the 3 keeps index 3.
  EXPECT_EQ(digits[2], Value());
  EXPECT_EQ(digits[3], 3);
}

TEST(UtilText, CutsByCharacters) {
  // Five characters in 1 + 2 + 1 + 3 + 1 = 8 bytes. Cuts count characters from 1, or from the end
  // if negative, and a range that is too wide is trimmed.
  const char* text = "aéb€c";
  struct Case {
    int start;
    std::optional<int> end;
    const char* part;
  } cases[] = {{2, 3, "éb"}, {-2, {}, "€c"}, {1, {}, text}, {4, -2, "€"},
               {5, 9, "c"},  {6, {}, ""},    {3, 2, ""},    {-9, 2, "aé"}};
  for (auto& c : cases) EXPECT_EQ(SubStringUTF8(text, c.start, c.end), c.part) << c.start;
  EXPECT_EQ(SubStringGetTotalIndex(text), 5);
  EXPECT_EQ(SubStringGetTotalIndex(""), 0);
  // The third character begins at byte 4, and one past the end gives 9, just behind the last byte.
  // SubStringGetByteCount takes a byte position instead: byte 5 begins the three bytes of €.
  EXPECT_EQ(SubStringGetTrueIndex(text, 3), 4);
  EXPECT_EQ(SubStringGetTrueIndex(text, 9), 9);
  EXPECT_EQ(SubStringGetByteCount(text, 5), 3);
  EXPECT_EQ(SubStringGetByteCount(text, 9), 0);
}

TEST(UtilText, FindsTextsByKey) {
  ScratchFolder folder;
  FakeNative device;  // the device's language is English
  files::write(folder.path("t_en.json"), R"({"hello": "Hello %s", "7": "seven"})");
  files::write(folder.path("t_default.json"), R"({"hello": "Hi"})");
  files::write(folder.path("t_bad.json"), "{");
  util::loadLanguage(folder.path("t"));
  EXPECT_EQ(_s("hello", {"you"}), "Hello you");
  EXPECT_EQ(_s("hello"), "Hello %s");
  EXPECT_EQ(_s(7), "seven");
  EXPECT_EQ(_s(8), "8");
  // The file for bad is not valid JSON, so the default texts take over.
  util::loadLanguage(folder.path("t"), "bad");
  EXPECT_EQ(_s("hello"), "Hi");
  // Without a file or a name, the texts loaded before stay in place.
  util::loadLanguage(folder.path("none"));
  util::loadLanguage("");
  EXPECT_EQ(_s("hello"), "Hi");
  util::langStrings() = Table();
}

TEST(Logger, WritesByLevelAndTag) {
  struct Case {
    Value level;
    const char* written;
  } cases[] = {{Value(), ""}, {"3", ""},  {0, ""},  {-1, ""},  {1, "I"},
               {2, "IW"},     {3, "DIW"}, {4, "D"}, {5, "DIW"}};
  for (auto& c : cases) {
    LogRecorder log;
    Log::setLevel(c.level);
    Log::d("[t]", "x");
    Log::i("[t]", "x");
    Log::w("[t]", "x");
    std::string written;
    // Byte 5 is the letter right after "[SCR:", such as W in [SCR:WARNING].
    for (auto& line : log.lines()) written += line.text[5];
    EXPECT_EQ(written, c.written) << c.level.text();
  }
  // The last case has left level 5 set, at which the lines below are written.
  LogRecorder log;
  Log::w("[fw.util]", "dest file %s is exist.", {"a/b"});
  Log::w("alone");
  EXPECT_EQ(log.lines()[0].text, "[SCR:WARNING][fw.util] dest file a/b is exist.");
  EXPECT_EQ(log.lines()[1].text, "[SCR:WARNING]alone");
  log.clear();
  // A listed word mutes a tag if it equals a whole part of it, whatever the case, so utilities
  // still gets through.
  LOG_TAGS() = Table::list({"util"});
  Log::i("[fw.UTIL]", "x");
  EXPECT_TRUE(log.lines().empty());
  Log::i("[fw.utilities]", "x");
  EXPECT_EQ(log.lines().size(), 1u);
  LOG_TAGS() = Table();
  Log::setLevel(0);
}

TEST(Logger, RaisesWhatDoesNotHold) {
  auto message = [](auto raise) -> std::string {
    try {
      raise();
    } catch (const Error& error) {
      return error.what();
    }
    return "none";
  };
  // The number 0 counts as holding, unlike false.
  EXPECT_EQ(message([] { Log::a(0, "[t]", "x"); }), "none");
  EXPECT_EQ(message([] { Log::a(false, "[t]", "no %s", {"file"}); }), "[SCR:ERROR][t] no file");
  EXPECT_EQ(message([] { Log::e("[t]", "x"); }), "[SCR:ERROR][t] x");
  EXPECT_EQ(message([] {
              // The first value that does not hold is reported, not the later c. Its text is not
              // used as a format, so the % in it survives.
              util::checkParams("[t]", "open()", {{true, "a"}, {Value(), "100% b"}, {false, "c"}});
            }),
            "[SCR:ERROR][t] open() invalid params 100% b");
  EXPECT_EQ(message([] { util::checkParams("[t]", "open()", {{false}}); }),
            "[SCR:ERROR][t] open() invalid params");
}
