// Holding the bar's voice button records a message: the text box slides aside, and a dot, the time
// and a hint slide in. Sliding the finger far enough cancels the recording.
#pragma once

#include "engine/scene/touch.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class chatBottomView;

class chatVoiceRow {
 public:
  explicit chatVoiceRow(chatBottomView& bar) : bar_(bar) {}
  void init();
  // Remembers the present places of the text box and the phrases button, to which they return.
  void keepPlaces();
  void setVisible(bool isVisible);  // shows or hides the hint, which waits off the screen
  void hide();
  void onBtnAudio(const Touch& touch);
  // Cancels the recording when the screen is left.
  void drop();

 private:
  // A part of the row. It waits at its origin and is at its target while recording.
  struct Part {
    Node* node = nullptr;
    Point origin, target;
  };
  bool isRefused();
  void begin();
  void beginAnimation();
  void slideIn();
  void slide(double x);
  void release(bool isOnButton);
  void cancel();
  void finish(int seconds);
  void stopMoves();
  void reset();
  void showButtons();
  void tick();
  void showTime(int seconds);

  chatBottomView& bar_;
  Button* button_ = nullptr;
  Node *textBox_ = nullptr, *quick_ = nullptr, *emotion_ = nullptr, *keypad_ = nullptr;
  Text* time_ = nullptr;
  Part tip_, arrow_, dot_, clock_;
  Point textPlace_, quickPlace_;
  double cancelAudioDist_ = 0, deltaArrowRedPoint_ = 0;
  double startX_ = 0;
  int audioTime_ = 0;  // whole seconds
  TimerId timer_ = 0;
  bool isForbidAudio_ = true;  // nothing is being recorded
  bool isCancelAudio_ = false, isAudioForceStopped_ = false;
};
