#pragma once
#include "dialog/FeatureDialog.h"

#include <climits>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class BegItem;

// The scripted talks: the chains of the story, the jobs, the clubs and the sales. Only marks and tasks record
// how far the player has come.
class FeatureDialogGroup {
 public:
  using FeatureDialogFunc = std::function<std::shared_ptr<FeatureDialog>()>;  // returns the first page
  using NormalDelegateFunc = FeatureSelection::FeatureSelectionCallback;  // the townsperson and the player

  static void Init();  // creates the chains; called for each game
  static FeatureDialogFunc GetFeatureDialogFunc(std::string_view id);  // empty if the id is unknown

  // The answer that starts a card fight with the speaker. After a defeat, the player can turn it into a
  // victory by watching an advert.
  static std::shared_ptr<FeatureSelection> CreateBarginFightSelection(int initialDefenseVal, int need_energy,
                                                                      NormalDelegateFunc onWin,
                                                                      NormalDelegateFunc onFailed,
                                                                      std::string choice_name_txt);
  // The speaker's offer for a part of a stack in the player's bag, and the bargaining about it. Attitude 1
  // means that the speaker likes the item, 0 that they don't mind it, anything else that they dislike it. The
  // speaker pays at most `most`.
  static std::shared_ptr<FeatureDialog> CreatePromotionDialog(std::shared_ptr<BegItem> bitem, int count,
                                                              int attitude, int most = INT_MAX);
  // About what that offer will be.
  static int GuessPromotionOffer(const BegItem& item, int count, int attitude, int most);
};

}  // namespace seaside
