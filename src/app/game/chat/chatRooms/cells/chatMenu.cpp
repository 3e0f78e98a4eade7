#include "app/game/chat/chatRooms/cells/chatMenu.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/chatMenuHandlerMgr.h"
#include "app/state/chat/chatDesRead.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kHeight = 40, kTitleSize = 20, kAroundTitle = 30;
constexpr double kWindow = 400;  // a wider row gets page buttons
// A row that is scrolled to within this distance of its end gets no page button there.
constexpr double kEdge = 5;
constexpr double kPageSeconds = 0.2;
constexpr Size kPointer{23, 12};
constexpr double kPointerOverlap = 1;
constexpr double kScreen = 640, kScreenMargin = 40;
constexpr double kSeparatorX = 1;  // the separator's distance from the button's right edge
double buttonGap() { return gzym() ? 2 : 0; }

// The pictures of a button by its place in the row; the right end is the left one mirrored.
struct Look {
  const char *normal, *pressed;
  bool isFlipped = false;
};
Look endLook(bool isRight) {
  return gzym() ? Look{"zym_liangtian_bg_017_1.png", "zym_liangtian_bg_017_l.png", isRight}
                : Look{"frame_LT_kuozhangkuang1.png", "frame_LT_kuozhangkuang4.png", isRight};
}
Look middleLook() {
  return gzym() ? Look{"zym_liangtian_bg_017.png", "zym_liangtian_bg_017_l.png"}
                : Look{"frame_LT_kuozhangkuang2.png", "frame_LT_kuozhangkuang3.png"};
}
Look loneLook() {
  return gzym() ? middleLook() : Look{"frame_LT_kuozhangkuang6.png", "frame_LT_kuozhangkuang5.png"};
}
void wear(Button& button, const Look& look) {
  button.setImages(look.normal, look.pressed, look.pressed);
  button.setFlipped(look.isFlipped, false);
}

class chatMenu : public touchBaseView {
 public:
  void ctor(const Args&) override {
    setBackGround(0);
    setSwallowTouches(false);
    closeByDrags();
    next_->setFlipped(true, false);
    bindClick(*previous_, [this] { turnPage(-1); });
    bindClick(*next_, [this] { turnPage(1); });
    window_->onScroll([this](ScrollEvent) { updateArrow(); });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_CHAT_CLOSE_MENU", [this](const Table& m) {
      bool isOther = !data_.customData.table.isEmpty() &&
                     m["chatChannel"].integer() != data_.customData.chatChannel();
      if (!isOther) closePanel();
    });
  }

  // `data` holds only a list of actions. The menu then opens in its default place.
  void initData(const Args& data) override {
    ChatMenuData menu;
    for (const Value& id : data[0].table().values()) menu.menus.push_back(id.integer());
    init(menu);
  }

  void init(const ChatMenuData& data) {
    data_ = data;
    isRA_ = data.isRA.value_or(VornDFIsRA());
    initContent();
    alignContent();
    if (data.worldPos) alignPos(node().toNode(*data.worldPos));
    updateArrow();
  }

 private:
  // Closes the menu when the player drags a finger over it. This scrolls the chat below, and the
  // menu would then be beside another message.
  void closeByDrags() {
    node().onTouch([this, onTap = node().touchHandler()](const Touch& touch) {
      if (touch.isTap()) return onTap(touch);
      if (touch.phase == TouchPhase::Ended) closePanel();
    });
  }

  void initContent() {
    Button& pattern = node().at<Button>("Button_menu");
    for (int id : data_.menus) {
      Ref<Node> made = menuBtns_.empty() ? Ref<Node>(&pattern) : pattern.clone();
      if (!menuBtns_.empty()) window_->addChild(made);
      Button& button = static_cast<Button&>(*made);
      std::string title = i18n(chatDesRead::getMenuName(id));
      button.setTitleSize(kTitleSize);
      double width = measureText(title, button.title().style()).width;
      button.setSize({std::ceil(width) + kAroundTitle, kHeight});
      button.setTitle(title);
      button.setTag(id);
      wear(button, middleLook());
      Node& separator = button.at("Image_sep");
      separator.setPosition(button.width() - kSeparatorX, kHeight / 2);
      separator.setVisible(!gzym());
      bindCellTap(button, [this, id] { choose(id); }, {.alwaysSounds = false});
      menuBtns_.push_back(&button);
    }
  }

  void alignContent() {
    if (menuBtns_.empty()) return;
    double total = 0;
    for (Button* button : menuBtns_) total += button->width() + buttonGap();
    double x = isRA_ ? total : 0;
    for (Button* button : menuBtns_) {
      if (isRA_) x -= button->width();
      button->setPosition(x, 0);
      x += isRA_ ? -buttonGap() : button->width() + buttonGap();
    }
    left_ = isRA_ ? menuBtns_.back() : menuBtns_.front();
    right_ = isRA_ ? menuBtns_.front() : menuBtns_.back();
    right_->at("Image_sep").setVisible(false);
    isArrowOn_ = total >= kWindow;
    if (left_ == right_ && !isArrowOn_) {
      wear(*left_, loneLook());
    } else if (!isArrowOn_) {
      wear(*left_, endLook(false));
      wear(*right_, endLook(true));
    }
    previous_->setVisible(false);
    next_->setVisible(false);
    window_->setSize({std::min(total, kWindow), kHeight});
    window_->setInnerSize({total, kHeight});
    window_->setX(previous_->x() + previous_->width());
    next_->setX(window_->x() + window_->width());
    row_->setSize({previous_->width() + window_->width() + next_->width(), kHeight});
    isRA_ ? window_->jumpToRight() : window_->jumpToLeft();
  }

  void alignPos(Point anchor) {
    bool isBelow = data_.alignv == gMenuAlignVType::bottom;
    double side = isBelow ? -1 : 1;
    pointer_->setVisible(!gzym());
    pointer_->setFlipped(false, !isBelow);
    pointer_->setPosition(anchor.x, anchor.y + side * kPointer.height / 2);
    double gap = kPointer.height - kPointerOverlap;
    double half = row_->width() / 2 + kScreenMargin;
    double x = anchor.x < half ? half : std::min(anchor.x, kScreen - half);
    row_->setAnchor(0.5, 0);
    row_->setPosition(x, isBelow ? anchor.y - gap - kHeight : anchor.y + gap);
    row_->setX(x + awayFromSeam(anchor.x));
  }

  // Returns how far to shift the row so that the pointer doesn't touch the seam between two
  // buttons.
  double awayFromSeam(double pointerX) const {
    for (Button* button : menuBtns_) {
      double seam = node().toNode(button->toWorld({button->width(), 0})).x;
      double distance = std::abs(pointerX - seam);
      if (distance >= kPointer.width) continue;
      return seam <= pointerX ? distance - kPointer.width * 1.5 : kPointer.width - distance;
    }
    return 0;
  }

  // Shows a page button at each end where more buttons follow. The first and the last button of the
  // row get the look of an end only where no page button is beside them.
  void updateArrow() {
    if (!isArrowOn_) return;
    double offset = window_->innerPosition().x;
    bool hasLeft = offset < -kEdge;
    bool hasRight = offset > window_->width() - window_->innerSize().width + kEdge;
    previous_->setVisible(hasLeft);
    wear(*left_, hasLeft ? middleLook() : endLook(false));
    next_->setVisible(hasRight);
    wear(*right_, hasRight ? middleLook() : endLook(true));
  }

  // Scrolls so that a button cut off at the edge becomes fully visible.
  void turnPage(int direction) {
    double width = window_->width(), range = window_->innerSize().width - width;
    if (range <= 0) return;
    double begin = -window_->innerPosition().x;
    double edge = direction < 0 ? begin : begin + width;
    double target = begin + direction * width;
    for (Button* button : menuBtns_) {
      double from = button->x(), to = from + button->width();
      if (from >= edge || edge >= to) continue;
      target = direction < 0 ? to - width : from;
      break;
    }
    window_->scrollToPercent(std::clamp(100 * target / range, 0.0, 100.0), kPageSeconds, false);
  }

  void choose(int id) {
    if (data_.handle) {
      data_.handle(id);
    } else {
      chatMgr<chatMenuHandlerMgr>().onMenuClick(id, data_.customData);
    }
    closePanel();
  }

  ChatMenuData data_;
  bool isRA_ = false, isArrowOn_ = false;
  std::vector<Button*> menuBtns_;
  Button *left_ = nullptr, *right_ = nullptr;  // the first and the last button of the row
  Child<Node> row_{this, "Panel_row_FNoChange"};
  Child<ScrollView> window_{this, "ScrollView_menus"};
  Child<Button> previous_{this, "Button_left"}, next_{this, "Button_right"};
  Child<Image> pointer_{this, "Image_pointer"};
};
VIEW_CLASS(chatMenu);
VIEW_SAMPLE(chatMenu, [] {
  using namespace chatConst::OpId;
  return Args{
      Table::list({OpCopy, OpTranslate, OpCommonView, OpShield, OpReportHeadImg, OpReport})};
});
VIEW_PHASE(chatMenu, single, [] { return Args{Table::list({chatConst::OpId::OpCopy})}; });

}  // namespace

void openChatMenu(const ChatMenuData& data) {
  auto menu = createView<chatMenu>();
  menu->show();
  menu->init(data);
}
