// Tests the socket with real connections on the loopback address.
#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "app/common/tabMachine/tabSocket.h"
#include "engine/network/tcpSocket.h"
#include "flowTest.h"

namespace {

constexpr double kRealFrame = 0.002;  // seconds that a frame takes in these tests

// A server in the test's own thread: the test accepts, reads and writes.
class Peer {
 public:
  // Binding to port 0 lets the system choose a free port, and getsockname then reads it back, so
  // tests can run side by side without agreeing on a number.
  explicit Peer(int family = AF_INET) {
    listening_ = ::socket(family, SOCK_STREAM, 0);
    sockaddr_storage address{};
    address.ss_family = sa_family_t(family);
    if (family == AF_INET) {
      reinterpret_cast<sockaddr_in&>(address).sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    } else {
      reinterpret_cast<sockaddr_in6&>(address).sin6_addr = in6addr_loopback;
    }
    socklen_t size = family == AF_INET ? sizeof(sockaddr_in) : sizeof(sockaddr_in6);
    isBound_ = ::bind(listening_, reinterpret_cast<sockaddr*>(&address), size) == 0;
    ::getsockname(listening_, reinterpret_cast<sockaddr*>(&address), &size);
    // The port is at the same offset in both kinds of address.
    port = ntohs(reinterpret_cast<sockaddr_in&>(address).sin_port);
  }
  ~Peer() {
    close();
    ::close(listening_);
  }
  bool isBound() const { return isBound_; }
  // Kept apart from the constructor because a bound port that doesn't listen refuses connections,
  // which one test needs.
  void listen(int backlog = 8) { ::listen(listening_, backlog); }
  // Blocks until a client is there, so call it after the client has connected. The kernel finishes
  // the handshake without it.
  void accept() { connection_ = ::accept(listening_, nullptr, nullptr); }
  void write(std::string_view bytes) { ::send(connection_, bytes.data(), bytes.size(), 0); }
  // Returns what has arrived so far.
  std::string read() {
    std::string bytes;
    char part[65536];
    // Waits up to 20 ms for each further part and ends at the first silence, so a slow sender's
    // bytes may be left for the next call.
    for (pollfd wanted{connection_, POLLIN, 0}; ::poll(&wanted, 1, 20) > 0;) {
      ssize_t count = ::recv(connection_, part, sizeof part, 0);
      // A closed connection stays readable and gives 0 bytes; without this the loop wouldn't end.
      if (count <= 0) break;
      bytes.append(part, std::size_t(count));
    }
    return bytes;
  }
  void close() {
    // Setting the descriptor to -1 makes a second close harmless, such as the one in the
    // destructor after a test has closed the connection itself.
    if (connection_ >= 0) ::close(std::exchange(connection_, -1));
  }
  int port = 0;

 private:
  int listening_ = -1, connection_ = -1;
  bool isBound_ = false;
};

// Splits off the first segment and returns it with the rest of the stream: "first;second;thi"
// gives "first" and "second;thi". Without a semicolon the segment is empty and the whole stream is
// kept for later.
tabSocket::Decoded bySemicolon(std::string_view stream) {
  std::size_t end = stream.find(';');
  if (end == stream.npos) return {{}, stream};
  return {stream.substr(0, end), stream.substr(end + 1)};
}

}  // namespace

class TabSocket : public FlowTest {
 protected:
  void begin(bool isUsingIpV6 = false) {
    run({{"s1", [=](Context& c) { c.call(tabOf<tabSocket>(), "socket", {}, {isUsingIpV6}); }},
         {"event", g_t::empty_event}});
    socket = root()->getSub<tabSocket>("socket");
  }
  // Calls a tab and logs its outputs when it ends.
  void watch(const std::string& name, const Tab& tab) {
    root()->call(
        {{"s1",
          [=](Context& c) {
            // The two outputs of the tab land in c.v under "a" and "b", where s3 reads them once
            // the tab has ended.
            c.call(tab, "s2", {"a", "b"});
          }},
         {"s3",
          [=, this](Context& c) {
            // An output that wasn't given is logged as empty text, so a lone result looks like
            // "one(first,) ".
            log += name + "(" +
                   (c.v["a"].isBool() ? c.v["a"].isTrue() ? "true" : "false" : c.v["a"].text()) +
                   "," + c.v["b"].text() + ") ";
          }}},
        name);
  }
  // Runs frames until the log contains `text`, for a few seconds at most. Returns whether it does.
  bool comes(std::string_view text) {
    // 2000 rounds of 0.002 seconds make at least 4 seconds. The sleep is real because the kernel's
    // network doesn't follow the scheduler's time. The log isn't emptied here, so a following
    // take() still returns the text found.
    for (int left = 2000; left > 0 && log.find(text) == log.npos; --left) {
      std::this_thread::sleep_for(std::chrono::duration<double>(kRealFrame));
      Scheduler::main().step(kRealFrame);
      freeRetired();
    }
    return log.find(text) != log.npos;
  }
  void connectTo(Peer& peer, const std::string& host = "127.0.0.1") {
    // Listening has to come first, or the connection would be refused.
    peer.listen();
    watch("connect", socket->connect(host, peer.port));
    EXPECT_EQ(socket->getState(), tabSocket::CONNECTING);
    // A failed ASSERT leaves just this helper; the calling test goes on.
    ASSERT_TRUE(comes("connect(true,) "));
    peer.accept();
    EXPECT_EQ(socket->getState(), tabSocket::CONNECTED);
    take();
  }
  Ref<tabSocket> socket;
};

TEST_F(TabSocket, SegmentsComeWholeHoweverTheyWereSent) {
  Peer peer;
  begin();
  EXPECT_THROW(socket->send("early"), Error);
  connectTo(peer, "localhost");
  watch("one", socket->tabReadOneSegment(bySemicolon));
  peer.write("fir");
  frames(3);
  EXPECT_EQ(take(), "");
  peer.write("st;second;thi");
  EXPECT_TRUE(comes("one(first,) "));
  take();
  // "second;" was left over from the first read, so it is delivered within the call, before
  // another frame runs. The "thi" behind it waits for its end.
  root()->call(
      socket->tabPullSegments(bySemicolon, [this](const Value& s) { log += s.text() + " "; }),
      "all");
  EXPECT_EQ(take(), "second ");
  frames(3);
  peer.write("rd;fourth;");
  EXPECT_TRUE(comes("third fourth "));
}

TEST_F(TabSocket, ASegmentsHandlerMayEndTheSocket) {
  Peer peer;
  begin();
  connectTo(peer);
  // Runs while the socket is handing out segments, and takes away both the test's reference and
  // the running tab. Two segments are sent in one write, so another one may still be waiting at
  // that moment.
  auto hear = [this](const Value& segment) {
    log += segment.text() + " ";
    socket = nullptr;
    root()->stop("socket");
  };
  root()->call(socket->tabPullSegments(bySemicolon, hear), "all");
  peer.write("bye;more;");
  EXPECT_TRUE(comes("bye "));
  frames(2);
  EXPECT_FALSE(root()->hasSub("socket"));
}

TEST_F(TabSocket, WhatTheNetworkCantTakeAtOnceIsSentLater) {
  Peer peer;
  begin();
  connectTo(peer);
  std::string sent;
  // The shift binds before the comparison, so the text grows to 20 MiB, more than socket buffers
  // usually hold. Counting numbers make a lost or swapped part show up.
  for (int i = 0; sent.size() < 20 << 20; ++i) sent += std::to_string(i);
  socket->send(sent.substr(0, sent.size() - 4));
  // These last 4 bytes have to queue behind whatever is left of the first part; sending them at
  // once would break the order.
  socket->send(sent.substr(sent.size() - 4));
  std::string received;
  // Frames and reads must alternate: the socket can send more only after the peer has made room.
  for (int left = 5000; left > 0 && received.size() < sent.size(); --left) {
    frames(1);
    received += peer.read();
  }
  EXPECT_TRUE(received == sent);
}

TEST_F(TabSocket, AStateEndsWhenThePeerClosesOrSomebodyDisconnects) {
  Peer peer;
  begin();
  // The socket isn't connecting yet, so waiting for the end of that state is over at once.
  watch("connecting", socket->tabInState(tabSocket::CONNECTING));
  EXPECT_EQ(take(), "connecting(,) ");
  connectTo(peer);
  watch("connected", socket->tabInState(tabSocket::CONNECTED));
  peer.write("last words;");
  peer.close();
  EXPECT_TRUE(comes("connected(,) "));
  EXPECT_EQ(socket->getState(), tabSocket::DISCONNECTED);
  // The bytes that came before the close can still be read after the state is DISCONNECTED.
  watch("one", socket->tabReadOneSegment(bySemicolon));
  EXPECT_EQ(take(), "connected(,) one(last words,) ");

  connectTo(peer);
  watch("connected", socket->tabInState(tabSocket::CONNECTED));
  socket->disconnect();
  EXPECT_EQ(take(), "connected(,) ");
  EXPECT_EQ(peer.read(), "");
  watch("connect", socket->connect("127.0.0.1", peer.port));
  // Breaking off an attempt also ends the waiting connect, with false and the reason as its
  // outputs.
  socket->disconnect();
  EXPECT_EQ(take(), "connect(false,tabSocket.disconnect) ");
}

TEST_F(TabSocket, APeerThatNeverAnswersIsGivenUp) {
  // The first peer is bound but doesn't listen, so it refuses; the second has a backlog of 0 that
  // the connections below fill up, so further ones get no answer. Both end the same way, at the
  // timeout.
  Peer refusing, full;
  full.listen(0);
  std::vector<std::unique_ptr<TcpSocket>> queue;  // connections that the server never accepts
  for (int i = 0; i < 4; ++i) {
    queue.push_back(std::make_unique<TcpSocket>("127.0.0.1", full.port));
    queue.back()->connect();
  }
  begin();
  for (Peer* peer : {&refusing, &full}) {
    watch("connect", socket->connect("127.0.0.1", peer->port));
    // 2.9 and then 0.2 more seconds enclose the default timeout of 3 seconds. A refusal isn't
    // reported any earlier.
    seconds(2.9);
    EXPECT_EQ(take(), "");
    seconds(0.2);
    EXPECT_EQ(take(), "connect(false,tabSocket.connectting.timeout) ");
    EXPECT_EQ(socket->getState(), tabSocket::DISCONNECTED);
  }
  // The third argument replaces the default timeout with 10 seconds, and a name that can't be
  // resolved uses up that time too.
  watch("connect", socket->connect("no such host.invalid", 80, 10));
  seconds(9.9);
  EXPECT_EQ(take(), "");
  seconds(0.2);
  EXPECT_EQ(take(), "connect(false,tabSocket.connectting.timeout) ");
}

TEST_F(TabSocket, TakesIpV6WhereTheHostHasIt) {
  // An IPv4 peer must stay reachable when the socket is told to use IPv6.
  Peer old;
  begin(true);
  connectTo(old);
  watch("v6", tabSocket::getIpV6Address("127.0.0.1"));
  // An IPv4 address has no IPv6 form here and gives no output, while "::1" comes back as it is.
  EXPECT_TRUE(comes("v6(,) "));
  watch("v6", tabSocket::getIpV6Address("::1"));
  EXPECT_TRUE(comes("v6(::1,) "));

  Peer peer(AF_INET6);
  // On a host without IPv6 the bind in Peer fails, and the rest of the test would fail for that
  // reason alone.
  if (!peer.isBound()) GTEST_SKIP() << "there is no IPv6 here";
  begin(true);
  connectTo(peer, "::1");
  socket->send("hello");
  frames(1);
  EXPECT_EQ(peer.read(), "hello");
}
