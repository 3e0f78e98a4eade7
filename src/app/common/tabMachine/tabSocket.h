// A TCP client as a flow. Others let it connect, wait for its states, send bytes, and read what
// comes in segments that their decoder cuts.
//
//   c.call(tabOf<tabSocket>(), "socket");
//   c.call(c.getSub<tabSocket>("socket")->connect("10.0.0.1", 7000), "s2", {"isConnected", "err"});
#pragma once

#include <memory>
#include <string>

#include "app/common/tabMachine/context.h"

class HostLookup;
class TcpSocket;

class tabSocket : public engineContext {
 public:
  enum STATE { DISCONNECTED = 1, CONNECTING = 2, CONNECTED = 3 };

  // What a decoder takes out of the bytes that have come: a segment, or nothing when none is whole
  // yet, and the bytes that are left.
  struct Decoded {
    Value segment;
    std::string_view rest;
  };
  using Decode = Fn<Decoded(std::string_view stream)>;

  // Called with true, it takes IPv6 where the host has it.
  tabSocket();
  ~tabSocket() override;

  // Connects, and gives a tab that ends with the attempt: it outputs true, or false and the reason.
  Tab connect(const std::string& ip, int port, double timeout = 3);
  void disconnect();
  void send(std::string_view data);
  STATE getState() const { return state_; }
  // Ends when the socket leaves that state; at once when it isn't in it.
  Tab tabInState(STATE state);

  // Outputs the next segment.
  Tab tabReadOneSegment(Decode decode, double updateInterval = 0);
  // Hands on every segment until it is stopped.
  Tab tabPullSegments(Decode decode, Fn<void(const Value& segment)> segmentHandler,
                      double updateInterval = 0);
  // Outputs the first IPv6 address of a host, or nothing.
  static Tab getIpV6Address(const std::string& host);

  const char* className() const override { return "tabSocket"; }

 protected:
  Tab steps() override;

 private:
  void s1(const Args& args);
  void final();
  Tab running();
  Tab connecting(const std::string& ip, int port, double timeout);
  Tab connected();
  bool tryToConnect(const std::string& ip, int port);
  Tab tabState(STATE state);
  Value takeSegment(const Decode& decode);

  bool isUsingIpV6_ = false;
  STATE state_ = DISCONNECTED;
  Ref<Context> main_;
  std::unique_ptr<HostLookup> lookup_;
  std::unique_ptr<TcpSocket> socket_;
  std::string received_;  // and not yet decoded
  int changes_ = 0;       // of what was received
};
