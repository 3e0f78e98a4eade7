// Lets a test on the same machine look at the screen and press what is there. A request is a line,
// its answer a line of JSON:
//
//   nodes            [{name, kind, text, box = [x, y, width, height]}], what has a name and shows
//   tap Button_ok    whether there was such a node; the touch falls on its middle
//
// Nobody else can reach it: it listens on the loopback address alone.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class AutomationServer {
 public:
  static AutomationServer& get();

  // False when the port is taken. One that runs already stays. Port 0 takes any free one.
  bool start(int port);
  void stop();
  int port() const { return port_; }  // 0 while it doesn't run

  static std::string answer(std::string_view request);

 private:
  struct Connection {
    int socket = -1;
    std::string received;
    std::string unsent;
  };
  void step();
  void accept();
  // False when the other side has gone.
  static bool serve(Connection& connection);

  int listener_ = -1;
  int port_ = 0;
  bool isStepping_ = false;
  std::vector<Connection> connections_;
};
