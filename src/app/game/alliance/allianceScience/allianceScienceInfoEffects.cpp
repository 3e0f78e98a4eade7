// The effects after a donation: extra points by luck, doubled rewards, and a light that runs along
// the bar.
#include "app/common/effects/effectNodes.h"
#include "app/common/language/language.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/game/alliance/allianceScience/allianceScienceInfoView.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "engine/scene/action.h"

namespace {

constexpr std::string_view kEffects = "Effect/AllianceLeader_effect/";
constexpr const char* kDigits = "fontsEx/zym_font_zhanli.fnt";
// The place of the particles and, except in the gzym edition, of the doubled-reward labels, in the
// view's own coordinates.
constexpr Point kMiddle{320, 600};
constexpr int kAbove = 2;

// Adds a layout to `parent`, plays its timeline once, and removes the layout again.
Tab tabPlayOnce(const char* layout, Node& parent, Fn<void(Node&)> fill = {}) {
  return {{"s1",
           [layout, parent = Weak<Node>(&parent), fill](Context& c) {
             Ref<Node> effect = VornDCreateCSBNode(layout);
             // The parent is held weakly, so a flow that is still waiting doesn't keep its nodes
             // alive. If the parent has gone or the layout gave no node, the flow stops before
             // anything is attached.
             if (!parent || !effect) return c.thenStop();
             fill(*effect);
             effect->setPosition(0, 0);
             parent->addChild(effect);
             // Kept in the flow's variables because the final step is a separate function and
             // finds the node there to remove it.
             c.v.set("effect", effect);
             c.call(g_t::waitForLastFrame(VornDCreatAnimation(layout, effect.get(), false).action),
                    "s2");
           }},
          {"final", [](Context& c) {
             if (Ref<Node> effect = c.v["effect"].object<Node>()) effect->removeFromParent();
           }}};
}

}  // namespace

// ---- a lucky donation, which earns extra points

void allianceScienceInfoView::danteCrit(const Table& data) {
  // The "crit" value in the message is an index into this level's list of point amounts, not a
  // factor. Entry 1 is the ordinary amount, so the factor shown is the quotient of the two: with
  // 100 at entry 1 and 500 at entry 3, a message with crit 3 shows ×5. An ordinary amount of zero
  // shows nothing, which also avoids dividing by it.
  const Table points = allianceltCtrl::scienceLvInfo(tableScienceData.id(), tableScienceData.lv(),
                                                     gAScienceLv::JUNIOR_SCI_POINT);
  const double ordinary = points[1].num();
  if (Ref<Context> controller = c(); controller && ordinary > 0)
    controller->call(tabShowCritAni(points[data["crit"].integer()].num() / ordinary), "crit_ani");
}

Tab allianceScienceInfoView::tabShowCritAni(double critPoint) {
  return {{"s1", [this, critPoint](Context& c) {
             // Runs on the new node before it is attached, so the number and the picture for the
             // player's language are in place from the first frame.
             auto fill = [critPoint](Node& effect) {
               setChildText(effect, "fnt_nums", leftToRight("×" + Value(critPoint).text()));
               effect.at("Sprite_crit")
                   .showFrame("common_text_4439_" + VornDGetDefaultLanguage() + ".png");
             };
             // The second call doesn't wait for the first, so the number and the particles play
             // together. They hang on different nodes: refreshProgress moves Node_crit_Ef to the
             // end of the filled bar, and the particles appear there.
             c.call(tabPlayOnce("critEfNode", node().at("Node_effect"), fill), "crit_point");
             c.call(tabPlayOnce("critEfNode_02", node().at("Node_crit_Ef")), "crit_particle");
           }}};
}

// ---- doubled rewards

void allianceScienceInfoView::contributeEffect(const Table& data) {
  constexpr const char* kName = "particle_node";
  // The particle node stays in the view after its first use and is restarted for later donations,
  // so repeated donations from a held button don't pile up nodes.
  if (Node* running = node().child(kName)) {
    VornDResetEffectNode(running);
  } else {
    Ref<Node> particles = VornDCreateEffectNode(
        {{.plist = "et_lmjx_01.plist", .name = "lmjx_1"},
         {.plist = "et_lmjx_02.plist", .pos = {0, -5}, .name = "lmjx_2"},
         {.plist = "et_lmjx_03.plist", .pos = {0, -15}, .scale = 1.6219, .name = "lmjx_3"}},
        kEffects);
    particles->setName(kName);
    particles->setPosition(kMiddle);
    node().addChild(particles, kAbove);
  }
  runDoubleAnimation(data["bType"].integer());
}

void allianceScienceInfoView::runDoubleAnimation(int bType) {
  constexpr const char* kName = "action_node";
  constexpr int kPoints = 1, kHonour = 2, kBoth = 3;
  constexpr double kSmall = 0.2, kSide = 40, kBetween = 30, kPointsY = 6;
  // Unlike the particles, the labels are built anew, since their rows depend on bType. A group
  // that is still playing is removed first, or two would overlap when donations follow quickly.
  if (Node* running = node().find(kName)) running->removeFromParent();
  Ref<Node> group = make<Node>(kName);
  group->setScale(kSmall);
  if (gzym()) {
    node().at("special_node").addChild(group, kAbove);
  } else {
    group->setPosition(kMiddle);
    node().addChild(group, kAbove);
  }

  // Puts the icon before the label in reading order: normally the icon is at x -40 and the label
  // at 40, and in a right-to-left language the two change places.
  const double side = VornDFIsRA() ? 1 : -1;
  auto addIcon = [&](const char* frame, double y) {
    group->add(make<Sprite>(frame))->setPosition(kSide * side, y);
  };
  auto addLabel = [&](double y) {
    Text* label = group->add(make<Text>(gzym() ? "* 2" : VornDFIsRA() ? "2 X" : "X 2"));
    label->setFont(kDigits);
    label->setDirectionMark(TextDirectionMark::LRM);
    label->setAlign(Align::Right);
    label->setPosition(-kSide * side, y);
  };
  // With both rewards there are two rows, points at y 30 and honour at y -30, each with its own
  // label. A single reward has one row with its label at y 0; the points icon then sits at 6, the
  // honour icon at 0.
  const double apart = bType == kBoth ? kBetween : 0;
  if (bType != kHonour)
    addIcon("icon_alliance_sciencepoint.png", bType == kPoints ? kPointsY : apart);
  if (bType != kPoints) addIcon("Alliance_honor.png", -apart);
  addLabel(apart);
  if (bType == kBoth) addLabel(-apart);
  // The group pops up in 0.2 seconds, rests for 0.5, then shrinks and fades for 0.5 before it
  // removes itself, 1.2 seconds in all.
  group->run(sequence({scaleTo(0.2, 1.6), delay(0.5),
                       parallel({scaleTo(0.5, kSmall), fadeOut(0.5)}), removeSelf()}));
}

// ---- light along the bar

void allianceScienceInfoView::runProgress() {
  // While the flag is set, a call only clears it, so the light first runs at the call after that.
  if (isFirstOpen) {
    isFirstOpen = false;
    return;
  }
  constexpr Color kDark{0, 0, 0}, kBright{204, 204, 204}, kWarm{85, 30, 0};
  constexpr double kHeight = 27, kMiddle = 199;  // the bar's height, and the middle of its glow
  constexpr double kRun = 0.15;                  // seconds
  auto bar = cellChild<commonProgressBar>(node(), "CCS_commonProgressBar_point");
  // The length of the filled part: 40 percent of a bar 500 wide gives 200. The panels, the light
  // and the glow are all laid out from it.
  const double width = bar->getProgress() / 100 * bar->node().at("LoadingBar_progress").width();
  node().at("Panel_touch_0").setSize(width, kHeight);
  node().at("Panel_touch_1").setSize(width + 8, 35);
  Node &light = node().at("Node_light"), &glow = node().at("Sprite_light"),
       &bottom = node().at("Sprite_5");
  // Actions left from an earlier run would go on changing the size, place and colour that are set
  // below. The resets are needed too, because the last run left the light enlarged, moved and
  // hidden.
  for (Node* part : {&light, &glow, &bottom}) part->stopActions();
  light.setSize(width, kHeight);
  light.setX(VornDFPosXForRight(0, width));
  light.setScale(1);
  light.setVisible(true);
  // The constructor gives both sprites additive blending, so black adds nothing to the picture.
  // Tinting from black and back to it therefore serves as fading in and out.
  glow.setColor(kDark);
  bottom.setColor(kDark);
  glow.setVisible(true);
  glow.setScale(4.94, 0.23);
  glow.setPosition(VornDFPosXForRight(kMiddle, width + 8), 18);
  const double beyond = VornDFPosXForRight(width + 100, width);
  // The light grows fivefold while it runs 100 past the filled part, so 200 filled gives a target
  // of 300, and then disappears.
  light.run(sequence({parallel({scaleTo(kRun, 5), moveTo(kRun, {beyond, 14})}), vanish()}));
  // The delay equals the light's run, so the glow flares up just as the light has passed. It
  // brightens until 0.25 seconds, stretches until 0.3 and is dark again at 0.65.
  glow.run(sequence({delay(kRun), tintTo(0.1, kBright), scaleTo(0.05, 4.93, 0.265),
                     parallel({scaleTo(0.28, 4.94, 0.27), tintTo(0.35, kDark)})}));
  bottom.run(sequence({delay(kRun), tintTo(0.1, kWarm), tintTo(0.35, kDark)}));
}
