// Rows without a writer: the date between messages of different days, and notices.
#include "app/constdef/edition.h"
#include "app/game/chat/chatRooms/cells/chatMeasures.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "engine/pictures/sprite.h"

namespace {

constexpr double kWidth = 640;
constexpr const char* kPlate = "chat_txt.png";
constexpr Rect kPlateInsets{20, 15, 13, 1};

class chatDateNode : public chatBaseNode {
 public:
  // The height doesn't depend on the record. init() takes the cell size from here too, so the
  // measured row and the filled row agree.
  static Size measureSize(const ChatRecord&) { return {kWidth, 90}; }

  void init(ChatRecord record) override {
    setCellSize(measureSize(record));
    text_->setText(record.date().text());
    showOutline(record.table["isDebug"].isTrue(), {0, 255, 0});
  }

 protected:
  void ctor(const Args&) override {
    constexpr double kMiddleY = 40;
    if (gzym()) {
      // The two pictures lie 180 to either side of the row's middle at 320, with the text between
      // them.
      for (double x : {140, 500})
        node().add(make<Image>("zym_liangtian_bg_001.png"))->setPosition(x, kMiddleY);
    } else {
      Image* plate = node().add(make<Image>(kPlate));
      plate->setCapInsets(kPlateInsets);
      plate->setSize({180, 32});
      plate->setPosition(kWidth / 2, kMiddleY);
    }
    text_ = node().add(make<Text>(), 1);
    text_->setPosition(kWidth / 2, kMiddleY);
    if (gzym()) text_->setTextColor({0, 0, 0});
  }

 private:
  Text* text_ = nullptr;
};
CHAT_CELL(chatDateNode, gChatNodeType::date);

class chatSysTipNode : public chatBaseNode {
 public:
  // Measures the text without a width limit first, and again with lines of at most 400 only if it
  // is that wide, so a short text keeps its own width and gets a narrow plate. A text 60 high
  // makes a row of 60 + 12 + 20 = 92.
  static Size measureSize(const ChatRecord& record) {
    TextStyle style{.isMarkup = true};
    Size size = measureText(record.content(), style);
    if (size.width >= kMaxText) {
      style.area.width = kMaxText;
      size = measureText(record.content(), style);
    }
    ChatMeasures::of(record).contentSize = size;
    return {kWidth, size.height + kPlateHigher + kRowHigher};
  }

  void init(ChatRecord record) override {
    // This has to be a reference: if the size is missing, measureSize() stores it in the same
    // optional, and `known` is dereferenced below.
    const std::optional<Size>& known = ChatMeasures::of(record).contentSize;
    if (!known) measureSize(record);
    text_->setAlign(textAlignOf(record));
    text_->setText(record.content());
    text_->setSize(*known);
    plate_->setSize({known->width + kPlateWider, known->height + kPlateHigher});
    // Adds up to the same height as in measureSize(). The cell size must be set before the loop,
    // which centres both parts by the new `height`.
    setCellSize({kWidth, plate_->height() + kRowHigher});
    for (Node* part : {static_cast<Node*>(plate_), static_cast<Node*>(text_)})
      part->setPosition(kWidth / 2, height / 2);
    showOutline(isDebug(record), {0, 255, 0});
  }

 protected:
  void ctor(const Args&) override {
    plate_ = node().add(make<Image>(kPlate));
    plate_->setCapInsets(kPlateInsets);
    text_ = node().add(make<Text>(), 1);
    text_->setMarkup(true);
    // The same limit as in measureSize(), so that long texts break into lines as they were
    // measured.
    text_->setTextArea({kMaxText, 0});
    text_->setVerticalAlign(VerticalAlign::Center);
    text_->setTextColor(gzym() ? Color{65, 65, 65} : Color{255, 255, 255});
  }

 private:
  static constexpr double kMaxText = 400;
  static constexpr double kPlateWider = 32, kPlateHigher = 12, kRowHigher = 20;
  Image* plate_ = nullptr;
  Text* text_ = nullptr;
};
CHAT_CELL(chatSysTipNode, gChatNodeType::systip);

}  // namespace
