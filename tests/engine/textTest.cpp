#include "engine/text.h"

#include <gtest/gtest.h>

namespace {

constexpr double kLine = 1.362;  // of the default font, as a share of the size

}  // namespace

TEST(Text, ItsSizeIsThatOfTheTextAtOnce) {
  Ref<Text> text = make<Text>("Level 12", 20);
  EXPECT_NEAR(text->width(), 79.2, 0.01);
  EXPECT_NEAR(text->height(), 20 * kLine, 0.01);
  text->setFontSize(40);
  EXPECT_NEAR(text->width(), 158.4, 0.01);
  text->setText("");
  EXPECT_EQ(text->width(), 0);
}
