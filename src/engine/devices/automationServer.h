// Lets a test on the same machine look at the screen and press what is there. A request is a line,
// its answer a line of JSON:
//
//   nodes            the visible nodes that have a name:
//                    [{name, kind, text, box = [x, y, width, height]}]
//   tap Button_ok    touches the middle of that node; answers whether there is such a node
//
// The server listens on the loopback address only, so that no other machine can reach it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class AutomationServer {
 public:
  static AutomationServer& get();

  // Returns false when the port is taken. A server that is already running keeps its port. Port 0
  // picks any free one.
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
  // Answers the requests that have arrived. Returns false when the connection is over.
  static bool serve(Connection& connection);

  int listener_ = -1;
  int port_ = 0;
  bool isStepping_ = false;
  std::vector<Connection> connections_;
};
