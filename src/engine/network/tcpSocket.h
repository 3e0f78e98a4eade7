// TCP connections that never hold up a frame: their owner looks at them again and again.
#pragma once

#include <memory>
#include <string>
#include <string_view>

// Looks up the addresses of a host, in a thread of its own unless they stand in its name.
class HostLookup {
 public:
  explicit HostLookup(const std::string& host);

  bool isDone() const;
  // The first address of that kind in numbers; "" when there is none, or none yet.
  std::string ipV4() const;
  std::string ipV6() const;

 private:
  struct Answer;
  std::shared_ptr<Answer> answer_;
};

class TcpSocket {
 public:
  // To an address in numbers.
  TcpSocket(std::string address, int port);
  ~TcpSocket();
  TcpSocket(const TcpSocket&) = delete;
  TcpSocket& operator=(const TcpSocket&) = delete;

  // Begins to connect, or looks how far it is. An attempt that failed is made anew by the next
  // call.
  bool connect();
  bool isConnected() const { return isConnected_; }
  // What the network doesn't take at once goes out with the next calls of `receive`.
  void send(std::string_view bytes);
  // Appends what has arrived. False when nothing more can come: the peer has closed.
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
