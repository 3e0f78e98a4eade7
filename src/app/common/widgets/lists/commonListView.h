// A list view that works like a wheel: the item in the middle is the chosen one. The others are
// smaller and fainter, and move to the middle when they are tapped.
#pragma once

#include "engine/scene/view.h"
#include "engine/widgets/listView.h"

class commonListView : public View {
 public:
  // Called with the chosen item; indices count from 0.
  using Handler = Fn<void(Node& item, bool isScrolling, int index)>;

  ListView& list() const { return static_cast<ListView&>(node()); }
  void pushBackCustomItem(const Ref<Node>& item);
  void removeAllChildren();
  const std::vector<Node*>& getItems() const { return list().items(); }
  Node* getChildByTag(int tag) const { return node().childByTag(tag); }

  void jumpToItem(int index, Point inView = {0.5, 0.5}, Point inItem = {0.5, 0.5});
  void scrollTo(int index);
  // Chooses an item and jumps to it.
  void setCurSelectedIndex(int index);
  int getCurSelectedIndex() const { return selected_; }

  void setHandle(Handler handler) { handler_ = std::move(handler); }
  // Called when the list has stopped scrolling.
  void setEndHandle(Handler handler) { ended_ = std::move(handler); }
  void setScrollingEndHandle(Handler handler) { setEndHandle(std::move(handler)); }
  // Sets whether items are chosen even while the list is moving, not only at rest.
  void setQuickRefresh(bool isQuick) { isQuick_ = isQuick; }
  // Sets the fraction by which an item shrinks when it is half a view away from the middle.
  void setDistanceMultiple(double share);
  void changeDistanceMultiple() { setDistanceMultiple(0); }
  // Sets the opacity, from 0 to 1, of an item that is half a view away from the middle.
  void setMinOpacity(double share);
  void setShowNodeGray(bool isShown);
  void setIsSoundInit(bool isOn) { isPlaySound = isOn; }
  void setIsVoiceType(bool isVoice = true) { isVoice_ = isVoice; }

  bool isPlaySound = true;  // plays a click for each item that comes to the middle

 protected:
  void ctor(const Args& params) override;

 private:
  void look();
  void choose(int index, bool isScrolling);

  Handler handler_, ended_;
  int selected_ = -1;
  double shrinking_ = 0.3;
  double minOpacity_ = 0.47;
  bool isQuick_ = false;
  bool isGray_ = false;
  bool isVoice_ = false;
};
