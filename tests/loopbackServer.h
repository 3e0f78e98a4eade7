// A small HTTP server on the loopback address, which runs as long as the object exists. A function
// of the test answers each request in a thread of its own. It can write any bytes, and the
// connection closes when it returns.
#pragma once

#include <atomic>
#include <functional>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

class LoopbackServer {
 public:
  struct Request {
    std::string method;
    std::string path;
    std::string head;  // the request line and the headers
    std::string body;
  };
  class Connection {
   public:
    explicit Connection(int socket) : socket_(socket) {}
    void write(std::string_view bytes);
    void answer(int status, std::string_view body, std::string_view headers = "");
    // Waits until that many seconds have passed or the server ends.
    void wait(double seconds, const LoopbackServer& server);

   private:
    int socket_;
  };
  using Handler = std::function<void(const Request&, Connection&)>;

  explicit LoopbackServer(Handler handler);
  ~LoopbackServer();

  std::string url(const std::string& path) const;
  int port() const { return port_; }
  bool isEnding() const { return isEnding_; }

 private:
  void listen();
  void serve(int socket);

  Handler handler_;
  int socket_ = -1;
  int port_ = 0;
  std::atomic<bool> isEnding_ = false;
  std::vector<std::thread> serving_;
  std::thread listening_;
};
