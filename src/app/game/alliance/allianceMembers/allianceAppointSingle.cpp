// A member who could hold a vacant post. A tap gives them the post.
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/facade/players/allianceNewMemberSingle.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceOfficerDesRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordLocalData.h"

namespace {

// The first edition's head image is drawn at this size; the second edition leaves the head to the
// base class.
constexpr Size kHead{92, 92};

class allianceAppointSingle : public allianceNewMemberSingle {
 public:
  void ctor(const Args& params) override {
    allianceNewMemberSingle::ctor(params);
    // The handler ignores the row and value it is given, because appoint reads the member's name
    // and uid through get when the tap comes.
    setHandle([this](memberRow&, const Value&) { appoint(); });
  }

  // {rank, the member's record, alliance's id, gAllianceOfficerType}
  void initData(const Args& args) override {
    // The post is kept here because the base class is given only the first three arguments.
    type = args[3].integer();
    allianceNewMemberSingle::initData({args[0], args[1], args[2]});
  }

 protected:
  bool isAway() const override { return isFromOtherKingdom(); }

  void showHead(bool isGray) override {
    if (gzym()) return allianceNewMemberSingle::showHead(isGray);
    // Emptying the holder first keeps a repeated call from stacking a second head on the first.
    Node& holder = node().at("Node_Head");
    holder.removeAllChildren();
    Ref<Image> head = make<Image>();
    head->setSize(kHead);
    head->setFrame(lordLocalData::getHead(get("iconID")));
    head->setGray(isGray);
    holder.addChild(head);
  }

 private:
  void appoint() {
    // A member from another kingdom can't be appointed: the tap ends with a tip, and no request is
    // sent.
    if (isAway()) {
      VornDShowMsgTip(i18n("common_text_3400"));
      return;
    }
    const std::string officer = i18n(allianceOfficerDesRead::getOfficerName(type));
    VornDShowMsgBox(i18n("alliance_officer_4", {{"name", get("nickName")}, {"officer", officer}}),
                    i18n("common_text_204"), {}, onYes([type = type, uid = get("uid")] {
                      module<allianceMgr>().reqOfficerAppoint(type, uid);
                    }));
  }

  int type = 0;
};
VIEW_CLASS(allianceAppointSingle, .layout = "allianceNewMemberSingle");
VIEW_SAMPLE(allianceAppointSingle, [] {
  const Member lord = module<realmWorld>().lords()[3];
  return Args{nullptr, lord, lord.minfo().aid(), gAllianceOfficerType::PLANNER};
});

}  // namespace
