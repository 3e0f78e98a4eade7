/*
 * Plays the developer demos in the client and judges them by what they leave behind: lines in the
 * log, nodes held in globals such as g_Node and g_meshNode, and the meshes that they return. Each
 * test has a recorder of its own, so its counts don't include another test's lines.
 */
#include <gtest/gtest.h>

#include "app/game/lord/developer/colourSolids.h"
#include "app/game/lord/developer/demoStage.h"
#include "app/game/lord/developer/litSolids.h"
#include "app/game/lord/developer/pushBox.h"
#include "app/game/lord/developer/sortChecks.h"
#include "app/game/lord/developer/testSegmentRequire.h"
#include "clientTest.h"

namespace {

class DemosTest : public ClientTest {
 protected:
  // Counts lines, not occurrences: a line that holds `part` twice still adds one.
  int count(std::string_view part) const {
    int found = 0;
    for (const LogRecorder::Line& line : log_.lines())
      found += line.text.find(part) != std::string::npos;
    return found;
  }
  LogRecorder log_;
};

TEST_F(DemosTest, TheBoxIsPushedOntoItsTargetWithFourteenSteps) {
  createGraph();
  bfsPushBox();
  EXPECT_EQ(count("移动步数=====\t14"), 1);
  const Weak<Node> box(g_Node->child("box")), man(g_Node->child("man"));
  step(4.9);
  // These two checks bracket one move: the box is still at 400 after 4.9 s and has reached 300 by
  // 5.3 s.
  EXPECT_EQ(box->x(), 400);
  step(0.4);
  EXPECT_EQ(box->x(), 300);
  step(20);
  EXPECT_EQ(box->position(), (Point{200, -200}));
  EXPECT_EQ(man->position(), box->position());
}

TEST_F(DemosTest, TheSearchBySingleStepsTriesEveryWay) {
  bfsPushBox2();
  EXPECT_EQ(count("现在的step===="), 1);
  EXPECT_TRUE(log_.has("8903 = {"));
  EXPECT_FALSE(log_.has("8904 = {"));
}

TEST_F(DemosTest, TheSolidsAreClosed) {
  struct Case {
    Mesh mesh;
    int vertices, corners;
  };
  for (const auto& [mesh, vertices, corners] :
       {Case{hslCylinder(100, 300, 0, 360), 724, 4320},
        Case{hslCylinder(100, 200, 90, 270), 368, 2172},
        Case{getCylinderMeshInfo(100, 300, 1000), 4000, 11988},
        Case{getMouhefanggaiMesh(100, 20), 84, 480}}) {
    EXPECT_EQ(mesh.vertexCount(), vertices);
    EXPECT_EQ(int(mesh.colors.size()), 4 * vertices);
    EXPECT_EQ(int(mesh.triangles->size()), corners);
    // Indices start at 0, so with 724 vertices the largest one allowed is 723.
    EXPECT_LT(*std::ranges::max_element(*mesh.triangles), vertices);
  }
}

TEST_F(DemosTest, ADragTurnsTheSolidAndANewOneTakesItsPlace) {
  hslModel();
  const Weak<Node> first = g_meshNode;
  drag(*g_cotrollerUI.lock(), {100, 0});
  EXPECT_DOUBLE_EQ(first->rotation3D().y, 30);
  hslModel_2();
  // The handle is weak, so a node that was freed and one that was only taken off the stage both
  // pass.
  EXPECT_FALSE(first && first->isOnStage());
  clearScene();
  EXPECT_FALSE(g_cotrollerUI && g_cotrollerUI->isOnStage());
}

TEST_F(DemosTest, EverySortEndsInOrder) {
  heapSort();
  quickSort();
  EXPECT_EQ(count("排序  结果正确"), 3);
}

TEST_F(DemosTest, PagesFollowEachOtherWhileRecordsGo) {
  testSegmentRequire();
  std::string flags;
  for (const LogRecorder::Line& line : log_.lines())
    if (line.text.starts_with("flag")) flags += line.text.substr(4);
  // Without its first four letters a line leaves a tab and a number; joined in log order, they
  // check the sequence as well as the values.
  EXPECT_EQ(flags, "\t14\t14\t9\t9\t2\t2\t2\t2\t2\t2");
}

}  // namespace
