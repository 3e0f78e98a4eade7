// Shows how many more troops the target can take in, before reinforcements are sent.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/base/keepAsking.h"
#include "app/state/city/buildLogic.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/widgets/button.h"

namespace {

constexpr Color kFull{131, 31, 31}, kGrayTitle{200, 200, 200};

// The caller provides the ids, the types and perhaps the name; answered fills in cur, max and uPos
// and replaces instanceID.
struct HelpTarget : Record {
  RECORD(HelpTarget)
  FIELD(Value, uid)
  FIELD(int, dispatchType)
  FIELD(Value, instanceID)
  FIELD(int, instanceType)  // gMapObjTypeDef
  FIELD(Value, targetName)
  FIELD(double, cur)  // soldiers who are there now; `max` is the limit
  FIELD(double, max)
  FIELD(Table, uPos)
};

// Whether the target is a place without a lord. If the server gives no limit for such a place, it
// takes in as many troops as the player's hall of war can gather.
bool isPlace(int type) {
  return type == gMapObjTypeDef::mapObjTypeBattlefieldSite ||
         type == gMapObjTypeDef::mapTypeFamousCity || type == gMapObjTypeDef::mapObjTypeRemainsWar;
}

}  // namespace

// Asks how much room the target has and opens the dispatch screen with what is left. initData
// stores the target, hides the box and sends the request; the figures come by message to answered,
// which picks showRoom or showFull, or closes the box on an error. The send button is enabled only
// by showRoom, so send can rely on target_ holding the figures.
class reinforcementsMsgBox : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_554"));
    Text& about = node().at<Text>("Text_des");
    about.setMarkup(true);
    about.setText(VornDWrapHtmlTagByStyle(i18n("common_text_559"), inColor("#481A06")) +
                  VornDWrapHtmlTagByStyle(" (" + i18n("Gather_buff_06") + ")", inColor("#BF1402")));
    bindClick(*send_, [this] { send(); });
    send_->setEnabled(false);
    bindClick(*cancel_, [this] { closePanel(); });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_WORLD_MAP_ARMYHELP_REQDATA", [this](const Table& m) {
      const Value uid = m["clientData"];
      // Answers for another target are passed over; one that names no target is accepted.
      if (uid.isNothing() || uid.num() == target_.uid().num()) answered(m);
    });
  }

  void initData(const Args& data) override {
    // A copy, because answered writes into the record and the caller's table should stay as it is.
    target_ = HelpTarget(data[0].table().copy());
    VornDCreatrNewLoading();
    node().setVisible(false);
    keepAsking(*this, [this] {
      return module<kingdomMapCtrl>()
          .reqArmyHelpNum(target_.uid(), target_.instanceID())
          .then(own([this](const Answer& answer) {
            // A successful answer needs nothing here: the message brings the figures, and answered
            // takes the loading display away.
            if (answer.isDone()) return;
            VornDCloseLoading();
            // The request has failed and will be repeated. Until then the box has no numbers.
            node().setVisible(true);
          }));
    });
  }

  // The callback is never called.
  void setSelfCallBack(const Function& callback) { callBack_ = callback; }
  // The box may be closed while a request is still running, and the loading display would then
  // stay.
  void onExitPanel() override { VornDCloseLoading(); }

 private:
  void answered(const Table& m) {
    VornDCloseLoading();
    // A missing code and Err_None both count as success. Any other code closes the box, in one
    // case after a tip.
    if (const Value error = m["err"]; !error.isNothing() && error != gErrDef::Err_None) {
      if (m["errCode"] == gErrDef::Err_MAP_QUEUE_POS_CHANGE && worldMapDefine::isInNewTrial())
        VornDShowMsgTip(i18n("devilvalley_tips_09"));
      return closePanel();
    }
    node().setVisible(true);
    const Table room = m["data"].table();
    target_.cur(room["curNum"].num());
    target_.max(room["maxNum"].num());
    target_.uPos({{"x", room["x"]}, {"y", room["y"]}});
    target_.instanceID(room["id"]);
    // With a limit of 0 and a hall capacity of 50,000, the count then reads 0/50,000. The current
    // number is cleared so that the whole capacity can be sent.
    if (target_.max() == 0 && isPlace(target_.instanceType())) {
      target_.cur(0);
      target_.max(buildLogic::getHallofwarCapacity().total);
    }
    // The number of players is checked before the soldiers: 5 of 5 players means full even if
    // there is room for more troops. With a player limit of 0 this check is skipped.
    const double players = room["totalPlayerNum"].num(), most = room["totalMaxPlayerNum"].num();
    if (most > 0 && players >= most) return showFull("Teamfight_text_242");
    // A limit that is still 0 here gets its own text; 30,000 soldiers of 30,000 gets the other.
    if (target_.max() <= target_.cur())
      return showFull(target_.max() == 0 ? "common_text_558" : "common_text_1463");
    showRoom();
  }

  void showFull(const char* why) {
    setMessage(i18n(why), true);
    send_->setEnabled(false);
    send_->setTitleColor(kGrayTitle);
  }

  // Undoes all that showFull sets, since a later answer may find room again.
  void showRoom() {
    setMessage({}, false);
    setChildText(node(), "Text_count",
                 thousandsText(target_.cur()) + "/" + thousandsText(target_.max()));
    send_->setEnabled(true);
    send_->setTitleColor({255, 255, 255});
  }

  void setMessage(const std::string& text, bool isFull) {
    setChildText(node(), "Text_noEmbass", text);
    node().at("Text_noEmbass").setVisible(isFull);
    node().at("Text_1").setVisible(!isFull);
    node().at("Text_count").setVisible(!isFull);
    node().at("Image_textBg").setColor(isFull ? kFull : Color());
  }

  // Looks the name up if the calling screen didn't provide it.
  Value targetName() const {
    const auto lord = module<realmWorld>().lord(target_.uid());
    // If no name was given and the lord isn't found either, the result is still nothing.
    return target_.targetName().isNothing() && lord ? Value(lord->uinfo().nickName())
                                                    : target_.targetName();
  }

  void send() {
    // maxCount is the room left: 20,000 of 50,000 gives 30,000. The box closes even if the check
    // fails and no screen is opened.
    if (VornDEnoughTroops())
      openPanel("worldDispatchArmyView", {Table{{"toPoint", target_.uPos()},
                                                {"dispatchType", target_.dispatchType()},
                                                {"instanceID", target_.instanceID()},
                                                {"instanceType", gMapObjTypeDef::mapObjTypePlayer},
                                                {"maxCount", target_.max() - target_.cur()},
                                                {"targetName", targetName()}}});
    closePanel();
  }

  HelpTarget target_;
  Function callBack_;
  Child<Button> send_{this, "Button_send"}, cancel_{this, "Button_cancel"};
};

VIEW_CLASS(reinforcementsMsgBox);
VIEW_OPERATION(reinforcementsMsgBox, setSelfCallBack);
VIEW_SAMPLE(reinforcementsMsgBox, [] {
  return Args{Table{{"uid", 1200173},
                    {"dispatchType", worldMapDefine::worldMapTipButtonType_shibingYuabzhu}}};
});
