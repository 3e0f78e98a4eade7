// Runs a demo or a check of this folder and shows what it logged. Closing the view removes what the
// demo has put above all screens.
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/game/lord/developer/colourSolids.h"
#include "app/game/lord/developer/demoStage.h"
#include "app/game/lord/developer/litSolids.h"
#include "app/game/lord/developer/pushBox.h"
#include "app/game/lord/developer/sortChecks.h"
#include "app/game/lord/developer/testSegmentRequire.h"
#include "engine/base/log.h"
#include "engine/text/text.h"

namespace {

// Joins two calls, because an entry of kDemos holds a single function.
void pushBox() {
  createGraph();
  bfsPushBox();
}

struct Demo {
  const char* name;
  void (*run)();
};
// A function pointer drops default arguments, so createMouhefanggaiMesh, which has a parameter, is
// wrapped in a lambda.
constexpr Demo kDemos[] = {{"pushBox", &pushBox},
                           {"bfsPushBox2", &bfsPushBox2},
                           {"hslModel", &hslModel},
                           {"hslModel_2", &hslModel_2},
                           {"createCylinder", &createCylinder},
                           {"createMouhefanggaiMesh", [] { createMouhefanggaiMesh(); }},
                           {"heapSort", &heapSort},
                           {"quickSort", &quickSort},
                           {"testSegmentRequire", &testSegmentRequire}};

class demoView : public basePanel {
 public:
  void ctor(const Args&) override { showTitle(*this, "demoView"); }

  // The order matters: the former demo's nodes are cleared first, the recorder exists before the
  // demo logs anything, and the solids are tilted once the demo has made them.
  void initData(const Args& data) override {
    showTitle(*this, data[0].text());
    // Also empties the slots, so that the tilt below finds just the solids of this demo and skips
    // a slot it didn't fill.
    clearScene();
    LogRecorder recorder;
    // A name without an entry runs nothing, which leaves the scene cleared.
    for (const Demo& demo : kDemos)
      if (data[0] == demo.name) demo.run();
    // Tilts the solids, which would otherwise be seen straight from above.
    for (const Weak<Node>& solid : {g_meshNode, g_curMeshNode})
      if (solid) solid->setRotation3D({60, 0, 30});
    showEnd(recorder.lines());
  }

  void onExitPanel() override {
    basePanel::onExitPanel();
    // The demo's nodes are children of the scene, so closing the panel wouldn't take them along.
    clearScene();
  }

 private:
  // Shows the last lines, because long reports end with their result.
  void showEnd(const std::vector<LogRecorder::Line>& lines) {
    constexpr std::size_t kShown = 16;
    std::string text;
    // With 20 lines it starts at index 4. The comparison also keeps the unsigned subtraction from
    // wrapping around when there are fewer than 16.
    for (std::size_t i = lines.size() > kShown ? lines.size() - kShown : 0; i < lines.size(); ++i)
      text += lines[i].text + "\n";
    node().at<Text>("Bottom_Text_log").setText(text);
  }
};
VIEW_CLASS(demoView);
VIEW_SAMPLE(demoView, [] { return Args{"pushBox"}; });
VIEW_PHASE(demoView, hslModel, [] { return Args{"hslModel"}; });
VIEW_PHASE(demoView, hslModel_2, [] { return Args{"hslModel_2"}; });
VIEW_PHASE(demoView, createCylinder, [] { return Args{"createCylinder"}; });
VIEW_PHASE(demoView, createMouhefanggaiMesh, [] { return Args{"createMouhefanggaiMesh"}; });
VIEW_PHASE(demoView, heapSort, [] { return Args{"heapSort"}; });
VIEW_PHASE(demoView, quickSort, [] { return Args{"quickSort"}; });
VIEW_PHASE(demoView, testSegmentRequire, [] { return Args{"testSegmentRequire"}; });

}  // namespace
