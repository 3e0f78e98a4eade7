// A TCP client as a flow. Callers let it connect, wait for its states, send bytes, and read
// incoming data in segments that their own decoder splits off.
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

  // What a decoder returns for the bytes received so far: the first segment, or nothing if none is
  // complete yet, and the remaining bytes.
  struct Decoded {
    Value segment;
    std::string_view rest;
  };
  using Decode = Fn<Decoded(std::string_view stream)>;

  // If the flow is called with true, it uses IPv6 where the host has such an address.
  tabSocket();
  ~tabSocket() override;

  // Starts to connect. The returned tab ends when the attempt does, and outputs true, or false and
  // the reason.
  Tab connect(const std::string& ip, int port, double timeout = 3);
  void disconnect();
  void send(std::string_view data);
  STATE getState() const { return state_; }
  // Ends when the socket leaves the given state; immediately if it isn't in that state.
  Tab tabInState(STATE state);

  // Outputs the next segment.
  Tab tabReadOneSegment(Decode decode, double updateInterval = 0);
  // Passes every segment to the handler until the tab is stopped.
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
  std::string received_;  // received but not yet decoded
  int changes_ = 0;       // how often `received_` has changed
};
