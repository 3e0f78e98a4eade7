/*
 * Checks that text in the form of a table is read as plain data, with an empty table for malformed
 * input, and that a node's scale follows the height of the screen.
 */
#include "app/common/nodes/screenFit.h"
#include "app/common/strings/literalRecord.h"
#include "app/common/tables/utilTables.h"
#include "clientTest.h"

TEST(LiteralRecord, IsReadAsData) {
  struct {
    const char *text, *read;
  } cases[] = {{"{mode = 1, res = {960, 1136},}", "{[\"mode\"]=1,[\"res\"]={[1]=960,[2]=1136}}"},
               {"{ 'a' ; \"b\\\"c\" ; -1.5 }", "{[1]=\"a\",[2]=\"b\\\"c\",[3]=-1.5}"},
               {"{x = true, y = nil}", "{[\"x\"]=true}"},
               {"{a =", "{}"},
               {"{os.exit()}", "{}"},
               {"{1} 2", "{}"},
               {"{1 2}", "{}"},
               {"", "{}"}};
  for (auto& c : cases)
    EXPECT_EQ(util::serialize(VornDUnserialize(c.text).table()), c.read) << c.text;
  EXPECT_TRUE(VornDUnserialize("nil").isNothing());
  EXPECT_TRUE(VornDUnserialize({}).isNothing());
  EXPECT_TRUE(VornDUnserialize(5).isTable());
  // So many open braces must be refused, not followed level by level until the call stack runs
  // out.
  EXPECT_FALSE(readLiteral(std::string(100000, '{')));
}

TEST_F(ClientTest, LayoutsAdaptToTheHeightOfTheScreen) {
  struct {
    double height, scale;
  } cases[] = {{960, 0.8}, {1048, 0.9}, {1136, 1}, {1300, 1}};
  // Between the two heights the scale runs linearly: 1048 lies halfway from 960 to 1136, which
  // gives 0.9. Above 1136 it stays at 1.
  for (auto& c : cases) {
    begin({.height = c.height});
    auto node = make<Node>();
    node->setAdaptConfig("res={960,1136},scale={0.8,1}");
    VornDParseCustomAdapt(*node);
    EXPECT_NEAR(node->scale(), c.scale, 1e-9) << c.height;
  }
}
