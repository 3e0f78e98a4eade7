// The alliance honours of a past season: an emblem for each kind, lit if any alliance won it.
#include <vector>

#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/game/wars/pyramidPalace/allianceHonours.h"
#include "app/game/wars/pyramidPalace/emblemDissolve.h"
#include "app/game/wars/pyramidPalace/palaceParts.h"
#include "app/state/base/awaitContents.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "engine/effects/skeleton.h"

namespace {

// `kTallScreen` is handed to `fitPalace` as the full height, so a display 1000 points high gives a
// scale of about 0.81.
constexpr double kTallScreen = 1236, kLightSeconds = 5;
constexpr Point kFlagPlace{0, -170};
constexpr int kBehind = -1;

}  // namespace

class pyramidBattleHororCategoryMain : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Hall_of_Fame_text_09"));
    VornDCreatAnimation("pyramidBattleHororCategoryBanner", &node().at("Node_Banner_Icon"));
    // `lights_` is read at each tick, so the timer can start before the honours arrive: until then
    // the list is empty and nothing flashes. Later ticks follow whichever emblems are lit.
    VornDCreateTimerEx(
        this,
        [this](double) {
          for (Node* light : lights_)
            VornDCreatAnimation("pyramidBattleCategoryNodeLight", light, false);
        },
        kLightSeconds);
    fitPalace(node().at("Node_Scale"), kTallScreen);
    for (const HonourCategory& category : honourCategories()) {
      Node& emblem = node().at(category.emblem);
      setChildText(emblem, "Text_Name", honourName(category.type));
      // Every emblem starts out gray. `initData` gives the colours back to the kinds that have
      // holders.
      VornDSetGray(&emblem, true, true);
      bindClick(emblem.at("Button_Item"), [this, type = category.type] { open(type); });
    }
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_HOROR_TEAM_GOTTON",
                    [this](const Table& m) {
                      // The reply carries the season it was asked for, and one for another season
                      // is dropped.
                      if (m["clientData"].integer() == seasonNo_) initData(m["data"].table());
                    });
  }

  // `data`: the season's number.
  void initData(const Args& data) override {
    // The season must be set before the request, which reads it and whose reply is compared with
    // it. Without an argument it is season 1.
    setSeasonNo(data[0].integer(1));
    req4Data();
  }
  void setSeasonNo(int seasonNo) { seasonNo_ = seasonNo; }
  void req4Data() {
    awaitContents(*this, node(), [this] {
      return module<pyramidNewPostSeasonWarCtrl>().reqAllinceHororTeamsList(seasonNo_);
    });
  }

 private:
  bool hasHolders(int type) const { return !honours_[type].table().isEmpty(); }

  // Takes over a reply and may run more than once. `lights_` is emptied first, or a second reply
  // would list the same lights twice.
  void initData(const Table& honours) {
    honours_ = honours;
    lights_.clear();
    for (const HonourCategory& category : honourCategories()) {
      Node& emblem = node().at(category.emblem);
      Node& light = emblem.at("Node_Light");
      VornDSetGray(&emblem, !hasHolders(category.type), true);
      if (hasHolders(category.type))
        lights_.push_back(&light);
      else
        light.stopActions();
    }
    // `exchange` returns the old value, so the intro plays for the first reply only. It comes
    // after `honours_` is stored, because the dissolve and the flags ask `hasHolders`.
    if (!std::exchange(isKnown_, true)) playIntro();
  }

  // The emblems appear, then flags drop down below them and wave.
  void playIntro() {
    // The intro's own frame events drive the steps, so their timing lies in the animation and not
    // here. `flagDrop` has to come before `flagLoop`, which finds its flags in `flags_`.
    const Ref<Timeline> intro = VornDCreatAnimation(className(), &node(), false).action;
    VornDSetFrameEventCallBack(intro.get(), {{"startAnim", [this] { startDissolve(); }},
                                             {"flagDrop", [this] { dropFlags(); }},
                                             {"flagLoop", [this] {
                                                for (const Ref<Skeleton>& flag : flags_)
                                                  flag->setAnimation(0, "piaodong", true);
                                              }}});
  }

  void startDissolve() {
    for (const HonourCategory& category : honourCategories())
      dissolve_.add(&node().at(category.emblem).at<Sprite>("rongyuguan_bg_06_110"),
                    !hasHolders(category.type));
    // Runs until `advance` reports that all emblems are visible, then removes itself. The id is
    // kept in a member because it is known only after the callback has been created.
    timer_ = VorndCreateTimer(
        this,
        [this](double seconds) {
          if (!dissolve_.advance(seconds)) VornDManagerRemoveTimer(this, timer_);
        },
        true);
  }

  void dropFlags() {
    for (const HonourCategory& category : honourCategories()) {
      // Kinds without holders get a flag too, but from another skeleton file.
      const char* file = hasHolders(category.type) ? "spine/rongyuguan/rongyuguan.skel"
                                                   : "spine/rongyuguan/rongyuguanhui.skel";
      Ref<Skeleton> flag = make<Skeleton>(file);
      flag->setAnimation(0, "luoxia", false);
      flag->setPosition(kFlagPlace);
      node().at(category.emblem).at("Node_Item").addChild(flag, kBehind);
      // Kept so that `flagLoop` can switch the same flags from the drop, which plays once, to the
      // looping animation.
      flags_.push_back(flag);
    }
  }

  // Taps are ignored until the honours are known, as an empty table would otherwise look like a
  // kind nobody won.
  void open(int type) {
    if (!isKnown_) return;
    if (!hasHolders(type)) {
      VornDShowMsgTip(i18n("common_text_927"));
      return;
    }
    Handle<basePanel> list = VornDCreatePanel("pyramidBattleHororAllianceList");
    list->initData(Args{honours_, seasonNo_});
    list->show();
    // Comes after `initData`, which hands over the honours and opens the default kind. This call
    // then switches to the kind that was tapped.
    list->call("initDefaultSetectedTag", {type});
  }

  Table honours_;  // a list for each kind
  int seasonNo_ = 1;
  bool isKnown_ = false;  // the honours have been received
  std::vector<Node*> lights_;
  std::vector<Ref<Skeleton>> flags_;
  emblemDissolve dissolve_;
  TimerId timer_ = 0;
};

VIEW_CLASS(pyramidBattleHororCategoryMain);
VIEW_SAMPLE(pyramidBattleHororCategoryMain, [] { return Args{3}; });
VIEW_PHASE(pyramidBattleHororCategoryMain, skippedSeason, [] { return Args{2}; });
