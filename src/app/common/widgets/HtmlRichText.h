// A label in markup mode that also shows the pictures, buttons and numbers for which its text
// reserves boxes, and tells which of them, or which link, a touch hit.
//
//   auto text = HtmlRichText::create(label.get());
//   text->label().setText(markup);
//
// What it knows of a text are the records of Text::metaInfo. Who shows many texts in turn keeps the
// placed nodes with enableCache, and may keep the records of each text and give them back.
#pragma once

#include <map>
#include <string>

#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

class HtmlRichText : public View {
 public:
  // Made over a label that stands already, which keeps its place and look, or over a new one.
  static Handle<HtmlRichText> create(Text* label);
  static Handle<HtmlRichText> create(std::string_view text = {}, std::string_view font = {},
                                     double size = 20);
  Text& label() const { return static_cast<Text&>(node()); }
  void ctor(const Args& params) override;

  // The label calls this before it lays out its text anew, and again when that is done.
  void richEventCallBack(bool isDone);

  // The placed nodes are kept for the next text, by their names.
  void enableCache(bool isEnabled) { isCacheEnabled_ = isEnabled; }
  bool isEnableCache() const { return isCacheEnabled_; }
  // Records to use in place of the label's; nothing for those of the label.
  void setMetaInfos(const Value& metas) { metaInfos_ = metas; }
  Table getVirtualRendererMetaInfos() const { return label().metaInfo(); }

  void cleanRichNodes();
  void generateAllRichNodes();

  // Outlines around everything there is a record of.
  void setIsDebugEnable(bool isEnabled);

  // The record of the box or link at a point of the world, or nothing. Links reach a little further
  // than their text.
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
  // Whether a part of the label holds a point of the world, its edges included.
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

// Gives the label the class HtmlRichText, in markup mode.
Handle<HtmlRichText> VornDChangeTextToHtml(Text& textWidget);
