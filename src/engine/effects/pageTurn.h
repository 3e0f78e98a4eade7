// Shows a tree as a page that is being turned: it curls up from its lower right corner and comes to
// lie left of its left edge.
#pragma once

#include "engine/effects/renderTexture.h"
#include "engine/render/meshNode.h"
#include "engine/scene/action.h"

class PageTurn : public MeshNode {
 public:
  // The page is a grid of that many tiles. For a picture on each side use two pages, one that draws
  // its front and one that draws its back (`setSides`).
  explicit PageTurn(Size size, int columns = 10, int rows = 10);
  const char* kind() const override { return "PageTurn"; }

  // The parent for what the page shows, which may be animated.
  Node& page() const { return *page_; }
  // How wide the curl is and how much it slants, both from 0 to 1.
  void setShape(double width, double slant);
  // From 0, flat, to 1, turned over.
  void setProgress(double progress);
  double progress() const { return progress_; }
  // An action for the whole turn, to be run by this node.
  Action turn(double seconds);

  void draw(Canvas& canvas) override;

 private:
  Vec3 curled(Point flat) const;
  void bend();

  Ref<RenderTexture> picture_;
  Node* page_;
  int columns_, rows_;
  double curlWidth_ = 0.5, slant_ = 0.5, progress_ = 0;
};
