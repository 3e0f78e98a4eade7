// TCP connections that never block a frame; their owner has to poll them.
#pragma once

#include <memory>
#include <string>
#include <string_view>

// Looks up the addresses of a host, in a thread of its own unless the name is a numeric address.
class HostLookup {
 public:
  explicit HostLookup(const std::string& host);

  bool isDone() const;
  // The first address of that kind in numeric form; "" when there is none, or none yet.
  std::string ipV4() const;
  std::string ipV6() const;

 private:
  struct Answer;
  std::shared_ptr<Answer> answer_;
};

class TcpSocket {
 public:
  // `address` must be numeric.
  TcpSocket(std::string address, int port);
  ~TcpSocket();
  TcpSocket(const TcpSocket&) = delete;
  TcpSocket& operator=(const TcpSocket&) = delete;

  // Starts to connect or checks the progress, and returns whether the socket is connected. After a
  // failed attempt the next call starts a new one.
  bool connect();
  bool isConnected() const { return isConnected_; }
  // What the network doesn't accept immediately is sent by the next calls of `receive`.
  void send(std::string_view bytes);
  // Appends what has arrived. Returns false when nothing more can come, because the connection is
  // closed.
  bool receive(std::string& bytes);

 private:
  void flush();
  void close();

  std::string address_;
  int port_;
  int socket_ = -1;
  bool isConnected_ = false;
  std::string unsent_;
};
