// Pages side by side, one in view at a time.
#pragma once

#include "engine/widgets/listView.h"

class PageView : public ListView {
 public:
  PageView();
  const char* kind() const override { return "PageView"; }

  void addPage(const Ref<Node>& page) { pushBack(page); }
  int pageCount() const { return int(items().size()); }
  int currentPage() const { return page_; }  // the first page is 0
  void setCurrentPage(int page);             // without scrolling
  void scrollToPage(int page);
  // How far a drag must go to turn the page, unless it is fast.
  void setTurningDistance(double points) { turningDistance_ = points; }
  // `handler` is called when another page has come into view, by a drag or by code.
  void onTurn(Fn<void(int page)> handler) { handler_ = std::move(handler); }

 protected:
  Ref<Node> blank() const override { return make<PageView>(); }
  void copyFrom(const Node& other) override;
  Point restingPlace(Point offset, Point speed) override;
  Point turnedFrom(Point offset, double notches) override;
  void scrolled(ScrollEvent event) override;
  void placeItems() override;

 private:
  Fn<void(int)> handler_;
  double turningDistance_ = 50;
  int page_ = 0;
};
