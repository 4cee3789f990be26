#pragma once
#include "ui/PhoneAppPanel.h"
#include "ui/widgets/GButton.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace seaside {

class InspirationReels;

// A fortune for the next day, and the number of dream points that it costs.
class ChoiceDayBuffCell : public GButton {
 public:
  const std::string& SetBuffID() const { return _buffId; }
  int NeedCount() const { return need_count; }
  Color NameColor() const;
  void UpdateUI(std::string buffId, int needCount, int thisCount);
  bool IsChosen() const override;
  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_icon;
  Ref<GText> txt_buffname;
  Ref<Label> txt_inspiration_count;
  std::vector<Color> col_arr;  // the colour of the name, from the worst level to the best
  std::string _buffId;
  int need_count = 0;
};

// The night's dream: a roll, whose points pay for the next day's fortune. The player wakes up by choosing
// one; the bad fortune costs nothing.
class SleepPanel : public PhoneAppPanel {
 public:
  using OnFinishedSleepFunc = std::function<void()>;
  OnFinishedSleepFunc _onFinishedSleep;

  void ReRollBuff();
  Ref<ChoiceDayBuffCell> TChoiceDayBuffCell() const { return thisSelectBuffCell; }
  void SetTChoiceDayBuffCell(Ref<ChoiceDayBuffCell> cell);

  void Init() override;
  void ShowPanel() override;
  bool TakesKeys() const override { return true; }
  Ref<Object> FirstSelected() const override;
  bool IsCostly() const override;
  void ShowChoice(bool isShown) override { obj_arrow->SetActive(isShown); }
  // The arrow comes back only after the keys have begun on the chosen fortune.
  bool ShowsChoice() const { return obj_arrow->IsActive() || !IsCostly(); }
  void Describe(Fields& fields) override;

 private:
  int Share(float ofMax) const;
  void finishTotalRoll();
  void LightChoices();  // lights the fortunes that the player can pay for
  void ChooseWhatCanBeHad();
  void OfferAdvert(const std::string& question, const char* yes, std::function<void()> reward);
  void DreamDeeper();
  void AskToReRoll();
  bool CheckPoints() const;  // tells the player if they don't suffice for the chosen fortune
  void Confirm();

  Ref<InspirationReels> _reels;
  Ref<Object> panel_roll, panel_finished_roll, obj_arrow;
  Ref<GButton> btn_rerollBuff, btn_confirmBuff;
  std::vector<Ref<ChoiceDayBuffCell>> allChoiceDayBuffCellList;
  Ref<GText> txt_info_name, txt_info_desc;

  std::map<int, std::vector<std::string>> _buffIdsByLevel;
  int maxInspirationCount = 0;
  Ref<ChoiceDayBuffCell> thisSelectBuffCell;
};

}  // namespace seaside
