// A label in markup mode that also shows the pictures, buttons and numbers for which its text
// reserves boxes, and tells which box or link was touched.
//
//   auto text = HtmlRichText::create(label.get());
//   text->label().setText(markup);
//
// It works from the records of Text::metaInfo. A caller that shows many texts in turn can keep the
// placed nodes with `enableCache`, and may store the records of each text and pass them to
// `setMetaInfos`.
#pragma once

#include <map>
#include <string>

#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

class HtmlRichText : public View {
 public:
  // Created for an existing label, which keeps its position and look, or for a new one.
  static Handle<HtmlRichText> create(Text* label);
  static Handle<HtmlRichText> create(std::string_view text = {}, std::string_view font = {},
                                     double size = 20);
  Text& label() const { return static_cast<Text&>(node()); }
  void ctor(const Args& params) override;

  // Called by the label before it lays out its text again, and once more when that is done.
  void richEventCallBack(bool isDone);

  // Sets whether the placed nodes are kept, by name, for the next text.
  void enableCache(bool isEnabled) { isCacheEnabled_ = isEnabled; }
  bool isEnableCache() const { return isCacheEnabled_; }
  // With `enableCache`: sets records to use in place of the label's own. Pass nothing to use the
  // label's again.
  void setMetaInfos(const Value& metas) { metaInfos_ = metas; }
  Table getVirtualRendererMetaInfos() const { return label().metaInfo(); }

  void cleanRichNodes();
  void generateAllRichNodes();

  // Draws outlines around everything that has a record.
  void setIsDebugEnable(bool isEnabled);

  // The record of the box or link at a point in world coordinates, or nothing. The touch area of a
  // link is larger than its text.
  Value getTouchMetaInfo(Point point);

 private:
  class Outlines;

  Table metaInfosInUse() const;
  void generateRichNode(const Table& meta);
  void generateRichNode_Sprite(const Table& meta);
  void generateRichNode_Button(const Table& meta);
  void generateRichNode_Animation(const Table& meta);
  void generateRichNode_Fnt(const Table& meta);
  void checkAndCreateDebugNode();
  void cleanDebugNode();
  void generateDebugNode(const Table& meta);
  void generateAllDebugNodes();
  // Whether `rect`, a part of the label, contains a point in world coordinates, edges included.
  bool hitRectTest(const Rect& rect, Point point) const;
  template <class T>
  Ref<T> reused(const Table& meta) const;
  void put(const Ref<Node>& node, const Table& meta);

  Ref<Node> nodeRichRoot_;  // holds the placed nodes
  std::map<std::string, Ref<Node>> nodeRichMap_;
  Value metaInfos_;
  Ref<Outlines> debugNode_;
  bool isCacheEnabled_ = false;
  bool isDebugEnabled_ = false;
};

// Gives the label the class HtmlRichText and switches it to markup mode.
Handle<HtmlRichText> VornDChangeTextToHtml(Text& textWidget);
