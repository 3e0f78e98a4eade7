/*
 * Works out the size of a bubble from its content, places and draws it, and passes taps on.
 * ChatMeasures carries the numbers between the steps: measureSize reads the sizes of the content
 * and the bottom line and adds bgWidth and extraHeight, which placeContent needs. `init` therefore
 * measures first, then picks the skin and the side, and places everything before showBackground
 * uses the resulting rectangle. Positions count from the cell's lower left corner.
 */
#include "app/game/chat/chatRooms/cells/chatBubbleNode.h"

#include <algorithm>

#include "app/common/nodes/screenFit.h"
#include "app/common/rules/calendar.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/game/chat/chatRooms/cells/chatExtraNode.h"
#include "app/game/chat/chatRooms/cells/chatMeasures.h"
#include "app/game/chat/chatRooms/cells/frameLoop.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(chatBubbleNode);

namespace {

constexpr double kLongPress = 0.3;
constexpr double kMenuInset = 10;
constexpr double kExtraHeight = 32;

double minHeight() { return gzym() ? 60 : 112; }
double tipOffset() { return gzym() ? 10 : 0; }

// This is a minimum for the background alone. measureSize adds the margins to it afterwards.
double minWidth(int bubbleId) {
  switch (bubbleId) {
    case gBubbleId::BUBBLE_ID_RED_PACKET:
    case gBubbleId::BUBBLE_ID_SUPER_PACKET:
      return 280;
    case gBubbleId::BUBBLE_ID_KING:
      return 235;
  }
  return 200;
}

struct Sides {
  explicit Sides(const Table& list)
      : left(list[gPadding::left].num()),
        right(list[gPadding::right].num()),
        top(list[gPadding::top].num()),
        bottom(list[gPadding::bottom].num()) {}
  double left, right, top, bottom;
};

// Returns the height of the strip below a text that shares a place or a rally, and 0 for other
// messages.
double extraHeightOf(const ChatRecord& record) {
  Value data = record.customData();
  return isMapShare(data) || isRally(data) ? kExtraHeight : 0;
}

// The skin of BUBBLE_ID_OTHER has to exist, because it stands in for ids without a skin.
BubbleCfg skinOf(int bubbleId) {
  auto skin = chatSkinRead::getBubbleCfg(bubbleId);
  return skin ? *skin : *chatSkinRead::getBubbleCfg(int(gBubbleId::BUBBLE_ID_OTHER));
}

// A bottom line brings its own padding, which replaces the lower padding of the content. With 10
// above, a content of 40 and a line of 20 between 6 and 8, the sum is 10 + 40 + 34 = 84, which is
// raised to 112, or kept in gzym, where the minimum is 60.
double backgroundHeight(const BubbleCfg& cfg, const ChatMeasures& measures) {
  Sides padding(cfg.padding()), bottom(cfg.bottompadding());
  double line = measures.bottomSize.height;
  double below = line > 0 ? bottom.top + line + bottom.bottom : padding.bottom;
  return std::max(padding.top + measures.contentSize->height + below, minHeight());
}

}  // namespace

Size chatBubbleNode::measureSize(const ChatRecord& record) {
  ChatMeasures& measures = ChatMeasures::of(record);
  ChatRecord shown = record;
  shown.showBubbleId(chatFunctions::getShowBubbleId(record, true).bubbleId);
  BubbleCfg cfg = skinOf(record.showBubbleId());
  Sides padding(cfg.padding()), margin(cfg.margin());
  double width = measures.contentSize->width + padding.left + padding.right;
  if (measures.bottomSize.height > 0) {
    // The time and the tip share a line that must fit too. A time of 80, a tip of 60 and a gap of
    // 10 need 150 points plus the bottom padding, which matters only if the content needs less.
    Sides bottom(cfg.bottompadding());
    double line = measures.bottomSize.width;
    if (measures.bottomTipSize.width > 0)
      line += measures.bottomTipSize.width + measures.bottomSepw;
    width = std::max(width, bottom.left + line + bottom.right);
  }
  // The minimum goes by bubbleId, while the skin above goes by showBubbleId; the two may differ.
  measures.bgWidth = std::max(width, minWidth(record.bubbleId()));
  measures.extraHeight = extraHeightOf(record);
  return {measures.bgWidth + margin.left + margin.right,
          backgroundHeight(cfg, measures) + margin.top + margin.bottom + measures.extraHeight};
}

void chatBubbleNode::ctor(const Args&) {
  image_ = node().add(make<Image>());
  image_->setName("bubble_bg");
  widgets_ = node().add(make<Node>());
}

void chatBubbleNode::init(ChatRecord record) {
  data_ = record;
  setCellSize(measureSize(record));
  cfg_ = skinOf(record.showBubbleId());
  // A record without a direction is shown as one on the right.
  const Value* direction = record.table.find("direction");
  isLeft_ = direction && direction->integer() == gChatDirection::left;
  placeContent();
  showBackground();
  initWidgets();
  const ChatMeasures& measures = ChatMeasures::of(record);
  const Size time = measures.bottomSize, tip = measures.bottomTipSize;
  showOutline(isDebug(record), {255, 128, 0},
              {content_,
               {bottom_.x, bottom_.y, time.width, time.height},
               {bottomTip_.x, bottomTip_.y, tip.width, tip.height},
               background_});
}

// Places the background, the content, the time and the tip. On the left the skin is mirrored, so
// that the time is always at the end away from the writer's head.
void chatBubbleNode::placeContent() {
  const ChatMeasures& measures = ChatMeasures::of(data_);
  Sides padding(cfg_.padding()), margin(cfg_.margin()), bottom(cfg_.bottompadding());
  // Only the content's padding is swapped. The padding of the bottom line keeps its names, because
  // the left case below measures it from the opposite ends.
  if (isLeft_) std::swap(padding.left, padding.right);
  Size content = *measures.contentSize;
  double left = isLeft_ ? margin.right : margin.left;
  // `height` includes extraHeight, so the strip for shared places and rallies lies inside the
  // background.
  background_ = {left, margin.bottom, measures.bgWidth, height - margin.top - margin.bottom};

  double free = measures.bgWidth - padding.left - padding.right - content.width;
  int align = measures.contentAlign;
  if (!align) align = isRA(data_) ? gChatContentAlign::right : gChatContentAlign::left;
  // An alignment one above `left` gives 0.5 and two above gives 1. With 40 points free, the
  // content moves by 20 or 40.
  double share = (align - gChatContentAlign::left) / 2.0;
  content_ = {left + padding.left + free * share,
              height - margin.top - padding.top - content.height, content.width, content.height};

  double first = left + bottom.left, last = left + measures.bgWidth - bottom.right;
  double y = margin.bottom + bottom.bottom;
  // Both results are lower left corners, so whatever is placed from the right end also subtracts
  // its own width. tipOffset pushes the tip outwards on either side, by 10 points in gzym.
  if (isLeft_) {
    first = left + measures.bgWidth - bottom.left - measures.bottomSize.width;
    last = left + bottom.right - tipOffset();
  } else {
    last += tipOffset() - measures.bottomTipSize.width;
  }
  // A strip of 32 lifts the time by 32, while the tip stays down in the strip.
  bottom_ = {first, y + measures.extraHeight};
  bottomTip_ = {last, y};
}

void chatBubbleNode::showBackground() {
  // A skin may have a separate picture for the left. If it has none, the right one is mirrored.
  bool hasOwnLeft = isLeft_ && !cfg_.leftbg().empty();
  std::string frame = hasOwnLeft ? cfg_.leftbg() : cfg_.rightbg();
  image_->setFrame(frame.empty() ? "test" : frame);
  image_->setFlipped(isLeft_ && !hasOwnLeft, false);
  Table list = cfg_.capinsets();
  Rect insets{list[gCapInsets::x].num(), list[gCapInsets::y].num(), list[gCapInsets::width].num(),
              list[gCapInsets::height].num()};
  // The insets describe the right picture, so they are counted from the other end for a separate
  // left one. In a frame 100 wide, x 30 and width 20 become x 100 - 30 - 20 = 50. The frame must
  // already be set, since its width is needed.
  if (hasOwnLeft && image_->frame())
    insets.x = image_->frame()->size.width - insets.x - insets.width;
  image_->setCapInsets(insets);
  image_->setSize({background_.width, background_.height});
  image_->setPosition(background_.x + background_.width / 2,
                      background_.y + background_.height / 2);
}

// Adds the decorations of the skin. Reuses the sprites of the previous bubble.
void chatBubbleNode::initWidgets() {
  std::size_t used = 0;
  for (const Value& id : cfg_.widgets().values()) {
    // An id without a widget takes no sprite, so `used` counts the sprites in use and not the ids.
    auto widget = chatSkinRead::getBubbleWidget(data_.bubbleId(), id.integer());
    if (!widget) continue;
    if (used == widgets_->children().size()) widgets_->add(make<Sprite>());
    showWidget(static_cast<Sprite&>(*widgets_->children()[used++]), *widget);
  }
  // Sprites beyond those needed are hidden and kept for a later bubble. Their actions are stopped,
  // or an old animation would go on unseen.
  for (; used < widgets_->children().size(); ++used) {
    widgets_->children()[used]->stopActions();
    widgets_->children()[used]->setVisible(false);
  }
}

void chatBubbleNode::showWidget(Sprite& sprite, const BubbleWidget& widget) {
  bool isAnimation = widget.widgettype() == "Animation";
  bool hasOwnLeft = isLeft_ && !widget.leftbg().empty();
  std::string frame = hasOwnLeft ? widget.leftbg() : widget.rightbg();
  Table param = widget.param();
  sprite.stopActions();
  // Animations are shown in both editions, plain sprites not in gzym, and widgets of other types
  // nowhere.
  sprite.setVisible(isAnimation || (widget.widgettype() == "Sprite" && !gzym()));
  if (isAnimation) {
    // `aend` is used as a number of frames: astart 3 and aend 5 run from 3 to 7.
    int first = param["astart"].integer(), count = param["aend"].integer();
    runFrames(sprite, {frame, first, first + count - 1});
  } else {
    sprite.setFrame(frame);
  }
  sprite.setFlipped(isLeft_ && !hasOwnLeft, false);
  sprite.setScale(param["scale"].num(1));
  sprite.setPosition(getWidgetPos(widget.padding()));
}

// A padding of 0 means that the side isn't given. In a cell 300 wide, a left padding of 20 gives x
// 20, and a right one alone gives 280. For a bubble on the left these two results change places.
// The top takes precedence over the bottom in the same way.
Point chatBubbleNode::getWidgetPos(const Table& list) const {
  Sides padding(list);
  auto placed = [](double fromStart, double fromEnd, double length) {
    return fromStart != 0 ? fromStart : fromEnd != 0 ? length - fromEnd : 0;
  };
  return {isLeft_ ? (padding.left != 0 ? width - padding.left : padding.right)
                  : placed(padding.left, padding.right, width),
          padding.top != 0 ? height - padding.top : padding.bottom};
}

// ---- touches

void chatBubbleNode::setClickHandle(Fn<void()> handle) {
  listen();
  click_ = std::move(handle);
}

void chatBubbleNode::setLongClickHandle(Fn<void()> handle) {
  listen();
  longClick_ = std::move(handle);
}

// Has to run before a handler is stored: it registers the touch callback while both handlers are
// empty, and so does it just once.
void chatBubbleNode::listen() {
  if (click_ || longClick_) return;
  // The touch is passed on as well, so that the list can still be dragged by its bubbles.
  image_->setSwallowsTouches(false);
  image_->onTouch([this](const Touch& touch) { onTouchBg(touch); });
}

void chatBubbleNode::onTouchBg(const Touch& touch) {
  if (touch.phase == TouchPhase::Began) pressedAt_ = VornDGetSocketTime();
  if (touch.phase != TouchPhase::Ended || !touch.isTap()) return;
  // A bubble may be partly scrolled out of its list, and a tap on that part must not count. A
  // bubble without a list skips this test.
  if (scroll() && !VornDIsNodeVisibleOnScroll(*image_, scroll(), touch)) return;
  // A long press is recognised on release, not as soon as 0.3 seconds have passed.
  bool isLong = longClick_ && VornDGetSocketTime() - pressedAt_ > kLongPress;
  // Calls a copy, so the running handler stays alive even if it causes the member to be replaced.
  Fn<void()> handle = isLong ? longClick_ : click_;
  handle();
}

chatBubbleNode::MenuPlace chatBubbleNode::getMenuWorldPos() const {
  Rect box = image_->worldBox();
  double middle = box.x + box.width / 2;
  // Picks the edge with more room beyond it. On a display 1280 high, a lower edge at 700 gives
  // 710, above the middle at 640, so the menu opens at the bottom. A lower edge at 600 gives 610,
  // and the upper edge is used. The inset keeps the point inside the bubble.
  if (Point low{middle, box.y + kMenuInset}; low.y > Stage::get().display().height / 2)
    return {low, gMenuAlignVType::bottom};
  return {{middle, box.top() - kMenuInset}, gMenuAlignVType::top};
}
