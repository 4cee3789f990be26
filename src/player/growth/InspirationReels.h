#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "player/growth/InspirationTagManager.h"

#include <string>
#include <vector>

namespace seaside {

class GButton;
class Image;
class InspirationTagUICell;
class Label;

enum class RollState { WAIT_, ROLLING_, COMPUTE_, FINIHSED_ };
std::vector<const char*> NamesOf(RollState);

// Four reels with the player's tags, the button that starts and stops them, and the bar for the points. Used
// by the inspiration machine and by the night's dream.
class InspirationReels : public Component {
 public:
  static constexpr int kReels = 4, kCells = 12;  // `kCells` on each reel

  Event<> onScored;  // half a second after the points were counted

  void Init();
  // Fills the reels anew and waits for the player.
  void Reset(InspirationScene scene, int maxCount, int startCount);
  RollState State() const { return rollState; }
  int ThisCount() const { return thisCount; }
  void AddCount(int points);

  // The tags on the reels. The middle cells of each reel are filled first.
  static std::vector<std::string> initTagList(std::vector<std::string> source);

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void ShowWindow();
  void Press();
  void Move(float seconds);
  void finishRoll();
  void computeRoll(bool isFirst);
  void ShowCount(float seconds);

  Ref<Image> board;
  Ref<GButton> btn_roll;
  std::string _stopText;
  Ref<Image> fill_This;
  Ref<Label> txt_count, txt_maxcount;
  Ref<Object> node_reels, node_cell;  // the parents of the cells and of the floating numbers
  std::vector<float> lineSpeedList;   // in pixels a second; negative values move down
  float downCellHeight = 0, cellHeight = 80, cellWidth = 96;

  std::vector<Ref<InspirationTagUICell>> allInspirationTagUICellList;
  std::vector<Ref<InspirationTagUICell>> thisRolledTagUICellList;  // the cells of the board
  InspirationScene _scene = InspirationScene::SLEEP_;
  int maxInspirationCount = 1, thisCount = 0;
  RollState rollState = RollState::WAIT_;
};

}  // namespace seaside
