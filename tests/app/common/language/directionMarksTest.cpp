/*
 * Runs the mark helpers under one left-to-right and two right-to-left languages, where marks are
 * added and a number turns into text.
 */
#include <gtest/gtest.h>

#include "app/common/language/directionMarks.h"
#include "app/common/language/mirroring.h"
#include "app/common/rules/gameDefines.h"

TEST(DirectionMarks, StandOnlyInLayoutsFromRightToLeft) {
  for (const char* code : {"en", "ar", "fa"}) {
    GameLanguageCopy = code;
    bool isRA = VornDFIsRA();
    EXPECT_EQ(isRA, std::string(code) != "en");
    EXPECT_EQ(_q("x") + "5", isRA ? "x\u061C5" : "x5");
    EXPECT_EQ(_p("05-31 12:00"), isRA ? "\xD8\x9C"
                                        "05-31 12:00"
                                      : "05-31 12:00");
    EXPECT_EQ(_pq(""), isRA ? "\u202D\u061C" : "");
    EXPECT_TRUE(_pq(Value()).isNothing());
    EXPECT_EQ(_p(Value(5)).isNumber(), !isRA);
  }
  // The language code is global, so it is emptied for the tests that follow.
  GameLanguageCopy.clear();
}
