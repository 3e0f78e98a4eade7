/*
 * Checks the way from text to values and back, and what becomes of input or values that JSON can't
 * hold. Tables of cases are parsed and written again, so a difference on either side shows up in
 * the text. A failed parse gives an empty value and an error that begins with the line, and the
 * file functions pass that on to the log together with the file's name.
 */
#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "scratchFolder.h"

namespace {

TEST(Json, TextsComeBackAsTheyWere) {
  struct Case {
    const char* text;
    const char* back = nullptr;  // by default the same as `text`
  } cases[] = {
      {R"({"b":1,"a":[1,"x",{"c":true}],"9":false})"},
      {R"({"id":9007199254740993,"big":123456789012345678901234567890})",
       R"({"id":"9007199254740993","big":"123456789012345678901234567890"})"},
      {R"([1000000000000000000,-4503599627370497,0.1,1.5e-7,1e300])",
       R"([1000000000000000000,-4503599627370497,0.1,1.5e-07,1e+300])"},
      {R"(["a\"\\/\n\u0001é😀"])"},
      {R"(["\u00e9\ud83d\ude00\t"])", "[\"é😀\\u0009\"]"},
      {" 12 ", "12"},
      {R"("text")"},
      {"null"},
      {"{}"},
      {"[]", "{}"},
      {R"({"gone":null,"list":[1,2]})", R"({"list":[1,2]})"},
  };
  for (auto& c : cases) {
    std::string error;
    // A number that would lose digits as a double comes back as a string: 9007199254740993 is 2^53
    // + 1 and has no exact double, while 1000000000000000000 has one and stays a number.
    Value value = json::parse(c.text, &error);
    EXPECT_EQ(error, "") << c.text;
    EXPECT_EQ(json::write(value), c.back ? c.back : c.text);
  }
  // An empty table doesn't tell whether it was a list, so "[]" is written only on request.
  EXPECT_EQ(json::write(Table(), json::Empty::List), "[]");
}

TEST(Json, HalfACharacterDoesNotSpoilTheRest) {
  // "\xC3" lacks the second byte of its character and "\xE4\xBD" the third. Each such rest becomes
  // one U+FFFD, in keys as well as in values, and all three entries survive.
  Table written{{"name", "caf\xC3"}, {"\xE4\xBD", 1}, {"é", "\xFFok"}};
  Table read = json::parse(json::write(written)).table();
  EXPECT_EQ(read["name"], "caf\uFFFD");
  EXPECT_EQ(read["é"], "\uFFFDok");
  EXPECT_EQ(read.count(), 3);
}

TEST(Json, NullKeepsItsPlaceInAList) {
  Table list = json::parse("[1,null,3]").table();
  // Places count from 1, so the null is at 2 and must not pull the 3 forward.
  EXPECT_EQ(list[2], Value());
  EXPECT_EQ(list[3], 3);
}

TEST(Json, BadTextGivesNothingAndTheLine) {
  struct Case {
    const char* text;
    const char* line;
  } cases[] = {
      {"", "line 1"},
      {"<html>", "line 1"},
      {"{\"a\":1,\n\"b\" 2}", "line 2"},
      {"{\"a\":1,\n\"b\":2\n\"c\":3}", "line 3"},
      {"{\"a\":1,\n\"b\":[1,2}", "line 2"},
      {"{\"a\":\"x,\n\"b\":\"y\",\n\"c\":1}", "line 1"},
      {"[1,\n2,\n]", "line 3"},
      {"[1]\n[2]", "line 2"},
      {"1,\n2", "line 2"},
      {"{}]", "line 1"},
      {"[\"a\",\n\"\xff\xff\",\n1]", "line 2"},
      {"[tru]", "line 1"},
      {"[nul]", "line 1"},
      {"[01]", "line 1"},
      {"{\"a\":{\"b\":1}", "line 1"},
  };
  for (auto& c : cases) {
    std::string error;
    EXPECT_EQ(json::parse(c.text, &error), Value()) << c.text;
    EXPECT_EQ(error.substr(0, 6), c.line) << c.text << "\n" << error;
  }
  std::string error;
  EXPECT_EQ(json::parse(std::string(5000, '['), &error), Value());
  EXPECT_NE(error, "");
}

TEST(Json, WhatHasNoJsonFormIsLeftOut) {
  Table table{{"f", [](const Args&) { return Value(); }}, {"n", 0.0 / 0.0}, {"x", 1}};
  EXPECT_EQ(json::write(table), R"({"n":null,"x":1})");
  table.set("self", table);
  // The table now contains itself. Writing must still come to an end, and only the first 30
  // characters are compared because the depth at which it stops is left open.
  EXPECT_EQ(json::write(table).substr(0, 30), R"({"n":null,"x":1,"self":{"n":nu)");
  table.set("self", nullptr);
}

TEST(Json, ABadFileIsToldWithNameAndLine) {
  ScratchFolder folder;
  files::write(folder.path("bad.json"), "{\"a\":1,\n\"b\"}");
  files::write(folder.path("good.json"), "{\"a\":1}");
  LogRecorder log;
  EXPECT_EQ(json::readFile(folder.path("good.json"))["a"], 1);
  EXPECT_TRUE(json::readFileIfAny(folder.path("none.json")).isEmpty());
  EXPECT_TRUE(log.lines().empty());
  EXPECT_TRUE(json::readFile(folder.path("bad.json")).isEmpty());
  EXPECT_TRUE(log.has("bad.json, line 2"));
  EXPECT_TRUE(json::readFile("none.json").isEmpty());
  EXPECT_TRUE(log.has("none.json: no such file"));
}

}  // namespace
