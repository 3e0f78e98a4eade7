/*
 * Runs a connection as an endless cycle in the sub-context "main": s2 waits for a request, s4
 * tries to connect, s6 receives until the connection ends, and then the cycle starts again. The
 * public methods don't touch that cycle directly: connect() and disconnect() send it messages, and
 * the tabs for a state are proxies of s2, s4 or s6. Incoming bytes gather in received_, from which
 * the reading tabs take segments with the caller's decoder. The counter changes_ tells those tabs
 * when another look is worthwhile.
 */
#include "app/common/tabMachine/tabSocket.h"

#include "app/common/tabMachine/g_t.h"
#include "engine/base/error.h"
#include "engine/network/tcpSocket.h"

namespace {

const Key kName("name"), kIp("ip"), kPort("port"), kTimeout("timeout"), kIsSuccess("isSuccess"),
    kErr("err");
constexpr const char* kConnect = "tabSocket.connect";
constexpr const char* kDisconnect = "tabSocket.disconnect";
constexpr const char* kTimedOut = "tabSocket.connectting.timeout";
constexpr const char* kClosed = "closed";

void nameIt(Context& c, const char* nickName) {
  if (g_t::debug) c.setNickName(nickName);
}

void fail(Context& c, const char* reason) {
  c.output({false, reason});
  c.thenStop();
}

// The name of the message doubles as the reason, so an attempt that is cancelled outputs false and
// "tabSocket.disconnect".
void hearDisconnect(Context& c, const Value& message) {
  if (message[kName] == kDisconnect) fail(c, kDisconnect);
}

// Waits for a request to connect.
const Tab& waitForConnect() {
  static const Tab tab{{"s1", g_t::empty_fun},
                       {"s1_event", [](Context& c, const Value& message) {
                          if (!(message[kName] == kConnect)) return false;
                          c.output({message[kIp], message[kPort], message[kTimeout]});
                          c.thenStop();
                          return true;
                        }}};
  return tab;
}

}  // namespace

tabSocket::tabSocket() = default;
tabSocket::~tabSocket() = default;

Tab tabSocket::steps() {
  static const Tab tab{{"s1", &tabSocket::s1}, {"final", &tabSocket::final}};
  return tab;
}

void tabSocket::s1(const Args& args) {
  isUsingIpV6_ = args[0].isTrue();
  call(running(), "main");
  // The methods that send messages or return proxies go through main_, so they need this step to
  // have run.
  main_ = getSub("main");
}

void tabSocket::final() {
  socket_ = nullptr;
  state_ = DISCONNECTED;
}

// ---- the connection. These flows run below this context and end with it.

Tab tabSocket::running() {
  return {{"s1",
           [this](Context& c) {
             state_ = DISCONNECTED;
             c.thenCall(waitForConnect(), "s2", {kIp, kPort, kTimeout});
           }},
          {"s3",
           [this](Context& c) {
             state_ = CONNECTING;
             c.thenCall(connecting(c.v[kIp].text(), c.v[kPort].integer(), c.v[kTimeout].num()),
                        "s4", {kIsSuccess, kErr});
           }},
          {"s5",
           [this](Context& c) {
             // A failed attempt leads back to waiting for a request; there is no automatic retry.
             if (!c.v[kIsSuccess].isTrue()) return c.thenStart("s1");
             state_ = CONNECTED;
             c.thenCall(connected(), "s6");
           }},
          {"s7", [](Context& c) { c.thenStart("s1"); }}};
}

// The first attempt is made on the next frame, so that the caller of `connect` is already waiting
// when it ends.
Tab tabSocket::connecting(const std::string& ip, int port, double timeout) {
  return {{"s1",
           [this, ip, timeout](Context& c) {
             nameIt(c, "tabConnectting");
             // Bytes of the previous connection stay readable after it has ended, up to this
             // point.
             received_.clear();
             lookup_ = std::make_unique<HostLookup>(ip);
             c.v.set(kTimeout, timeout);
           }},
          {"s1_update",
           [this, ip, port](Context& c, double elapsed) {
             if (tryToConnect(ip, port)) {
               c.output({true});
               return c.thenStop();
             }
             // The time limit includes the host lookup. It is checked after the attempt, so with
             // 0.5 s and updates of 0.25 s tryToConnect() is called twice before the timeout.
             const double left = c.v[kTimeout].num() - elapsed;
             c.v.set(kTimeout, left);
             if (left <= 0) fail(c, kTimedOut);
           }},
          {"event", hearDisconnect},
          {"final", [this](Context&) {
             lookup_ = nullptr;
             // A connected socket is left for connected() to use. One whose attempt timed out or
             // was cancelled is dropped, and the next attempt creates its own.
             if (socket_ && !socket_->isConnected()) socket_ = nullptr;
           }}};
}

// Called on each update until it returns true. The socket is created once the lookup is done and
// then kept, so later calls carry on with the same one. Without an IPv6 address it falls back to
// IPv4.
bool tabSocket::tryToConnect(const std::string& ip, int port) {
  if (!lookup_->isDone()) return false;
  if (!socket_) {
    std::string ipV6 = isUsingIpV6_ ? lookup_->ipV6() : "";
    socket_ = std::make_unique<TcpSocket>(ipV6.empty() ? lookup_->ipV4() : ipV6, port);
  }
  return socket_->connect();
}

Tab tabSocket::connected() {
  return {{"s1", [](Context& c) { nameIt(c, "tabConnectted"); }},
          {"s1_update",
           [this](Context& c) {
             const std::size_t before = received_.size();
             const bool isOpen = socket_->receive(received_);
             // Counted before the check for the end, so that readers also notice bytes that came
             // in together with the close.
             if (received_.size() > before) ++changes_;
             if (!isOpen) fail(c, kClosed);
           }},
          {"event", hearDisconnect},
          {"final", [this](Context&) { socket_ = nullptr; }}};
}

// Only the wait in s2 reacts to this message. During a running attempt the request has no effect,
// and the returned tab follows that attempt, even if it is for another address.
Tab tabSocket::connect(const std::string& ip, int port, double timeout) {
  main_->notify(Table{{kName, kConnect}, {kIp, ip}, {kPort, port}, {kTimeout, timeout}});
  return tabState(CONNECTING);
}

void tabSocket::disconnect() { main_->notify(Table{{kName, kDisconnect}}); }

void tabSocket::send(std::string_view data) {
  if (state_ != CONNECTED) throw Error("socket is not connected");
  // When connected() ends, it drops the socket before the cycle gets back to s1 and resets state_,
  // so the state can still be CONNECTED here without a socket.
  if (socket_) socket_->send(data);
}

// The names are those under which running() calls its flows; a change there has to be made here
// too.
Tab tabSocket::tabState(STATE state) {
  return main_->tabProxy(state == CONNECTING ? "s4" : state == CONNECTED ? "s6" : "s2");
}

Tab tabSocket::tabInState(STATE state) {
  return {{"s1", [socket = Weak<tabSocket>(this), state](Context& c) {
             c.setNickName("tabSocket#tabInState->" + std::to_string(state));
             if (socket && socket->state_ == state) c.thenCall(socket->tabState(state), "s2");
           }}};
}

// ---- received data

Value tabSocket::takeSegment(const Decode& decode) {
  if (received_.empty()) return {};
  Decoded decoded = decode(received_);
  // Has to compare before received_ is replaced. A decoder may also drop bytes without returning a
  // segment, and that counts as a change.
  if (decoded.rest.size() != received_.size()) ++changes_;
  // The rest may be a view into received_ itself, so it is copied into a new string before the old
  // bytes are given up.
  received_ = std::string(decoded.rest);
  return decoded.segment;
}

Tab tabSocket::tabReadOneSegment(Decode decode, double updateInterval) {
  auto read = [weak = Weak<tabSocket>(this), decode](Context& c) {
    Ref<tabSocket> socket = weak.lock();
    // "seen" is the count after this tab's last look. While it is unchanged, the decoder would get
    // the same bytes again, so it isn't run.
    if (!socket || c.v["seen"] == socket->changes_) return;
    Value segment = socket->takeSegment(decode);
    c.v.set("seen", socket->changes_);
    if (segment.isNothing()) return;
    c.output({segment});
    c.thenStop();
  };
  return {{"s1",
           [read](Context& c) {
             nameIt(c, "tabSocket#tabReadOneSegment");
             read(c);
           }},
          {"s1_update", read},
          {"s1_updateInterval", updateInterval}};
}

Tab tabSocket::tabPullSegments(Decode decode, Fn<void(const Value&)> segmentHandler,
                               double updateInterval) {
  auto pull = [weak = Weak<tabSocket>(this), decode, segmentHandler](Context& c) {
    Ref<tabSocket> socket = weak.lock();  // kept alive, as the handler may end the socket
    if (!socket || c.v["seen"] == socket->changes_) return;
    // With a decoder that splits at line ends, "ab\ncd\ne" passes on "ab" and "cd", and "e" stays
    // until more arrives. The decoder has to shorten the rest with each segment, or this loop
    // would get the same one again.
    while (!c.isStopped()) {
      Value segment = socket->takeSegment(decode);
      if (segment.isNothing()) break;
      segmentHandler(segment);
    }
    c.v.set("seen", socket->changes_);
  };
  return {{"s1",
           [pull](Context& c) {
             nameIt(c, "tabSocket#tabPullSegments");
             pull(c);
           }},
          {"s1_update", pull},
          {"s1_updateInterval", updateInterval}};
}

Tab tabSocket::getIpV6Address(const std::string& host) {
  // Both steps share this pointer, as the lookup starts when the tab runs and not when it is
  // created.
  auto lookup = std::make_shared<std::unique_ptr<HostLookup>>();
  return {{"s1", [=](Context&) { *lookup = std::make_unique<HostLookup>(host); }},
          {"s1_update", [=](Context& c) {
             if (!(*lookup)->isDone()) return;
             std::string address = (*lookup)->ipV6();
             if (!address.empty()) c.output({address});
             c.thenStop();
           }}};
}
