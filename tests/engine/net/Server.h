/*
 * Runs a small HTTP server on the loopback address, so that client code can be tried against good,
 * odd and absent answers. The constructor starts one thread, which takes guests one after another
 * and hands each to Answer. The last request is shared with the caller's thread and so goes
 * through a lock.
 */
#pragma once
#include "engine/base/Text.h"

#include <cstdlib>
#include <map>
#include <mutex>
#include <netinet/in.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

namespace seaside {

// Answers each path in its own way, on a free port of this machine.
class Server {
 public:
  explicit Server(std::map<std::string, std::string> pages = {}) : _pages(std::move(pages)) {
    ::setenv("no_proxy", "127.0.0.1", 1);
    // Port 0 lets the system choose a free port, which getsockname then writes back into address
    // for the url.
    sockaddr_in address{
        .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    ::bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
    ::listen(_socket, 16);
    ::getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    _thread = std::thread([this] {
      for (int guest; (guest = ::accept(_socket, nullptr, nullptr)) >= 0; _guests.push_back(guest))
        Answer(guest);
    });
  }
  ~Server() {
    ::shutdown(_socket, SHUT_RDWR);
    // The shutdown makes the waiting accept fail, which ends the loop; after the join _guests can
    // be read without a lock.
    _thread.join();
    for (const int guest : _guests) ::close(guest);
    ::close(_socket);
  }
  std::string url;
  std::string LastRequest() {
    const std::lock_guard lock(_lock);
    return _lastRequest;
  }

 private:
  void Answer(int guest) {
    std::string asked;
    char buffer[4096];
    // A request is whole once its head has ended and the announced length has arrived: 4 skips the
    // blank line, 16 the text "Content-Length: ".
    const auto isWhole = [&] {
      const size_t end = asked.find("\r\n\r\n"), length = asked.find("Content-Length: ");
      return end != asked.npos &&
             (length == asked.npos || asked.size() - end - 4 >= std::stoul(asked.substr(length + 16)));
    };
    while (!isWhole()) {
      const ssize_t count = ::recv(guest, buffer, sizeof buffer, 0);
      if (count <= 0) return;
      asked.append(buffer, static_cast<size_t>(count));
    }
    const std::string path(Split(asked, ' ')[1]);
    std::string answer = "HTTP/1.1 200 OK\r\n", body = "hello";
    // The guest's socket stays open until the destructor, so the client waits, and LastRequest
    // keeps the request before.
    if (path == "/silence") return;
    if (path == "/nonsense") answer = "eh?\r\n";
    if (path == "/missing") answer = "HTTP/1.1 404 Not Found\r\n";
    if (path == "/file") answer = "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\n";
    if (path == "/echo") body = asked;
    if (const auto page = _pages.find(path); page != _pages.end()) body = page->second;
    {
      const std::lock_guard lock(_lock);
      _lastRequest = asked;
    }
    answer += "Connection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    ::send(guest, answer.data(), answer.size(), MSG_NOSIGNAL);
    ::shutdown(guest, SHUT_WR);
  }

  int _socket = ::socket(AF_INET, SOCK_STREAM, 0);
  const std::map<std::string, std::string> _pages;
  std::vector<int> _guests;
  std::mutex _lock;
  std::string _lastRequest;
  std::thread _thread;
};

}  // namespace seaside
