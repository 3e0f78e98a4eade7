/*
 * Turns host names into numeric addresses and runs TCP connections without making the caller wait
 * for the network. `HostLookup` hands a name to a thread that fills a shared `Answer`, while its
 * owner polls `isDone`. A `TcpSocket` takes a numeric address; its owner calls `connect` until it
 * returns true, then `send` and, again and again, `receive`, which also sends what is still
 * queued.
 */
#include "engine/network/tcpSocket.h"

#include <fcntl.h>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <thread>
#include <utility>

namespace {

// The most bytes received per call: a peer that never stops sending must not block the frame.
constexpr std::size_t kMostAtOnce = 1 << 16;

#ifdef MSG_NOSIGNAL
constexpr int kNoSignal = MSG_NOSIGNAL;
#else
constexpr int kNoSignal = 0;
#endif

struct Addresses {
  // Without AI_NUMERICHOST this may ask name servers and block.
  Addresses(const std::string& host, int flags, int port = 0) {
    addrinfo wanted{};
    wanted.ai_socktype = SOCK_STREAM;
    wanted.ai_flags = flags;
    if (::getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &first) != 0) {
      first = nullptr;
    }
  }
  ~Addresses() {
    if (first) ::freeaddrinfo(first);
  }
  Addresses(const Addresses&) = delete;

  std::string firstOf(int family) const {
    const addrinfo* a = first;
    while (a && a->ai_family != family) a = a->ai_next;
    char text[NI_MAXHOST];
    if (!a || ::getnameinfo(a->ai_addr, a->ai_addrlen, text, sizeof text, nullptr, 0,
                            NI_NUMERICHOST) != 0) {
      return "";
    }
    return text;
  }
  addrinfo* first = nullptr;
};

int openSocket(int family) {
  int socket = ::socket(family, SOCK_STREAM, 0);
  if (socket < 0) return socket;
  ::fcntl(socket, F_SETFL, ::fcntl(socket, F_GETFL) | O_NONBLOCK);
  ::fcntl(socket, F_SETFD, FD_CLOEXEC);
#ifdef SO_NOSIGPIPE
  // Writing to a lost connection raises SIGPIPE, which ends the process by default. This option
  // prevents it on systems where the socket, not the call, carries the setting.
  int isOn = 1;
  ::setsockopt(socket, SOL_SOCKET, SO_NOSIGPIPE, &isOn, sizeof isOn);
#endif
  return socket;
}

bool wouldWait() { return errno == EAGAIN || errno == EWOULDBLOCK; }

}  // namespace

// ---- names of hosts

struct HostLookup::Answer {
  void take(const Addresses& found) {
    ipV4 = found.firstOf(AF_INET);
    ipV6 = found.firstOf(AF_INET6);
    // Set even when nothing was found: done with two empty texts means that the lookup gave no
    // address.
    isDone = true;
  }
  std::string ipV4, ipV6;
  std::atomic<bool> isDone = false;  // set last: the main thread may then read the addresses
};

HostLookup::HostLookup(const std::string& host) : answer_(std::make_shared<Answer>()) {
  Addresses inNumbers(host, AI_NUMERICHOST);
  if (inNumbers.first) {
    answer_->take(inNumbers);
    return;
  }
  // The thread may outlive this object, when nobody waits for the answer any more.
  std::thread([host, answer = answer_] { answer->take(Addresses(host, 0)); }).detach();
}

bool HostLookup::isDone() const { return answer_->isDone; }
std::string HostLookup::ipV4() const { return isDone() ? answer_->ipV4 : ""; }
std::string HostLookup::ipV6() const { return isDone() ? answer_->ipV6 : ""; }

// ---- connections

TcpSocket::TcpSocket(std::string address, int port) : address_(std::move(address)), port_(port) {}

TcpSocket::~TcpSocket() { close(); }

void TcpSocket::close() {
  if (socket_ < 0) return;
  ::shutdown(socket_, SHUT_RDWR);
  ::close(std::exchange(socket_, -1));
  isConnected_ = false;
}

bool TcpSocket::connect() {
  if (isConnected_) return true;
  if (socket_ < 0) {
    Addresses to(address_, AI_NUMERICHOST, port_);
    if (!to.first) return false;
    socket_ = openSocket(to.first->ai_family);
    if (socket_ < 0) return false;
    isConnected_ = ::connect(socket_, to.first->ai_addr, to.first->ai_addrlen) == 0;
    // EINPROGRESS is the normal answer of a non-blocking socket; later calls poll for the outcome.
    if (!isConnected_ && errno != EINPROGRESS) close();
    return isConnected_;
  }
  pollfd wanted{socket_, POLLOUT, 0};
  // A time limit of 0 makes this a mere look; a result of 0 means still connecting.
  if (::poll(&wanted, 1, 0) <= 0) return false;
  // A failed attempt ends the wait too, so SO_ERROR has to tell success from failure.
  int error = 0;
  socklen_t size = sizeof error;
  ::getsockopt(socket_, SOL_SOCKET, SO_ERROR, &error, &size);
  isConnected_ = error == 0;
  if (!isConnected_) close();
  return isConnected_;
}

void TcpSocket::send(std::string_view bytes) {
  unsent_ += bytes;
  flush();
}

void TcpSocket::flush() {
  std::size_t sent = 0;
  while (sent < unsent_.size()) {
    ssize_t count = ::send(socket_, unsent_.data() + sent, unsent_.size() - sent, kNoSignal);
    if (count < 0 && errno == EINTR) continue;
    if (count <= 0) break;  // sent later; receive() reports a lost connection
    sent += std::size_t(count);
  }
  unsent_.erase(0, sent);
}

// False may come with new bytes: if 100 arrive and the peer then closes, they are appended first.
// The owner has to use them before it drops the socket.
bool TcpSocket::receive(std::string& bytes) {
  flush();
  char part[16384];
  // Tested before each read: four full parts of 16384 end the loop, while after 65535 bytes one
  // more part may bring it to 81919. The rest waits for the next call.
  for (std::size_t taken = 0; taken < kMostAtOnce;) {
    ssize_t count = ::recv(socket_, part, sizeof part, 0);
    if (count < 0 && errno == EINTR) continue;
    if (count <= 0) return count < 0 && wouldWait();
    bytes.append(part, std::size_t(count));
    taken += std::size_t(count);
  }
  return true;
}
