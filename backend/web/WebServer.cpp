#include "backend/web/WebServer.h"

#include <httplib.h>

#include <algorithm>
#include <chrono>
#include <future>
#include <list>
#include <mutex>
#include <set>
#include <sstream>
#include <system_error>
#include <thread>

#include "backend/Interventions.h"
#include "backend/web/ServerKey.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/text/Case.h"
#include "base/text/Uri.h"
#include "engine/net/Traffic.h"
#include "engine/runtime/Runtime.h"

namespace Backend {

namespace {

constexpr const char* ThisMachine = "127.0.0.1";
constexpr std::size_t LargestBody = 256 * 1024;  // once it is unpacked

// `UriBuilder` would take minutes for a body full of names, because it compares each with all before it.
Dictionary<std::string, std::string> Fields(const std::string& text) {
  Dictionary<std::string, std::string> fields;
  std::istringstream entries(text);
  for (std::string entry; std::getline(entries, entry, '&');) {
    const std::size_t assignment = entry.find('=');
    fields[UrlUnescape(entry.substr(0, assignment))] =
        assignment == entry.npos ? "" : UrlUnescape(entry.substr(assignment + 1));
  }
  return fields;
}

WebCall CallOf(const httplib::Request& request, std::string body) {
  WebCall call{request.method, request.path, {}, {}, {}, std::move(body)};
  if (auto mark = request.target.find('?'); mark != std::string::npos) {
    call.query = Fields(request.target.substr(mark + 1));
  }
  for (const auto& [name, value] : request.headers) call.headers[ToLowerCase(name)] = value;
  if (call.headers.Get("content-type").starts_with("application/x-www-form-urlencoded")) {
    call.form = Fields(call.body);
  }
  return call;
}

// Gives each connection a thread of its own, so that one whose request never becomes complete holds up nobody else.
class ThreadPerConnection : public httplib::TaskQueue {
 public:
  // Later versions of the library ask whether the task was taken.
  using Accepted = decltype(std::declval<httplib::TaskQueue&>().enqueue(nullptr));

  Accepted enqueue(std::function<void()> serve) override {
    std::erase_if(threads, [](const std::future<void>& thread) {
      return thread.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    });
    try {
      threads.push_back(std::async(std::launch::async, serve));
    } catch (const std::system_error&) {  // The system grants no more threads until some of these have ended.
      serve();
    }
    return Accepted(true);
  }
  void shutdown() override { threads.clear(); }  // waits for them

 private:
  std::list<std::future<void>> threads;
};

}  // namespace

// A call that a network thread waits for and the main thread answers.
struct WebServer::Pending {
  WebCall call;
  std::uint64_t when;  // the runtime's frame in which it came
  std::shared_ptr<Traffic> traffic;

  void Settle(std::optional<WebReply> reply) {  // without a reply the connection breaks
    if (settled.exchange(true)) return;
    if (traffic) traffic->Begin();
    answer.set_value(std::move(reply));
  }
  std::promise<std::optional<WebReply>> answer;
  std::atomic<bool> settled = false;
};

struct WebServer::Inbox {
  explicit Inbox(Runtime& runtime) : runtime(runtime) {}

  Runtime& runtime;
  std::mutex mutex;
  std::vector<std::shared_ptr<Pending>> fresh;
  std::set<std::shared_ptr<Pending>> open;
  bool closed = false;

  void Serve(const httplib::Request& request, std::string body, httplib::Response& response);
  void Close();
};

void WebServer::Inbox::Serve(const httplib::Request& request, std::string body, httplib::Response& response) {
  auto pending = std::make_shared<Pending>();
  pending->call = CallOf(request, std::move(body));
  pending->traffic = Traffic::OfClient(request.remote_port);
  {
    std::lock_guard lock(mutex);
    if (closed) pending->Settle({});
    pending->when = runtime.frame;
    fresh.push_back(pending);
    open.insert(pending);
    if (pending->traffic) pending->traffic->End();
  }
  runtime.Wake();
  auto reply = pending->answer.get_future().get();
  {
    std::lock_guard lock(mutex);
    open.erase(pending);
  }
  if (!reply) {
    // Announces a body that never comes, so that the connection breaks.
    response.set_content_provider(1, "text/plain",
                                  [](std::size_t, std::size_t, httplib::DataSink&) { return false; });
    return;
  }
  response.status = reply->status;
  for (const auto& [name, value] : reply->headers) response.set_header(name, value);
  response.set_content(std::move(reply->body), reply->type);
}

void WebServer::Inbox::Close() {
  std::lock_guard lock(mutex);
  closed = true;
  for (auto& pending : open) pending->Settle({});
}

struct WebServer::Listener {
  std::unique_ptr<httplib::Server> server;
  std::thread thread;

  ~Listener() {
    server->stop();
    if (thread.joinable()) thread.join();
  }
};

WebServer::WebServer(Runtime& runtime, Interventions& interventions)
    : interventions(interventions), inbox(std::make_shared<Inbox>(runtime)) {
  runtime.On(FrameStep::Routines, lifetime, [this] { Step(); });
}

WebServer::~WebServer() {
  inbox->Close();
  listeners.clear();
}

int WebServer::Listen(int port) {
  return Start(port, [] { return std::make_unique<httplib::Server>(); });
}

int WebServer::ListenSecurely(int port, const ServerKey& key) {
  return Start(port, [&] { return std::make_unique<httplib::SSLServer>(key.Certificate(), key.Key()); });
}

int WebServer::Start(int port, const std::function<std::unique_ptr<httplib::Server>()>& make) {
  auto listener = std::make_unique<Listener>();
  listener->server = make();
  httplib::Server& server = *listener->server;
  auto serve = [inbox = inbox](const httplib::Request& request, httplib::Response& response) {
    inbox->Serve(request, {}, response);
  };
  // The library limits only the compressed size of a body, so bodies are read here, with a limit on the unpacked size.
  // Other methods are refused below, before anything reads their body.
  auto read = [inbox = inbox](const httplib::Request& request, httplib::Response& response,
                              const httplib::ContentReader& reader) {
    std::string body;
    const auto append = [&](const char* bytes, std::size_t size) {
      return body.append(bytes, size).size() <= LargestBody;
    };
    if (!request.is_multipart_form_data() && reader(append))
      return inbox->Serve(request, std::move(body), response);
    response.status = body.size() > LargestBody ? 413 : 400;
  };
  server.Get(".*", serve).Post(".*", read).Put(".*", read).Delete(".*", read);
  server.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
    using Result = httplib::Server::HandlerResponse;
    // A page that somebody has open in a browser can send requests here, too. They tell its origin, or another host.
    // Those for pictures and links have no origin, but say that they come from another site, or load in advance.
    const std::string address = request.get_header_value("Host"), host = address.substr(0, address.find(':')),
                      site = request.get_header_value("Sec-Fetch-Site");
    if (request.has_header("Origin") || site.ends_with("-site") || request.has_header("Sec-Purpose") ||
        (host != ThisMachine && host != "localhost")) {
      response.status = 403;
      return Result::Handled;
    }
    for (const char* method : {"GET", "HEAD", "POST", "PUT", "DELETE"})
      if (request.method == method) return Result::Unhandled;
    response.status = 405;
    return Result::Handled;
  });
  server.new_task_queue = [] { return new ThreadPerConnection; };
  server.set_keep_alive_max_count(1);  // an idle connection would delay the server's end
  server.set_tcp_nodelay(true);
  // The library's default options would let two servers share a port.
  const auto listening = std::make_shared<int>(-1);
  server.set_socket_options([listening](int socket) {
    *listening = socket;
    int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  });
  // One that found its port taken may bind to no other any more.
  if (port != 0 && !server.bind_to_port(ThisMachine, port)) return Start(0, make);
  if (port == 0) port = server.bind_to_any_port(ThisMachine);
  if (port <= 0) throw std::runtime_error("The server finds no free port.");
  listen(*listening, SOMAXCONN);  // the library's own queue holds only five connections
  // The system holds back a connection until it sends data. Silent ones would delay the server's end.
  const int seconds = 3600;
  setsockopt(*listening, IPPROTO_TCP, TCP_DEFER_ACCEPT, &seconds, sizeof seconds);
  listener->thread = std::thread([&server] { server.listen_after_bind(); });
  while (!server.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  listeners.push_back(std::move(listener));
  return port;
}

void WebServer::On(const std::string& path, Handler handler, const std::string& name) {
  entries.push_back({path, std::move(handler), name.empty() ? path : name});
}

void WebServer::Step() {
  std::vector<std::shared_ptr<Pending>> calls;
  {
    // Takes only calls from earlier frames, so that a test sees the same calls in the same frame each time.
    std::lock_guard lock(inbox->mutex);
    auto& fresh = inbox->fresh;
    auto later = std::find_if(fresh.begin(), fresh.end(),
                              [this](const auto& call) { return call->when == inbox->runtime.frame; });
    calls.assign(fresh.begin(), later);
    fresh.erase(fresh.begin(), later);
  }
  for (auto& call : calls) Answer(call);
}

const WebServer::Entry* WebServer::Find(const std::string& path) const {
  const Entry* folder = nullptr;
  for (const Entry& entry : entries) {
    if (entry.path == path) return &entry;
    if (entry.path.ends_with('/') && path.starts_with(entry.path)) folder = &entry;
  }
  return folder;
}

void WebServer::Answer(const std::shared_ptr<Pending>& pending) {
  const Entry* entry = Find(pending->call.path);
  if (!entry) return pending->Settle(WebReply{404, "", "text/plain", {}});
  WebReply reply;
  try {
    reply = entry->handler(pending->call);
  } catch (const std::exception& error) {
    Log::Exception(error);
    reply = {500, "", "text/plain", {}};
  }

  const std::string name = entry->path.ends_with('/') ? pending->call.path : entry->name;
  Intervention wanted = interventions.Take(name);
  if (!wanted.error.empty()) reply.body = Json::Write(ValueDictionary{{"error", wanted.error}});
  if (wanted.change) {
    ValueDictionary content = Json::Parse(reply.body).As<ValueDictionary>();
    wanted.change(content);
    reply.body = Json::Write(content);
  }
  if (wanted.status) reply.status = wanted.status;
  auto settle = [pending, reply = wanted.cut ? std::nullopt : std::optional(std::move(reply))] {
    pending->Settle(reply);
  };
  if (wanted.delay == 0) return settle();

  interventions.Later(name, wanted.delay, {lifetime, settle});
}

}  // namespace Backend
