/*
 * Finds the web link for an id and opens it. The links come from the server: either as a whole
 * table, which is kept, or as a single record, which is fetched anew on each request. Results go
 * to a callback, which runs at once if the table is already loaded and otherwise when the answer
 * arrives. Without a usable link, the callback gets the caller's fallback.
 */
#include "front/LinkConfigManager.h"

#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "platform/Platform.h"

namespace seaside {

namespace {

constexpr const char* kClass = "link_config";

// The links of a server. They are loaded once for each connection.
struct LinkTable {
  std::weak_ptr<CloudObjects> server;
  OrderedMap<std::string, std::string> LinkCache;
  bool _hasLoaded = false;
  std::vector<std::function<void()>> waiting;
};
LinkTable table;

void WarnOf(const std::string& error) { Log::Warning("LinkConfigManager load failed: " + error); }

void EnsureLoaded(std::function<void()> then) {
  const std::shared_ptr<CloudObjects> server = Platform::instance().cloudObjects;
  // Another server object means another connection, so the links of the old one are dropped. The
  // weak pointer doesn't keep that old server alive.
  if (table.server.lock() != server) table = {server, {}, false, {}};
  if (table._hasLoaded) return then();
  table.waiting.push_back(std::move(then));
  // Only the first caller sends the query; those that come before the answer just join the list.
  if (table.waiting.size() > 1) return;
  server->Query(kClass, Owner(), [](const Answer<std::vector<CloudObject>>& answer) {
    if (!answer.Succeeded()) WarnOf(answer.error);
    for (const CloudObject& entry : answer.value) {
      const std::string id = entry.Text("link_id"), link = entry.Text("link_val");
      if (!id.empty() && !link.empty()) table.LinkCache.Set(id, std::string(Trim(link)));
    }
    // This is set after a failure too, so the query isn't repeated for this server and callers get
    // their fallbacks.
    table._hasLoaded = true;
    for (const auto& call : std::exchange(table.waiting, {})) call();
  });
}

}  // namespace

bool LinkConfigManager::Usefdian() {
  const TotalGameManager& top = *TotalGameManager::instance;
  // For a minimum of 3 days, the limit is 3 * 86400 - 1 = 259199 seconds.
  return top._net_usedian && GameSeconds() >= int64_t{top._net_min_fadian_day} * 86400 - 1;
}

bool LinkConfigManager::HasLink(std::string_view linkId) {
  if (!Usefdian()) return false;
  // This doesn't wait for the answer: until the table has arrived, the result is false, and a
  // later call can return true.
  EnsureLoaded([] {});
  const std::string* link = table.LinkCache.Find(linkId);
  return link && !link->empty();
}

void LinkConfigManager::GetLinkAsync(const std::string& linkId, const std::string& fallback,
                                     const std::string& objectId,
                                     std::function<void(const std::string&)> done) {
  if (linkId.empty()) return done(fallback);
  if (objectId.empty())
    return EnsureLoaded([=] {
      const std::string* link = table.LinkCache.Find(linkId);
      done(link && !link->empty() ? *link : fallback);
    });
  Platform::instance().cloudObjects->Fetch(kClass, objectId, Owner(), [=](const Answer<CloudObject>& answer) {
    const std::string link(Trim(answer.value.Text("link_val")));
    if (!answer.Succeeded())
      WarnOf(answer.error);
    else if (link.empty() || answer.value.Text("link_id") != linkId)
      Log::Warning("LinkConfigManager invalid link config: " + linkId + " (" + objectId + ")");
    else
      return done(link);
    done(fallback);
  });
}

void LinkConfigManager::OpenLink(const std::string& linkId, const std::string& fallback,
                                 const std::string& objectId) {
  GetLinkAsync(linkId, fallback, objectId, [](const std::string& link) {
    if (!link.empty()) Platform::instance().links->Open(link);
  });
}

void LinkConfigManager::AskToOpen(const std::string& question, const std::string& linkId,
                                  const std::string& yes, const std::string& no) {
  talk::Say("", question, {{yes, [linkId] { OpenLink(linkId); }}, {no, nullptr}});
}

}  // namespace seaside
