#include "app/common/widgets/HtmlRichText.h"

#include <vector>

#include "app/common/strings/utilText.h"
#include "engine/gpu/canvas.h"
#include "engine/scene/action.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"
#include "engine/widgets/button.h"

namespace {

constexpr double kFrameSeconds = 1.0 / 6;
constexpr double kLinkWidth = 1.5, kLinkHeight = 2.5;  // a link's touch area, relative to its text
constexpr int kOutlinesZ = 2;
constexpr int kMostFrames = 100;  // the most pictures in one animation

Rect rectOf(const Table& meta) {
  Value rect = meta["rect"];
  return {rect["x"].num(), rect["y"].num(), rect["width"].num(), rect["height"].num()};
}

Rect rectExpand(const Rect& rect, double scaleX, double scaleY) {
  double width = rect.width * scaleX, height = rect.height * scaleY;
  return {rect.x - (width - rect.width) / 2, rect.y - (height - rect.height) / 2, width, height};
}

template <class Each>
void eachMeta(const Table& metas, Each each) {
  for (const Table::Entry& type : metas)
    for (const Table::Entry& name : type.value.table())
      for (const Value& meta : name.value.table().values())
        if (each(meta.table())) return;
}

Value payloadOf(const Table& meta) { return json::parse(urlDecode(meta["param"].text())); }

// Centres the node in its box and, if `isStretched`, scales it to fill the box.
void placeInBox(Node& node, const Table& meta, bool isStretched) {
  Rect box = rectOf(meta);
  if (isStretched && node.width() > 0 && node.height() > 0)
    node.setScale(box.width / node.width(), box.height / node.height());
  else
    node.setScale(meta["scale"].num());
  node.setAnchor(0.5, 0.5);
  node.setPosition(box.x + box.width / 2 + meta["offsetcx"].num(),
                   box.y + box.height / 2 + meta["offsetcy"].num());
}

}  // namespace

class HtmlRichText::Outlines : public Node {
 public:
  std::vector<Rect> rects;
  void draw(Canvas& canvas) override {
    constexpr Color kBlue{0, 0, 255};
    for (const Rect& r : rects)
      for (const Rect& side : {Rect{r.x, r.y, r.width, 1}, Rect{r.x, r.top() - 1, r.width, 1},
                               Rect{r.x, r.y, 1, r.height}, Rect{r.right() - 1, r.y, 1, r.height}})
        canvas.fill(side, kBlue);
  }
};

VIEW_CLASS(HtmlRichText);

Handle<HtmlRichText> HtmlRichText::create(Text* label) {
  if (HtmlRichText* made = label->view<HtmlRichText>()) return Handle<HtmlRichText>(made);
  return createView<HtmlRichText>(label);
}

Handle<HtmlRichText> HtmlRichText::create(std::string_view text, std::string_view font,
                                          double size) {
  return create(make<Text>(text, size, font).get());
}

void HtmlRichText::ctor(const Args&) {
  nodeRichRoot_ = make<Node>("_nodeRichRoot");
  label().addChild(nodeRichRoot_);
  label().onLayout(own([this](bool isDone) { richEventCallBack(isDone); }));
  if (label().isMarkup()) generateAllRichNodes();
}

void HtmlRichText::richEventCallBack(bool isDone) {
  if (isDone)
    generateAllRichNodes();
  else
    cleanRichNodes();
}

Table HtmlRichText::metaInfosInUse() const {
  return isCacheEnabled_ && metaInfos_.isTable() ? metaInfos_.table()
                                                 : getVirtualRendererMetaInfos();
}

void HtmlRichText::cleanRichNodes() {
  if (isCacheEnabled_) {
    for (auto& [name, node] : nodeRichMap_) node->setVisible(false);
  } else {
    nodeRichRoot_->removeAllChildren();
    nodeRichMap_.clear();
    metaInfos_ = {};
  }
  cleanDebugNode();
}

void HtmlRichText::generateAllRichNodes() {
  eachMeta(metaInfosInUse(), [this](const Table& meta) {
    generateRichNode(meta);
    return false;
  });
}

void HtmlRichText::generateRichNode(const Table& meta) {
  if (isDebugEnabled_) generateDebugNode(meta);
  if (meta["metatype"] != "replace") return;
  std::string kind = meta["custom"].text();
  if (kind.empty() || kind == "Sprite") generateRichNode_Sprite(meta);
  if (kind == "Button") generateRichNode_Button(meta);
  if (kind == "Animation") generateRichNode_Animation(meta);
  if (kind == "Fnt") generateRichNode_Fnt(meta);
}

// The node that an earlier text placed under the record's name, or null if that wasn't a `T`.
template <class T>
Ref<T> HtmlRichText::reused(const Table& meta) const {
  auto found = isCacheEnabled_ ? nodeRichMap_.find(meta["name"].text()) : nodeRichMap_.end();
  return found == nodeRichMap_.end() ? Ref<T>() : Ref<T>(dynamic_cast<T*>(found->second.get()));
}

void HtmlRichText::put(const Ref<Node>& node, const Table& meta) {
  node->setVisible(true);
  if (node->parent()) return;
  std::string name = meta["name"].text();
  node->setName(name);
  nodeRichRoot_->addChild(node);
  if (name.empty()) return;
  // Replace an earlier node of this name, which had another type and so wasn't reused.
  Ref<Node>& kept = nodeRichMap_[name];
  if (isCacheEnabled_ && kept) kept->removeFromParent();
  kept = node;
}

void HtmlRichText::generateRichNode_Sprite(const Table& meta) {
  Ref<Sprite> sprite = reused<Sprite>(meta);
  if (!sprite) sprite = make<Sprite>();
  sprite->stopActions();
  if (!sprite->setFrame(meta["param"].text())) return;
  placeInBox(*sprite, meta, meta["scale"].num() <= 0);
  put(sprite, meta);
}

void HtmlRichText::generateRichNode_Button(const Table& meta) {
  std::string frame = meta["param"].text();
  if (!hasSpriteFrame(frame)) return;
  Ref<Button> button = reused<Button>(meta);
  if (!button) button = make<Button>();
  button->setImages(frame, frame, frame);
  placeInBox(*button, meta, meta["scale"].num() <= 0);
  put(button, meta);
}

void HtmlRichText::generateRichNode_Animation(const Table& meta) {
  Value payload = payloadOf(meta);
  const long long first = payload["astart"].integer(), last = payload["aend"].integer();
  const std::string pattern = payload["file"].text();
  std::vector<Ref<SpriteFrame>> frames;
  for (long long i = first; i <= last && i - first < kMostFrames; ++i) {
    Ref<SpriteFrame> frame = spriteFrame(string::format(pattern, {i}));
    if (!frame) break;
    frames.push_back(frame);
  }
  if (frames.empty()) return;
  Ref<Sprite> sprite = reused<Sprite>(meta);
  if (!sprite) sprite = make<Sprite>();
  sprite->stopActions();
  sprite->setFrame(frames[0]);
  placeInBox(*sprite, meta, meta["scale"].num() == 0);
  put(sprite, meta);
  std::vector<Action> steps;
  for (const Ref<SpriteFrame>& frame : frames) {
    steps.push_back([sprite = sprite.get(), frame] { sprite->setFrame(frame); });
    steps.push_back(delay(kFrameSeconds));
  }
  sprite->run(repeatForever(sequence(steps)));
}

void HtmlRichText::generateRichNode_Fnt(const Table& meta) {
  Value payload = payloadOf(meta);
  if (!payload.isTable()) return;
  Ref<Text> number = reused<Text>(meta);
  if (!number) number = make<Text>("", 20, "fonts/pve_fnt_title.fnt");
  number->setFont(payload["file"].text());
  number->setText(payload["str"].text());
  Rect box = rectOf(meta);
  double scale = meta["scale"].num();
  if (scale == 0 && number->width() > 0) scale = box.width / number->width();
  number->setScale(scale);
  number->setAnchor(0, 0.5);
  number->setPosition(box.x - meta["offsetcx"].num(),
                      box.y + box.height / 2 + meta["offsetcy"].num());
  put(number, meta);
}

void HtmlRichText::setIsDebugEnable(bool isEnabled) {
  if (isEnabled == isDebugEnabled_) return;
  isDebugEnabled_ = isEnabled;
  if (!isEnabled) return cleanDebugNode();
  checkAndCreateDebugNode();
  generateAllDebugNodes();
}

void HtmlRichText::checkAndCreateDebugNode() {
  if (debugNode_) return;
  debugNode_ = make<Outlines>();
  debugNode_->setName("_debug_nodeRichRoot");
  label().add(debugNode_, kOutlinesZ);
}

void HtmlRichText::cleanDebugNode() {
  if (debugNode_) debugNode_->rects.clear();
}

void HtmlRichText::generateDebugNode(const Table& meta) {
  if (debugNode_) debugNode_->rects.push_back(rectOf(meta));
}

void HtmlRichText::generateAllDebugNodes() {
  eachMeta(metaInfosInUse(), [this](const Table& meta) {
    generateDebugNode(meta);
    return false;
  });
}

Value HtmlRichText::getTouchMetaInfo(Point point) {
  const Table metas = metaInfos_.isTable() ? metaInfos_.table() : getVirtualRendererMetaInfos();
  Value hit;
  eachMeta(metas, [&](const Table& meta) {
    Rect rect = rectOf(meta);
    if (meta["metatype"] == "link") rect = rectExpand(rect, kLinkWidth, kLinkHeight);
    if (!hitRectTest(rect, point)) return false;
    hit = meta;
    return true;
  });
  return hit;
}

bool HtmlRichText::hitRectTest(const Rect& rect, Point point) const {
  return rect.contains(label().toNode(point));
}

Handle<HtmlRichText> VornDChangeTextToHtml(Text& textWidget) {
  Handle<HtmlRichText> text = HtmlRichText::create(&textWidget);
  textWidget.setMarkup(true);
  return text;
}
