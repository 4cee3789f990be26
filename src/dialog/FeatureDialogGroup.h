#pragma once
#include "dialog/FeatureDialog.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class BegItem;

// The scripted talks: the chains of the story, the jobs and the clubs, and the talks of a sale. How far the
// player has come is told by marks and tasks alone.
class FeatureDialogGroup {
 public:
  using FeatureDialogFunc = std::function<std::shared_ptr<FeatureDialog>()>;  // gives the first page
  using NormalDelegateFunc = FeatureSelection::FeatureSelectionCallback;      // the townsperson, the player

  static void Init();                                                  // builds the chains, for each game
  static FeatureDialogFunc GetFeatureDialogFunc(std::string_view id);  // empty for an unknown id

  // The answer that starts a card fight with the speaker. A lost one can be turned by an advert.
  static std::shared_ptr<FeatureSelection> CreateBarginFightSelection(int initialDefenseVal, int need_energy,
                                                                      NormalDelegateFunc onWin,
                                                                      NormalDelegateFunc onFailed,
                                                                      std::string choice_name_txt);
  // The speaker's offer for so many of a stack in the player's bag, and the haggling after it. Attitude 1
  // likes the item, 0 doesn't mind, any other does.
  static std::shared_ptr<FeatureDialog> CreatePromotionDialog(std::shared_ptr<BegItem> bitem, int count,
                                                              int attitude);
};

}  // namespace seaside
