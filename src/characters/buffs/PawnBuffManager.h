#pragma once
#include "characters/buffs/PawnBuff.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// What a character is under. Callbacks of buffs may add and remove others at any time: those come and go with
// the next frame, and begin with the clock's next second (townspeople: minute).
class PawnBuffManager : public Component, public ArchiveInterface {
 public:
  using Tags = std::vector<std::string>;
  using Buff = std::shared_ptr<PawnBuff>;

  void Init();

  void AddBuff(const Buff& buff);
  void AddBuff(const Buff& buff, const Tags& rejectBuffTags);  // in place of those with all of these tags
  void RemoveBuff(const Buff& buff);
  void RemoveBuffHasTags(const Tags& tags);

  // With all of the tags, whether they have begun or not; one that ends counts no more.
  std::vector<Buff> GetBuffHasTags(const Tags& tags) const;
  bool GetHasBuffHasTags(const Tags& tags) const { return !GetBuffHasTags(tags).empty(); }
  bool GetHasBuffHasTags(std::string_view tag) const;

  int GetBuffCount() const { return static_cast<int>(_buffs.size()); }
  Buff GetBuff(int index) const { return _buffs.at(static_cast<size_t>(index)); }
  static bool CheckBuffIsValid(const Buff& buff);  // the status bar shows these

  void TickAddAndRemoveBuffs();  // each frame
  void TickBuffRunning();        // by the game's clock
  void OnDayUpdate();
  void OnFrame() override { TickAddAndRemoveBuffs(); }

  std::string GetUniqueId() const { return "pawn_buff_manager"; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  std::vector<Buff> _buffs_to_add, _buffs_to_delete, _buffs;
  int _lastTickSeconds = 0;  // the clock's stamp of the last step
};

}  // namespace seaside
