#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace seaside {

// The web pages on which players can support the game. The server stores the addresses by id. An unknown id
// opens nothing.
class LinkConfigManager {
 public:
  static bool Usefdian();                        // whether shops offer the pages; only during a game
  static bool HasLink(std::string_view linkId);  // whether to offer that page

  // With an `objectId`, only that record is requested; without one, all records are, but only once.
  static void GetLinkAsync(const std::string& linkId, const std::string& fallback,
                           const std::string& objectId, std::function<void(const std::string& link)> done);
  static void OpenLink(const std::string& linkId, const std::string& fallback = "",
                       const std::string& objectId = "");
  // For the button in an exchange that leads to more of its coins.
  static void AskToOpen(const std::string& question, const std::string& linkId,
                        const std::string& yes = "<color=#CB639E>前往</color>",
                        const std::string& no = "算了");
};

}  // namespace seaside
