// Another player's invitation to a rally: a note that slides in and stays for some seconds.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/atLogin.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/watchTowerDef.h"
#include "app/game/alliance/warHall/warTargets.h"
#include "app/state/contests/placeNames.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/action.h"
#include "engine/widgets/button.h"

using namespace gMapObjTypeDef;

namespace {

constexpr double kStay = 15, kSlide = 0.6, kWay = 640;

// The name of a rally's target, taken from the invitation.
std::string getTargetName(const Table& target) {
  const std::string name = target["name"].text();
  if (!name.empty()) return name;
  const Value id = target["objId"];
  const Value lv = target.has("lv") ? target["lv"] : target["level"];
  const int type = target["mapType"].integer();
  switch (type) {
    case mapObjTypeBoss:
    case mapTypeHeroBattleBoss1:
    case mapTypeHeroBattleBoss2:
    case mapTypeGodBeast:
    case mapTypeBossRandomPos:
      return warTargets::bossName(id);
    case mapObjTypeAllianceBuild:
      return warTargets::taggedName(target, placeName(type, id));
    case mapObjTypeTory:
      return target["allianceAbb"].text() + placeName(type, id);
    case mapObjTypeLegendLord:
      return placeName(type, id);
    case mapTypeWorshipBull:
      return warTargets::bossNameWithLv(id, lv);
    case mapTypeWildCattleRider:
      return warTargets::bossNameWithLv(warTargets::riderId(id, lv), lv);
    default:
      break;
  }
  if (const std::string place = placeName(type, id, target["subMapType"]); !place.empty())
    return place;
  if (auto key = gClientTargetBuildName.find(type)) return i18n(*key);
  if (type == mapTypeBossCapture)
    return i18n("ZYM_arrest_003", {{"level", worldMapDefine::getJinakangmoBossLv(id)}});
  return "???";
}

}  // namespace

class allianceWarJijieTip : public touchBaseView {
 public:
  using touchBaseView::initData;
  // A list whose first entry is the invitation: {massId, name, target}.
  void initData(const Args& data) override {
    invitation_ = data[0][1].table();
    auto styled = [](const char* color) { return Value(inColor(color)); };
    node()
        .at<Text>("Text_content")
        .setText(
            i18n_html("invite_new_06",
                      {{"name", VornDHtmlEscape(invitation_["name"].text())},
                       {"target", VornDHtmlEscape(getTargetName(invitation_["target"].table()))}},
                      {{"name", styled("#C05028")},
                       {"target", styled("#C05028")},
                       {"__default", styled("#55371F")}}));
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_WAR_INVITE_REQ",
                    [this](const Table&) { closePanel(); });
  }

  Tab tabMain() override {
    return {{"s1",
             [this](Context& c) {
               c.call(VornDTabCountDown(serviceFunctions::systemTime() + kStay,
                                        node().at<Text>("Text_join"),
                                        [](double seconds) {
                                          return i18n("common_text_068") +
                                                 VornDWrapHtmlTagByStyle(
                                                     "(" + Value(std::floor(seconds)).text() + ")",
                                                     inColor("#FFFA96"));
                                        }),
                      "s2");
             }},
            {"s3", [this](Context&) { closePanel(); }}};
  }

 protected:
  void ctor(const Args&) override {
    useController = true;
    isAddToPopManager = true;
    isHidePrePanel = false;
    setSwallowTouches(false);
    setBackGround(0);
    node().at<Text>("Text_content").setMarkup(true);
    node().at<Text>("Text_join").setMarkup(true);
    bindClick(node().at("Button_refuse"), [this] { closePanel(); });
    bindClick(node().at("Button_join"), [this] { join(); });
    Node& note = node().at("Top_Panel_note");
    const double way = VornDFIsRA() ? -kWay : kWay;
    note.setX(note.x() + way);
    note.run(moveBy(kSlide, {-way, 0}).eased(curve::expoEaseOut));
  }

 private:
  void join() {
    const Value massId = invitation_["massId"];
    const List<MarchQueue> queues =
        module<kingdomMapCtrl>().kingdomMapCell.getWarHallData(massId).queues();
    closePanel();
    if (queues.size() == 0) return void(VornDShowMsgTip(i18n("ZYM_common_text_4973")));
    openPanel("allianceWarRallyView", {massId, queues[1]});
  }

  Table invitation_;
};

VIEW_CLASS(allianceWarJijieTip);
VIEW_SAMPLE(allianceWarJijieTip, [] {
  const MarchQueue rally =
      module<kingdomMapCtrl>().kingdomMapCell.localQueueMgr.getQueue(505).value_or(MarchQueue());
  return Args{Table::list({Table{
      {"massId", rally.id()}, {"name", rally.from()["name"]}, {"target", rally.to().copy()}}})};
});

namespace {

const FeatureEntry<AtLogin> invitations({[](Context&) {
  static const Ref<Object> owner = make<Object>();
  VornDAddMessage(owner.get(), "MESSAGE_ALLIANCE_WAR_INVITE_REQ", [](const Table& m) {
    if (!m["data"].isTable()) return;
    // Delayed until an earlier note has heard the same message and closed.
    Scheduler::main().after(0, [data = m["data"]] { openPanel("allianceWarJijieTip", {data}); });
  });
}});

}  // namespace
