// The kinds of special soldiers, each with what the player has learnt of its skills.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/player/specialSoldierDef.h"
#include "app/game/army/specialSoldiers/specialSoldierFlow.h"
#include "app/game/army/specialSoldiers/specialSoldierRules.h"
#include "engine/scene/stage.h"
#include "engine/text/text.h"

namespace {

// The order is tied to the layout: the kind at index i fills Node_info_ followed by i + 1. A
// further kind needs a further node, since showKinds and placeKinds both run over this array.
constexpr int kKinds[] = {gSpecialSoldierType::infantry, gSpecialSoldierType::cavalry,
                          gSpecialSoldierType::archer, gSpecialSoldierType::charists};

class specialSoldierView : public basePanel, public flowScreen {
 public:
  void ctor(const Args&) override {
    isHideCurrentSceneView = true;
    useController = true;
    auto title = extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_title");
    title->setTitle(i18n("specialsoldier_text_01"));
    bindClick(title->node().at("Button_help"),
              [] { VornDShowMsgBox(i18n("specialsoldier_text_72"), i18n("common_text_204")); });
    // Must run before placeKinds, which reads the height of FNoChange_Node_bg that this call may
    // have lowered.
    fitBackground();
    placeKinds();
    showKinds();
  }

  void initData(const Args&) override { showKinds(); }

  // The flow through the screens of special soldiers lasts as long as this screen.
  Tab tabMain() override {
    // The first callback hands the flow's context to setMachine, and the second lets the flow
    // refresh the progress after something has changed.
    return specialSoldierFlow([this](Context& flow) { setMachine(flow); }, [this] { showKinds(); });
  }

 private:
  void showKinds() {
    for (int i = 0; i < int(std::size(kKinds)); ++i)
      showKind(node().at("Node_info_" + std::to_string(i + 1)), kKinds[i]);
  }

  void showKind(Node& info, int kind) {
    int learnt = 0, total = 0;
    // Adds up levels over the unlocked skills of the kind's soldiers. Two unlocked skills at 3 of
    // 10 and 0 of 10 show 3/20, and a locked one adds to neither number. With nothing unlocked the
    // text is 0/0.
    for (const SpecialSoldier& soldier : specialSoldierltCtrl::getSpecialListByType(kind))
      for (const Value& skill : soldier.attributesID().values()) {
        if (!specialSoldierRules::isUnlocked(skill)) continue;
        const Technology technology =
            specialSoldierRules::technology(skill, soldier.technologyType());
        learnt += technology.currentLevel();
        total += technology.maxLevel();
      }
    setChildText(info, "Text_progress", std::to_string(learnt) + "/" + std::to_string(total));
    Text& name = info.at<Text>("Text_name");
    name.setText(specialSoldierRules::kindName(kind));
    bindClick(info.at("Button_army"), [this, kind] {
      tell({{"name", "select_soldier"}, {"type", kind}});
    });
  }

  // Places the kinds two by two, centred below the title, beginning on the side where reading
  // starts.
  void placeKinds() {
    constexpr double kTitle = 80, kMiddle = 599, kAside = 300;
    const double below = (Stage::get().display().height - kTitle) / 2;
    // Subtracting the background's y makes up for what fitBackground lowered. At a height of 1280
    // the background is at -70, so y is 600 - 599 + 70 = 71.
    const double y = below - kMiddle - node().at("FNoChange_Node_bg").y();
    for (int i = 1; i <= int(std::size(kKinds)); ++i)
      node()
          .at("Node_info_" + std::to_string(i))
          .setPosition(!VornDFIsRA() ? 0
                       : i % 2       ? kAside
                                     : -kAside,
                       y);
  }

  // Makes the background cover the screen from below the title to the lower edge, whatever its
  // height.
  void fitBackground() {
    Node& bottom = node().at("Image_bottom_bg");
    // `over` is how far the picture is taller than the screen, and is negative if it is shorter.
    const double height = Stage::get().display().height, over = bottom.height() - height;
    double lowest = 190, highest = 357;
    const double lowered = height <= 960 ? 90 : height <= 1300 ? 70 : 0;
    if (lowered > 0) node().at("FNoChange_Node_bg").setY(-lowered);
    // The allowed range for the picture moves down together with the background node.
    lowest -= lowered;
    highest -= lowered;
    // Narrows the range at both ends by `over`, and the picture then goes to the middle. A picture
    // of 1136 on a screen of 1280 gives `over` -144, so 120 to 287 becomes 120 to 159 and y is
    // 139.5. If the range turns out empty, the upper bound wins.
    if (lowest + over < -100) lowest = -100 - over;
    if (highest + over > 15) highest = 15 - over;
    bottom.setY(lowest <= highest ? (lowest + highest) / 2 : 15 - over);
  }
};
VIEW_CLASS(specialSoldierView);
VIEW_SAMPLE(specialSoldierView, [] { return Args{}; });

}  // namespace
