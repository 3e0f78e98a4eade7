// The base of all screen views. Subscriptions, timers and pictures that a view acquires while it is
// on screen are released when it leaves.
#pragma once

#include <string>
#include <vector>

#include "app/common/tabMachine/context.h"
#include "engine/scene/view.h"

class Panel;

// A sheet of pictures that a view loads for itself.
struct SpriteSheet {
  std::string name;
  std::string format = {};  // by default the platform's
  bool generateMipmap = false;
  std::string overridePrefix = {};
};

// Which advert a screen carries.
struct ScreenAdvert {
  enum Type { None = 0, ToPlace = 1, Placed = 2 };
  int type = None;
  int menuID = 0;
};

class baseView : public View {
 public:
  baseView();
  ~baseView() override;

  // ---- hooks for subclasses
  // Only for subscriptions. Called after `ctor`, so that no reply to a request made there is
  // missed, and again whenever the view enters the scene.
  virtual void onMessageListener() {}
  virtual void onEnterOther() {}
  virtual void onExitOther() {}
  // The flow that runs while the view shows, when `useController` is set.
  virtual Tab tabMain() { return {}; }

  // Sets the colour of the layer behind all children of the view. The layer is created on first
  // use.
  void setBackGround(double opacity, Color color = {0, 0, 0});
  void setBackGroundColorOpacity(double opacity);
  double getBackGroundColorOpacity() const;
  void openTestType();

  // The screen's height, less the height of the advert if the view shows one.
  double getPanelOffsetHeight() const;

  // Loads sheets without holding up the frame; `onLoaded` runs once, after the last.
  void loadImages(const std::vector<SpriteSheet>& list, Fn<void()> onLoaded = {});
  bool isImageLoad(std::string_view name) const;
  void freeImages();

  void onEnter() override;
  void onExit() override;
  Tab tabController();
  // The context of the running controller, or null.
  Ref<Context> c() const { return c_.lock(); }

  // Puts the layout, renamed "ccsView", into a centred, touchable panel.
  static Ref<Node> wrapLayout(const Ref<Node>& layout);

  bool freeImagesOnExit = true;
  bool useController = false;
  ScreenAdvert isADShow;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void constructed() override { onMessageListener(); }
  void retired() override;

 private:
  struct LoadedSheet {
    SpriteSheet sheet;
    bool isLoaded = false;
  };
  void keepImage(std::string_view name);

  std::vector<LoadedSheet> images_;
  Weak<Node> backGround_;
  Weak<Context> c_;
};
