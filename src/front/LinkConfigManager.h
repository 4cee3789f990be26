#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace seaside {

// The pages where players can support the game. The server knows them by id; what it doesn't know opens
// nothing.
class LinkConfigManager {
 public:
  static bool Usefdian();                        // whether shops offer them at all; only during a game
  static bool HasLink(std::string_view linkId);  // whether to offer that one

  // With an `objectId` that one record is asked for; otherwise all are, once in a run.
  static void GetLinkAsync(const std::string& linkId, const std::string& fallback,
                           const std::string& objectId, std::function<void(const std::string& link)> done);
  static void OpenLink(const std::string& linkId, const std::string& fallback = "",
                       const std::string& objectId = "");
  // For the button of an exchange that leads to more of its coins.
  static void AskToOpen(const std::string& question, const std::string& linkId,
                        const std::string& yes = "<color=#CB639E>前往</color>",
                        const std::string& no = "算了");
};

}  // namespace seaside
