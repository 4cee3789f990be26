#pragma once
#include "characters/buffs/PawnBuff.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// The buffs of a character. A buff's functions may add and remove others at any time: the list changes in the
// next frame, and new buffs begin with the clock's next second (for townspeople: the next minute).
class PawnBuffManager : public Component, public ArchiveInterface {
 public:
  using Tags = std::vector<std::string>;
  using Buff = std::shared_ptr<PawnBuff>;

  void Init();

  void AddBuff(const Buff& buff);
  void AddBuff(const Buff& buff, const Tags& rejectBuffTags);  // removes buffs that have all of these tags
  void RemoveBuff(const Buff& buff);
  void RemoveBuffHasTags(const Tags& tags);

  // Looks for buffs with all of the tags, including those that haven't begun, but not those that are ending.
  std::vector<Buff> GetBuffHasTags(const Tags& tags) const;
  bool GetHasBuffHasTags(const Tags& tags) const { return !GetBuffHasTags(tags).empty(); }
  bool GetHasBuffHasTags(std::string_view tag) const;

  int GetBuffCount() const { return static_cast<int>(_buffs.size()); }
  Buff GetBuff(int index) const { return _buffs.at(static_cast<size_t>(index)); }
  static bool CheckBuffIsValid(const Buff& buff);  // whether the status bar shows it

  void TickAddAndRemoveBuffs();  // called each frame
  void TickBuffRunning();        // called by the game's clock
  void OnDayUpdate();
  void OnFrame() override { TickAddAndRemoveBuffs(); }

  std::string GetUniqueId() const { return "pawn_buff_manager"; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  std::vector<Buff> _buffs_to_add, _buffs_to_delete, _buffs;
  int _lastTickSeconds = 0;  // the clock's second at the last step
};

}  // namespace seaside
