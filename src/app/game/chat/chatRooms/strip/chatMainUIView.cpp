// The strip on the main screen with the newest message of each channel. A swipe shows the next
// channel, a tap opens the chat there.
#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/chat/chatRooms/strip/chatMainUIViewBox.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"

namespace {

using namespace gChatChannel;

constexpr double kWidth = 640;
// Four times the movement that still counts as a tap, so a slightly shaky tap doesn't turn the
// page.
constexpr double kSwipe = 4 * TOUCH_MOVED_ERROR_VALUE;
constexpr double kSlideSeconds = 0.3;

std::string channelName(int channel) {
  switch (channel) {
    case ALLIANCE:
      return "alliance";
    case AREA:
      return "area";
    case CAMP:
      return "camp";
  }
  return "kingdom";
}

// Keeps two notions of the channel: curChannel is the page that the strip shows, while chatDataMgr
// holds the saved choice that openChat uses. changeToChannel sets both; MoveToChannel moves only
// the strip, as for MESSAGE_CHAT_GO_TO_CHANNEL. The pages lie side by side in slides_, and
// _nodeOrder says which are there and in what order.
class chatMainUIView : public baseView {
 public:
  // Needs the three lines that ctor creates, in its order: Kingdom, Area, Alliance. The middle
  // line serves either CAMP or AREA.
  void initWithData() {
    lines_[0]->initWithData({{"chatChannel", KINGDOM}});
    lines_[1]->initWithData({{"chatChannel", worldMapDefine::isInCloudPeak() ? CAMP : AREA}});
    lines_[2]->initWithData({{"chatChannel", ALLIANCE}});
  }

  void refreshUI() {
    area_ = chatFunctions::isAreaChannelOpen();
    _nodeOrder = {KINGDOM};
    if (area_.isOpen) _nodeOrder.push_back(area_.showCamp ? CAMP : AREA);
    _nodeOrder.push_back(ALLIANCE);
    // In a right-to-left layout the pages run the other way, so the order is reversed and the
    // index arithmetic in MoveToChannel and turn stays the same.
    if (VornDFIsRA()) std::reverse(_nodeOrder.begin(), _nodeOrder.end());
    setBottomImgState();
    // MoveToChannel moves by a distance from curChannel, so curChannel and the position of slides_
    // must be reset together before it is called. A slide still running would go on shifting the
    // strip after the reset, so it is stopped first.
    curChannel = KINGDOM;
    showMarker();
    slides_->stopActions();
    slides_->setX(VornDFPosXForRight(0));
    MoveToChannel(chatMgr<chatDataMgr>().getGChatChannel(), false);
  }

  void changeToChannel(int chatChannel, bool bAnimated) {
    MoveToChannel(chatChannel, bAnimated);
    chatMgr<chatDataMgr>().setGChatChannel(chatChannel);
    chatMgr<chatDataMgr>().saveGChatChannel();
    // A player without an alliance has nothing to read on the strip there, so the chat is opened
    // at once.
    if (chatChannel == ALLIANCE && !module<allianceMgr>().hasJoinAlliance()) openChat();
  }

  void MoveToChannel(int targetChannel, bool bAnimate) {
    // A saved or requested AREA or CAMP may be closed by now; the strip then falls back to
    // KINGDOM.
    if (!area_.isOpen && (targetChannel == AREA || targetChannel == CAMP)) targetChannel = KINGDOM;
    auto target = std::find(_nodeOrder.begin(), _nodeOrder.end(), targetChannel);
    // Must come before the distance is worked out: a channel that isn't in _nodeOrder has no
    // position, and the strip stays where it is.
    if (targetChannel == curChannel || target == _nodeOrder.end()) return;
    // Pages to the right need a shift to the left: from KINGDOM at index 0 to ALLIANCE at index 2
    // it is -640 * 2 = -1280.
    double way = -kWidth * double(target - place());
    if (bAnimate) {
      slides_->run(moveBy(kSlideSeconds, {way, 0}));
    } else {
      slides_->setX(slides_->x() + way);
    }
    // Changes at once, even while the slide still runs, but only after place() has been used for
    // the distance above.
    curChannel = targetChannel;
    showMarker();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_CHAT_GO_TO_CHANNEL",
                    [this](const Table& m) { MoveToChannel(m["channel"].integer(), false); });
    VornDAddMessage(this, "MESSAGE_MAINSCEN_LOGINFINSH", [this](const Table&) { refreshUI(); });
    // The channel for the player's language may close when the player goes to war.
    VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) {
      if (chatFunctions::isAreaChannelOpen().isOpen != area_.isOpen) refreshUI();
    });
  }

 protected:
  // Doesn't fit the layout to the screen as `baseView` does, because the main screen places the
  // strip.
  Ref<Node> makeNode(const ViewTarget& target) override { return View::makeNode(target); }

  void ctor(const Args&) override {
    Button& button = node().at<Button>("Button_chat");
    button.setPressZoom(false);
    button.setGroupID(mainUIDef::uiGroupID::group_chat);
    button.onTouch([this](const Touch& touch) { touched(touch); });
    node().at("img_chat").setScale(0.8);
    for (const char* name : {"Kingdom", "Area", "Alliance"})
      lines_.push_back(
          extendedChild<chatMainUIViewBox>(*this, std::string("CCS_chatMainUIViewBox_") + name));
    // Comes last, because setBottomImgState already reaches into lines_[1] and lines_[2].
    refreshUI();
  }

 private:
  std::vector<int>::const_iterator place() const {
    return std::find(_nodeOrder.begin(), _nodeOrder.end(), curChannel);
  }

  // Places a dot and a line of text for each channel that is open, side by side.
  void setBottomImgState() {
    node().at("img_chatC").setVisible(area_.isOpen);
    node().at("img_chatL").setX(VornDFPosXForRight(area_.isOpen ? 299.5 : 320));
    node().at("img_chatR").setX(VornDFPosXForRight(area_.isOpen ? 340.5 : 320));
    lines_[1]->node().setVisible(area_.isOpen);
    // Without the middle page ALLIANCE becomes the second one, so its line moves to 705, within
    // 640 to 1280. With it, 1350 lies on the third page, which starts at 1280.
    lines_[2]->node().setX(VornDFPosXForRight(area_.isOpen ? 1350 : 705));
  }

  void showMarker() {
    double x = curChannel == KINGDOM ? 279 : curChannel == ALLIANCE ? 361 : 320;
    // Two dots instead of three: the marker keeps its step of 41 around the centre at 320, so the
    // places are 299.5 and 340.5 rather than 279, 320 and 361.
    if (!area_.isOpen) x = curChannel == KINGDOM ? 299.5 : 340.5;
    node().at("img_chat_current").setX(VornDFPosXForRight(x));
  }

  void touched(const Touch& touch) {
    double way = touch.at.x - touch.begin.x;
    if (touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Canceled) swipe_ = 0;
    // A finger moving right pulls in the channel on the left, hence the opposite sign. The last
    // direction beyond the threshold stays, even if the finger then comes back nearer to its
    // start.
    if (touch.phase == TouchPhase::Moved && std::abs(way) > kSwipe) swipe_ = way > 0 ? -1 : 1;
    if (touch.phase != TouchPhase::Ended) return;
    VornDPlaySound("click_chat");
    VornDSendMessage("MESSAGE_MAINCITYVIEW_LEAVE_MOVE_MODE");
    // Takes the direction and clears it in one step, so the next touch starts without a swipe.
    // Zero means a tap, which goes on to open the chat.
    if (int direction = std::exchange(swipe_, 0)) return turn(direction);
    if (!isNative()) refreshUI();
    openChat();
  }

  void turn(int direction) {
    // Stops at both ends instead of wrapping around. With three channels, a step of 1 from index 2
    // gives 3 and is held at 2, so the strip doesn't move.
    long at =
        std::clamp<long>(place() - _nodeOrder.begin() + direction, 0, long(_nodeOrder.size()) - 1);
    changeToChannel(_nodeOrder[std::size_t(at)], true);
    userSDKManager::logEvent(
        TDonEvent::click_chat_channel,
        Table{{"channel", channelName(chatMgr<chatDataMgr>().getGChatChannel())}});
  }

  static bool isNative() { return askModule("chatSDKManager", "isSDKVersion").isTrue(); }

  void openChat() {
    if (!isNative()) {
      openPanel("chatView");
      return;
    }
    // Goes by the saved channel, not by curChannel. The SDK is asked to open only ALLIANCE or
    // KINGDOM, while the click is logged for any channel.
    int saved = chatMgr<chatDataMgr>().getGChatChannel();
    if (saved == ALLIANCE || saved == KINGDOM)
      askModule(
          "chatSDKManager", "OpenChat",
          {Table{{"chatType", saved == ALLIANCE ? gChatTypeUI::alliance : gChatTypeUI::kingdom}}});
    userSDKManager::logEvent(TDonEvent::click_chat_view, Table());
  }

  int curChannel = KINGDOM;
  std::vector<int> _nodeOrder;  // the channels from left to right
  chatFunctions::AreaChannel area_;
  int swipe_ = 0;  // 1 leads to the channel on the right
  std::vector<Handle<chatMainUIViewBox>> lines_;
  Child<Node> slides_{this, "Node_content"};
};
VIEW_CLASS(chatMainUIView);
VIEW_OPERATION(chatMainUIView, initWithData);

}  // namespace
