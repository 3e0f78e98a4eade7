/*
 * Puts a fresh content view into a titled frame each time it gets an alliance, and passes the
 * arguments on unchanged. It closes itself on the message that the player's joining sends.
 */
#include "app/game/alliance/allianceHome/allianceInfoView.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/game/alliance/allianceHome/allianceInfoViewContent.h"
#include "app/state/others/realmWorld.h"
#include "engine/scene/stage.h"

VIEW_CLASS(allianceInfoView);
VIEW_SAMPLE(allianceInfoView, [] {
  // The sample leaves the player's own alliance first, so the profile is seen by somebody without
  // one; asMember below skips that step.
  realmWorld& world = module<realmWorld>();
  world.leave(world.own());
  return Args{world.alliances()[1]};
});
VIEW_PHASE(allianceInfoView, asMember, [] { return Args{module<realmWorld>().alliances()[2]}; });

namespace {

constexpr double kDesign = 1136;
constexpr double kShortScreen = 1100;  // the content shrinks on screens lower than this

}  // namespace

void allianceInfoView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  needCallBack2SDK = true;
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_title")
      ->setTitle(i18n("common_text_183"));
}

void allianceInfoView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_JOIN_FRESH", [this](const Table&) { closePanel(); });
}

void allianceInfoView::initData(const Args& allianceAndKid) {
  Node* area = &node().at("Node_content");
  // A second initData would otherwise stack a new content view on the old one.
  area->removeAllChildren();
  Handle<allianceInfoViewContent> content = createView<allianceInfoViewContent>();
  content->node().setAnchor(0.5, 0);
  content->node().setPosition(0, 0);
  double height = Stage::get().display().height;
  // A height of 1000 gives a scale of 1000 / 1136, about 0.88. From 1100 up the content keeps its
  // full size. The anchor at the bottom centre keeps that point in place.
  if (height < kShortScreen) content->node().setScale(height / kDesign);
  area->addChild(content.node());
  content->initData(allianceAndKid);
}
