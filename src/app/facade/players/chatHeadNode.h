// A player's head: the portrait or an uploaded picture in its frame, with the rank in the alliance;
// or the flag of an alliance. In the chat, and wherever else a player shows.
#pragma once

#include <string>

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class ScrollView;
class Sprite;

class chatHeadNode : public baseView {
 public:
  static constexpr double kSide = 132;  // without what the head wears

  struct Measure {
    Size size;
    double addedH = 0;  // above the head
  };
  // The size that a head has after `init(record)`.
  static Measure measureSize(const Table& record);

  // A line of the chat: {playerId, chatType, alv, imageId, avatarUrl, imgPlayer, avatarFrameId,
  // headWearId, allianceFlag, allianceColour, kid, npcId, isDebug}.
  void init(const Table& record);
  // A lord's record {base, avatarFrameId}. The frame is that of a dress, by default the lord's.
  void initWithLordInfo(const Table& lordInfo, const Value& avatarFrameCid = {});
  virtual void reset();

  // Places and scales the head; `pos` is the middle of the head with all that it wears.
  void setCenterPosAndScale(Point pos, double scale);
  void setBtnTouchEnabled(bool enable);
  // Replaces what a tap does: asking for the lord's information.
  void setClickCallback(Fn<void(chatHeadNode&)> callback) { clickCallback_ = std::move(callback); }
  // Runs before the lord's information is asked for from within a list.
  void setBeforeTap(Fn<void()> beforeTap) { beforeTap_ = std::move(beforeTap); }
  // The list in which the head lies; what is scrolled out of it can't be tapped.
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
    Point alvPos;  // in a right-to-left line
    const char* alvImage;
  };
  virtual Cfg cfg() const;
  virtual void initUi();
  virtual void initFlag();
  virtual void initAvatarFrame();

  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  Image* addImage(std::string_view frame, Size size, Point middle, int z);
  // Puts the flag in the place of the former flag.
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
