#include "app/common/session/gamePlayerHeadManager.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

#include "app/common/device/avatarDownload.h"
#include "app/common/device/downloadPath.h"
#include "app/common/device/headPictures.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/framePlace.h"
#include "app/common/effects/sharedPrograms.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/rules/playerHooks.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/textPattern.h"
#include "app/common/tables/utilTables.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/files.h"
#include "engine/widgets/button.h"

namespace {

constexpr int kSealedHead = 1401;
// The side, in pixels, of the square cut from the middle of a picture.
constexpr int kSmallSide = 100, kBigSide = 300;
constexpr char kFileField[] = "headFile";  // the file that a node will show once it is loaded
constexpr char kCircleName[] = "_renderTexture_Head";

struct Target {
  Weak<Node> node;
  Ref<SpriteFrame> shown;  // what the node shows while it waits
};

struct Head {
  std::vector<Target> target;
  std::string curl, bigCurl;  // files, once they are available
  const std::string& file(bool isBig) const { return isBig ? bigCurl : curl; }
};

struct Waiter {
  std::string avatar;
  bool isBig;
  bool operator==(const Waiter&) const = default;
};

struct {
  int queueCount = 0;  // downloads under way: 0 or 1
  std::vector<Waiter> waitAvatar;
  bool isAvatarInit = false;
  std::unordered_map<std::string, Head> heads;
} VornDPlayerHeadManager;

// The pictures requested in this run. One that failed isn't requested again.
std::unordered_set<std::string>& downloadList() {
  static auto* keys = new std::unordered_set<std::string>;
  return *keys;
}

// The path of the large picture is that of the small one without the size ("108x108_").
std::string withoutSize(const std::string& path) {
  static const TextPattern size("%d+x%d+_");
  std::string rest = path;
  while (auto match = size.find(rest)) rest.erase(match->begin, match->end - match->begin);
  return rest;
}

int sideOf(bool isBig) { return isBig ? kBigSide : kSmallSide; }

std::string keyOf(const std::string& avatar, bool isBig) {
  return isBig ? withoutSize(avatar) : avatar;
}

std::string smallKeyOf(const std::string& bigKey) {
  std::string key;
  for (const Value& part : serviceFunctions::split(bigKey, "/").values())
    if (!part.view().empty()) key += "/" + part.text();
  std::size_t last = key.rfind('/');
  return last == key.npos ? key : key.insert(last + 1, "108x108_");
}

void announceBigHead(const std::string& avatar) {
  VornDDelayCallOnce(
      avatar,
      [avatar] {
        VornDSendMessage("MESSAGE_LORDINFO_BIG_HEAD", {{"avatar", avatar}, {"ret", true}});
      },
      0);
}

void startNext() {
  // A download that ends immediately calls this function again. The outer loop then starts the next
  // one.
  static bool isStarting = false;
  if (isStarting) return;
  isStarting = true;
  std::vector<Waiter>& waiting = VornDPlayerHeadManager.waitAvatar;
  while (VornDPlayerHeadManager.queueCount == 0 && !waiting.empty()) {
    Waiter next = waiting.back();
    waiting.pop_back();
    if (VornDHasHeadFromManager(next.avatar, next.isBig)) continue;
    VornDPlayerHeadManager.queueCount = 1;
    guarded([&] { VornDPlayerHeadDownload(next.avatar, next.isBig); });
  }
  isStarting = false;
}

void freeSlot() {
  VornDPlayerHeadManager.queueCount = std::max(VornDPlayerHeadManager.queueCount - 1, 0);
}

void endRequest() {
  freeSlot();
  startNext();
}

// The frame that the node shows; null for a button, which switches between several.
Ref<SpriteFrame> shownBy(const Node& node) {
  if (dynamic_cast<const Button*>(&node)) return nullptr;
  if (auto* sprite = dynamic_cast<const Sprite*>(&node)) return sprite->frame();
  auto* image = dynamic_cast<const Image*>(&node);
  return image ? image->frame() : nullptr;
}

void waitFor(Node* target, const std::string& avatar, bool isBig) {
  target->fields().set("curlKey", avatar);
  VornDPlayerHeadManager.heads[avatar].target.push_back({target, shownBy(*target)});
  Waiter waiter{avatar, isBig};
  std::vector<Waiter>& waiting = VornDPlayerHeadManager.waitAvatar;
  if (VornDPlayerHeadManager.queueCount == 0) {
    VornDPlayerHeadManager.queueCount = 1;
    VornDPlayerHeadDownload(avatar, isBig);
  } else if (std::find(waiting.begin(), waiting.end(), waiter) == waiting.end()) {
    waiting.push_back(waiter);
  }
}

void heardDownload(int event, const std::string& key, const std::string& path) {
  if (event == avatarDownload::fail) {
    logNote("download avatar error " + key);
    if (sdkHooks().isBeta()) VornDShowMsgTip(i18n("下载失败了"));
    return endRequest();
  }
  bool isBig = withoutSize(key) == key;
  std::string avatar = isBig ? smallKeyOf(key) : key;
  VornDSetHeadToManager(avatar, path, isBig);
  if (isBig) announceBigHead(avatar);
}

Ref<ProgramState> circleMask(const SpriteFrame& frame, double radius) {
  Ref<Program> program =
      sharedProgram("circle_mask", "shaders/normal.vsh", "shaders/circle_mask.fsh");
  if (!program) return nullptr;
  Ref<ProgramState> state = make<ProgramState>(program);
  state->setFloat("circle_radius", radius);
  setPictureArea(*state, frame);
  return state;
}

// Makes the image itself transparent and puts the circle into it.
void showCircle(Image& image, const Ref<SpriteFrame>& frame, double radius) {
  if (Node* old = image.find(kCircleName)) old->removeFromParent();
  Ref<Image> circle = make<Image>();
  circle->setName(kCircleName);
  circle->setSize(image.size());
  circle->setPosition(image.width() / 2, image.height() / 2);
  circle->setFrame(frame);
  circle->setProgram(circleMask(*frame, radius));
  image.setSize(image.size());  // keeps `setFrame` from changing the size
  image.setFrame("zym_common_touming.png");
  image.addChild(circle);
}

void show(Node& target, const Ref<SpriteFrame>& frame) {
  if (!frame) return;
  if (auto* sprite = dynamic_cast<Sprite*>(&target)) return sprite->setFrame(frame);
  // Set the button's normal image: the next press would replace any other.
  if (auto* button = dynamic_cast<Button*>(&target)) return button->setNormalImage(frame);
  auto& image = static_cast<Image&>(target);
  Value radius = image.fields()["circleRadius"];
  if (radius.isNothing()) return image.setFrame(frame);
  showCircle(image, frame, radius.num());
}

}  // namespace

void VornDGetHeadFromManager(Node* target, const Value& headID, const Value& avatarKey, bool isBig,
                             PlayerId uid) {
  if (!target) return;
  std::string avatar = avatarKey.text();
  if (downloadPath(keyOf(avatar, isBig)).empty()) avatar.clear();
  Value head = headID;
  if (!avatar.empty() && !uid.isNothing() && playerHooks().isSealed(uid)) {
    avatar.clear();
    head = kSealedHead;
  }
  target->fields().set("curlKey", nullptr);
  bool isHere = VornDHasHeadFromManager(avatar, isBig);
  const std::string file = isHere ? VornDPlayerHeadManager.heads[avatar].file(isBig) : "";
  guarded([&] {
    if (!headPictures::find(file))
      VornDUpdateHeadFromManager(target, playerHooks().headFrame(avatar.empty() ? head : avatar));
    if (isHere) VornDUpdateHeadFromManager(target, file, true, isBig);
  });
  if (isHere || avatar.empty() || playerHooks().isSystemAvatar(avatar)) return;
  waitFor(target, avatar, isBig);
}

bool VornDHasHeadFromManager(const std::string& avatar, bool isBig) {
  auto found = VornDPlayerHeadManager.heads.find(avatar);
  return found != VornDPlayerHeadManager.heads.end() && !found->second.file(isBig).empty();
}

void VornDUpdateHeadFromManager(Node* target, const std::string& headImg, bool frmoSDK,
                                bool isBig) {
  if (!dynamic_cast<Sprite*>(target) && !dynamic_cast<Image*>(target)) {
    return logNote(std::string("不支持的类型：") + (target ? target->kind() : "nil"));
  }
  target->fields().set(kFileField, nullptr);
  if (!frmoSDK) return show(*target, spriteFrame(headImg));
  if (Ref<SpriteFrame> frame = headPictures::find(headImg)) return show(*target, frame);
  target->fields().set(kFileField, headImg);
  headPictures::read(headImg, sideOf(isBig),
                     [headImg, waiting = Target{target, shownBy(*target)}](auto& frame) {
                       Ref<Node> node = waiting.node.lock();
                       if (!node || !(node->fields()[kFileField] == headImg)) return;
                       node->fields().set(kFileField, nullptr);
                       if (shownBy(*node) == waiting.shown) show(*node, frame);
                     });
}

void VornDSetHeadToManager(const std::string& avatar, const std::string& curl, bool isBig) {
  freeSlot();
  Head& head = VornDPlayerHeadManager.heads[avatar];
  (isBig ? head.bigCurl : head.curl) = curl;
  if (!isBig) {
    for (const Target& waiting : std::exchange(head.target, {})) {
      Ref<Node> node = waiting.node.lock();
      if (!node || !(node->fields()["curlKey"] == avatar)) continue;
      if (shownBy(*node) != waiting.shown) continue;  // a reused row that now shows another player
      guarded([&] { VornDUpdateHeadFromManager(node.get(), curl, true); });
      node->fields().set("curlKey", nullptr);
    }
  }
  startNext();
}

bool VornDPlayerHeadExist(const std::string& avatar, bool isBig) {
  std::string path = downloadPath(keyOf(avatar, isBig));
  if (path.empty() || files::isFolder(path) || !files::exists(path)) return false;
  VornDSetHeadToManager(avatar, path, isBig);
  if (isBig) announceBigHead(avatar);
  return true;
}

void VornDPlayerHeadDownload(const std::string& avatar, bool isBig) {
  if (VornDPlayerHeadExist(avatar, isBig)) return;
  std::string key = keyOf(avatar, isBig);
  std::string url = sdkHooks().getAvatarURL(key);
  if (url.empty() || !downloadList().insert(key).second) return endRequest();
  VornDInitAvatarDownloadHandle();
  avatarDownload::downloadHead(url, key, sideOf(isBig));
}

void VornDInitAvatarDownloadHandle() {
  if (VornDPlayerHeadManager.isAvatarInit) return;
  VornDPlayerHeadManager.isAvatarInit = true;
  avatarDownload::listen(heardDownload);
}

void VornDCleanHeadManager() {
  VornDPlayerHeadManager.heads.clear();
  VornDPlayerHeadManager.waitAvatar.clear();
  VornDPlayerHeadManager.queueCount = 0;
}

void VornDDumpHeadMgr() {
  Table heads, waiting;
  for (auto& [avatar, head] : VornDPlayerHeadManager.heads) {
    heads.set(
        avatar,
        Table{{"target", head.target.size()}, {"curl", head.curl}, {"bigCurl", head.bigCurl}});
  }
  for (const Waiter& w : VornDPlayerHeadManager.waitAvatar) waiting.push(w.avatar);
  Table all{
      {"queueCount", VornDPlayerHeadManager.queueCount}, {"waitAvatar", waiting}, {"heads", heads}};
  for (const std::string& line : vardump(all, "头像类数据")) logNote(line);
  for (const std::string& line : vardump(Table::listOf(downloadList()), "downloadList")) {
    logNote(line);
  }
}
