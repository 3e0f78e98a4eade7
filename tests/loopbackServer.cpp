/*
 * Accepts connections on a loopback port and passes each complete request to the test's handler.
 * One thread listens and starts another for each client, so the handler can run several times at
 * once and must guard what it shares. All loops look at isEnding_ at short intervals, which lets
 * the destructor join the threads.
 */
#include "loopbackServer.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>

namespace {

constexpr int kGlance = 20;  // ms between checks whether the server is ending

// Returns false after 20 ms without data, so that callers can look at isEnding_ again.
bool isReadable(int socket) {
  pollfd wanted{socket, POLLIN, 0};
  return ::poll(&wanted, 1, kGlance) > 0;
}

std::size_t lengthOfBody(const std::string& head) {
  std::size_t at = head.find("Content-Length: ");
  // 16 is the length of "Content-Length: ". Without that header, the body counts as empty.
  return at == head.npos ? 0 : std::size_t(std::atoll(head.c_str() + at + 16));
}

}  // namespace

LoopbackServer::LoopbackServer(Handler handler) : handler_(std::move(handler)) {
  ::setenv("no_proxy", "127.0.0.1", 1);
  socket_ = ::socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  ::bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
  ::listen(socket_, 16);
  ::getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
  // The address was bound with port 0, so the system has picked a free port.
  port_ = ntohs(address.sin_port);
  // Starts last, because the thread uses the socket.
  listening_ = std::thread([this] { listen(); });
}

LoopbackServer::~LoopbackServer() {
  isEnding_ = true;
  // The listening thread adds to serving_, so it must end before the list is walked.
  listening_.join();
  for (std::thread& thread : serving_) thread.join();
  ::close(socket_);
}

std::string LoopbackServer::url(const std::string& path) const {
  return "http://127.0.0.1:" + std::to_string(port_) + path;
}

void LoopbackServer::listen() {
  while (!isEnding_) {
    if (!isReadable(socket_)) continue;
    int client = ::accept(socket_, nullptr, nullptr);
    if (client >= 0) serving_.emplace_back([this, client] { serve(client); });
  }
}

void LoopbackServer::serve(int socket) {
  std::string text;
  std::size_t headEnd = text.npos;
  while (!isEnding_) {
    headEnd = text.find("\r\n\r\n");
    // The 4 is the blank line after the head. With the head ending at 30 and a body of 5, this
    // waits for 39 bytes.
    if (headEnd != text.npos && text.size() >= headEnd + 4 + lengthOfBody(text)) break;
    if (!isReadable(socket)) continue;
    char part[65536];
    ssize_t count = ::recv(socket, part, sizeof part, 0);
    if (count <= 0) break;
    text.append(part, std::size_t(count));
  }
  if (headEnd != text.npos) {
    Request request;
    request.head = text.substr(0, headEnd);
    request.body = text.substr(headEnd + 4);
    request.method = text.substr(0, text.find(' '));
    // In "GET /a HTTP/1.1", the path starts at 4 and ends before the space at 6.
    std::size_t path = request.method.size() + 1;
    request.path = text.substr(path, text.find(' ', path) - path);
    Connection connection(socket);
    handler_(request, connection);
  }
  ::close(socket);
}

void LoopbackServer::Connection::write(std::string_view bytes) {
  while (!bytes.empty()) {
    // Without MSG_NOSIGNAL, a client that has hung up would end the whole test program with
    // SIGPIPE. One call may send only a part.
    ssize_t count = ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (count <= 0) return;
    bytes.remove_prefix(std::size_t(count));
  }
}

void LoopbackServer::Connection::answer(int status, std::string_view body,
                                        std::string_view headers) {
  write("HTTP/1.1 " + std::to_string(status) + " Status\r\nConnection: close\r\nContent-Length: " +
        std::to_string(body.size()) + "\r\n" + std::string(headers) + "\r\n" + std::string(body));
}

void LoopbackServer::Connection::wait(double seconds, const LoopbackServer& server) {
  auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
  while (!server.isEnding() && std::chrono::steady_clock::now() < end) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
}
