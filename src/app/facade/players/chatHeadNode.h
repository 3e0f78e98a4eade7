// A player's head: the portrait or an uploaded picture in its frame, with the rank in the alliance.
// It can also show an alliance's flag. Used in the chat and wherever else players are shown.
#pragma once

#include <string>

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class ScrollView;
class Sprite;

class chatHeadNode : public baseView {
 public:
  static constexpr double kSide = 132;  // side of the head, without headwear

  struct Measure {
    Size size;
    double addedH = 0;  // height of the headwear above the head
  };
  // The size that a head has after `init(record)`.
  static Measure measureSize(const Table& record);

  // Shows the head beside a line of the chat: {playerId, chatType, alv, imageId, avatarUrl,
  // imgPlayer, avatarFrameId, headWearId, allianceFlag, allianceColour, kid, npcId, isDebug}.
  void init(const Table& record);
  // `lordInfo` is {base, avatarFrameId}. `avatarFrameCid` is the dress whose frame is shown, by
  // default the lord's own.
  void initWithLordInfo(const Table& lordInfo, const Value& avatarFrameCid = {});
  virtual void reset();

  // Places and scales the head. `pos` is the middle of the head including its headwear.
  void setCenterPosAndScale(Point pos, double scale);
  void setBtnTouchEnabled(bool enable);
  // `callback` replaces what a tap does otherwise, which is to request the lord's information.
  void setClickCallback(Fn<void(chatHeadNode&)> callback) { clickCallback_ = std::move(callback); }
  // `beforeTap` runs before a tap in a list requests the lord's information.
  void setBeforeTap(Fn<void()> beforeTap) { beforeTap_ = std::move(beforeTap); }
  // The list that contains the head, which can't be tapped while it is scrolled out of view.
  void setScroll(ScrollView* scroll);
  void setIsDebug(bool isDebug);
  void setBtnVisible(bool isVisible) { btnPlayer->setVisible(isVisible); }
  void setImgPlayerBgVisible(bool isVisible) { imgPlayerBg_->setVisible(isVisible); }
  Image& getImgAvatarFrame() const { return *imgAvatarFrame_; }
  double addedH() const { return addedH_; }

  Button* btnPlayer = nullptr;

 protected:
  // What differs between the editions.
  struct Cfg {
    Point frameMiddle;
    int frameLayer;
    double alvWidth;
    Point alvPos;  // for right-to-left layouts
    const char* alvImage;
  };
  virtual Cfg cfg() const;
  virtual void initUi();
  virtual void initFlag();
  virtual void initAvatarFrame();

  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  Image* addImage(std::string_view frame, Size size, Point middle, int z);
  // Replaces the previous flag.
  void checkAndCreateaFlag(const Ref<Node>& flag, Point middle, double scale);
  static constexpr double kDefaultScale = 0.85;
  enum Layer { Background = 0, Below = 1, Avatar = 2, Rank = 4 };
  Table data_;
  Image* imgPlayerBg_ = nullptr;
  Image* imgAvatarFrame_ = nullptr;
  Image* imgPlayer_ = nullptr;

 private:
  void initHead();
  void initHeadWear();
  void checkAndCreateALV();
  void tapped(const Touch& touch);

  Weak<Node> scroll_;
  Node* flag_ = nullptr;
  Image* imgHeadWear_ = nullptr;
  Sprite* alvIcon_ = nullptr;
  Fn<void(chatHeadNode&)> clickCallback_;
  Fn<void()> beforeTap_;
  double addedH_ = 0;
};
