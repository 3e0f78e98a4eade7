/*
 * Shows one request for help and passes a tap on its button to the owner. showRequest stores the
 * request before anything else reads it, then sets the texts, the progress and the head.
 * requestText turns the kind of help and its data into a sentence. The player's own request shows
 * the time saved and has no help button.
 */
#include "app/game/city/embassy/embassyViewSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/items/equipDesRead.h"
#include "engine/text/text.h"
#include "engine/widgets/loadingBar.h"

VIEW_CLASS(embassyViewSingle, .isPart = true);

namespace {

constexpr Color kOwnName{0x55, 0x37, 0x1f}, kOtherName{0, 0, 0};

}  // namespace

void embassyViewSingle::ctor(const Args&) {
  // The request is read at the time of the tap, so a row that has been given another request sends
  // the new one's ids. Without a handler a tap does nothing.
  bindCellTap(node().at("Button_help"), own([this] {
                if (help_) help_(request_.uid(), request_.queueTp());
              }));
}

void embassyViewSingle::showRequest(const HelpRequest& request, bool isMe) {
  request_ = request;
  for (const char* own : {"Text_savedTitle", "Text_saved"}) node().at(own).setVisible(isMe);
  node().at("Button_help").setVisible(!isMe);
  setChildText(node(), "Text_saved", VornDConvertSecondToString(request.totalReduceTime()));
  Text& name = node().at<Text>("Text_name");
  name.setText(request.nickName());
  name.setTextColor(isMe ? kOwnName : kOtherName);
  if (const std::string text = requestText(); !text.empty())
    setChildText(node(), "Text_request", text);
  const int helps = request.curHp(), most = request.totalHp();
  setChildText(node(), "Text_progress", std::to_string(helps) + "/" + std::to_string(most));
  // 3 helps of 12 fill 25 percent. The 100.0 keeps the division from dropping the fraction, and a
  // limit of 0 leaves the bar empty.
  node().at<LoadingBar>("LoadingBar_help").setPercent(most > 0 ? 100.0 * helps / most : 0);
  VornDGetHeadFromManager(&node().at("Image_head"), request.iconID(), request.avatar(), {},
                          request.uid());
}

// Returns "" for a kind of help that this client doesn't know; the row then keeps its text.
std::string embassyViewSingle::requestText() const {
  const Table data = request_.data();
  switch (request_.helpTp()) {
    case gAHelpType::BUILD_UPGRADE: {
      // A demolition names the level below `blv`: 8 gives the text for level 7.
      if (data["optype"] == BUILD_OPERATE_TYPE::DEMOLISH)
        return i18n("common_text_773", {{"name", buildDescribeRead::getName(data["bid"])},
                                        {"level", buildingLevelText(data["blv"].integer() - 1)}});
      // The lookup decides whether this is a war level, which has a text of its own, and
      // `level.lv` is the number to show, not `blv`.
      const ShownLevel level = VornDGetBuildWarLv(data["blv"].integer());
      return i18n(level.isWarLv ? "common_text_4123" : "common_text_580",
                  {{"name", buildDescribeRead::getName(data["bid"])}, {"level", level.lv}});
    }
    case gAHelpType::CURE_ARMY:
      return i18n("common_text_703");
    case gAHelpType::TECH_RESEARCH:
      return i18n("common_text_581", {{"name", collegeDesRead::getName(data["techid"])}});
    case gAHelpType::FORGING_EQUIP:
      return i18n("common_text_1263", {{"name", equipDesRead::getName(data["equipid"])}});
    case gAHelpType::CITY_BROKEN_HELP:
      return i18n("Postwar_aid_03");
  }
  return {};
}
