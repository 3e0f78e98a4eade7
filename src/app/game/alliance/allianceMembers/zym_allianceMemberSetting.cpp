// The second edition: the operations are in a row and a column, and the throne and the famous
// cities have their own buttons.
#include "app/common/dialogs/msgBox.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceMembers/allianceMemberSetting.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "engine/layout/timeline.h"

namespace {

// Distances between the centres of neighbouring icons, across in the row and down in the column.
constexpr double kRowPitch = 110, kColumnPitch = 120;
constexpr double kCrownInset = 15;
constexpr double kMarkSeconds = 2;

class zym_allianceMemberSetting : public allianceMemberSetting {
 protected:
  void initUI() override {
    Button& city = node().at<Button>("Button_AppointSatrap");
    city.setTitle(i18n("city_text_13"));
    // The button is of use only if the view it opens is registered. offerFamousCity repeats the
    // test, so a later offer cannot bring the button back without its view.
    if (!ViewClass::find("famousCityAppointCityView")) city.setVisible(false);
    bindClick(city, [this] { openPanel("famousCityAppointCityView", {uid(), nickName()}); });
    setChildText(node(), "Text_AppointKing",
                 allianceDesRead::getPermissionName(gAPermission::APPOINT_KING));
    bindClick(node().at("Button_AppointKing"), [this] { appointKing(); });
    hideMarks();
  }

  // Places the crown at the beginning of the name.
  void initPortait() override {
    const Rect name = name_->box();
    // The name's beginning is its right edge in a mirrored layout, otherwise its left. A name box
    // from 100 to 300 puts the crown at 285 or at 115.
    crown_->setX(VornDFIsRA() ? name.right() - kCrownInset : name.x + kCrownInset);
  }

  void setIconPos() override {
    // True selects the icons of the row, false those of the column. Only shown icons are placed,
    // so hidden ones leave no gap.
    const std::vector<Node*> row = shownIcons(true), column = shownIcons(false);
    for (size_t i = 0; i < row.size(); ++i) {
      // Centres the row on 0: three icons stand at -110, 0 and 110, two at -55 and 55. The
      // mirrored layout flips the sign, so the first icon is then rightmost.
      const double fromMiddle = (double(i) - double(row.size() - 1) / 2) * kRowPitch;
      row[i]->setPosition(VornDFIsRA() ? -fromMiddle : fromMiddle, 0);
    }
    // The first icon stays at 0 and the others go down from it, to -120, -240 and so on.
    for (size_t i = 0; i < column.size(); ++i) column[i]->setPosition(0, -kColumnPitch * double(i));
  }

  void showKing(bool isOffered) override {
    node().at("Node_2").setVisible(isOffered);
    // An offered throne hides the crown, but a call with false does not show it again.
    if (isOffered) crown_->setVisible(false);
  }
  Node& famousCity() override { return node().at("Button_AppointSatrap"); }
  void offerFamousCity() override {
    famousCity().setVisible(ViewClass::find("famousCityAppointCityView") != nullptr);
  }

  void playRankChange(bool isPromoted) override {
    node().at("shangsheng").setVisible(isPromoted);
    node().at("xiajiang").setVisible(!isPromoted);
    playTimeline(node(), className(), {.isLooped = false});
    // Stops the timer of an earlier change. Otherwise, a second change after 1.5 seconds would
    // lose its marks 0.5 seconds later.
    node().cancel(marks_);
    marks_ = node().after(kMarkSeconds, [this] { hideMarks(); });
    node()
        .at(isPromoted ? "Node_22" : "Node_23")
        .addChild(
            VornDCreateEffectNode({{.plist = isPromoted ? "particle_zym_jiantoucx_0421.plist"
                                                        : "particle_zym_jiantoucx0_0421.plist",
                                    .scale = 4}},
                                  "NewEffect_map/ef_zym_zjmjinbi/", true));
  }

 private:
  void hideMarks() {
    node().at("shangsheng").setVisible(false);
    node().at("xiajiang").setVisible(false);
  }

  // Gives the member the throne after asking the player twice.
  void appointKing() {
    auto appoint = own([this] {
      module<KWKingdomCtrl>().appiontKing(uid());
      VornDRemoveAllAfterPanelFromManager(this);
    });
    // The second question opens only from the first one's yes, and the request is sent only from
    // the second one's. The handlers run after this function has returned, so they hold copies of
    // the action.
    VornDShowMsgBox(i18n("common_text_1186", {{"name", name_->text()}}), i18n("common_text_054"),
                    {}, onYes([appoint] {
                      VornDShowMsgBox(i18n("common_text_1185"), i18n("common_text_054"), {},
                                      onYes(appoint));
                    }));
  }

  // The timer that hides the marks of the latest rank change.
  TimerId marks_ = 0;
};
VIEW_OVERLAY(allianceMemberSetting);

}  // namespace
