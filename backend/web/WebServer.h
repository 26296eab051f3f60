#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/Lifetime.h"
#include "base/collections/Dictionary.h"

namespace httplib {
class Server;
}
class Runtime;

namespace Backend {

class Interventions;
class ServerKey;

struct WebCall {
  std::string method;
  std::string path;
  Dictionary<std::string, std::string> query;
  Dictionary<std::string, std::string> form;
  Dictionary<std::string, std::string> headers;  // names in lower case
  std::string body;
};

struct WebReply {
  int status = 200;
  std::string body;
  std::string type = "application/json; charset=utf-8";
  std::vector<std::pair<std::string, std::string>> headers;
};

// The server's http and https listeners, on this machine's own address only. They answer from one table of handlers,
// which run on the main thread.
class WebServer {
 public:
  using Handler = std::function<WebReply(const WebCall&)>;

  WebServer(Runtime& runtime, Interventions& interventions);
  ~WebServer();

  // Both return the port that they listen on: the given one if it is free, else another.
  int Listen(int port);
  int ListenSecurely(int port, const ServerKey& key);

  // `path` is one path, or a folder with all below it when it ends in "/". Interventions find the answer by `name`, or
  // by its path when it has none.
  void On(const std::string& path, Handler handler, const std::string& name = "");

 private:
  struct Inbox;
  struct Listener;
  struct Pending;
  struct Entry {
    std::string path;
    Handler handler;
    std::string name;
  };

  int Start(int port, const std::function<std::unique_ptr<httplib::Server>()>& make);
  void Step();
  void Answer(const std::shared_ptr<Pending>& call);
  const Entry* Find(const std::string& path) const;

  Interventions& interventions;
  std::vector<Entry> entries;
  std::shared_ptr<Inbox> inbox;
  std::vector<std::unique_ptr<Listener>> listeners;
  Lifetime lifetime;
};

}  // namespace Backend
