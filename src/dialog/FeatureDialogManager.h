#pragma once
#include "dialog/FeatureDialog.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class BegItem;
class PlayerState;
struct ClothingTag;

// Shows pages in the dialogue box, and stores the pages that have an id.
class FeatureDialogManager {
 public:
  using OnDowndialogFunc = FeatureDialog::OnDowndialogFunc;
  using Page = std::shared_ptr<FeatureDialog>;
  using Selections = FeatureDialog::Selections;

  // ---- The store: all static pages, and "accost_" + id for each talk line. It returns copies, or none.
  void ReParseFeatureDialogConfig();
  Page GetFeatureDialog(std::string_view id) const;
  // Returns a random page of a family: the id itself, or the id and two more characters ("_0"). The button's
  // text is the reply in the row of the id itself.
  Page GetRandomFeatureDialog(std::string_view pageFamily, bool autoAddSelection = true) const;

  // ---- Showing a page and those that follow it. Nothing happens unless the listener is the player. While a
  // page waits, a second one with the same id between the same two characters is dropped. Pages of a chain
  // have no id.
  // Pages with a speaker, whose face is shown:
  void InvokeDownDialog(Page dialog, const Selections& add_selections, Ref<PlayerState> speaker,
                        Ref<PlayerState> listener, OnDowndialogFunc onShow = nullptr,
                        OnDowndialogFunc onHide = nullptr);
  void InvokeDownDialog(Page dialog, Ref<PlayerState> speaker, Ref<PlayerState> listener);
  void InvokeDownDialog(std::string_view dialogId, Ref<PlayerState> speaker, Ref<PlayerState> listener,
                        OnDowndialogFunc onShow = nullptr, OnDowndialogFunc onHide = nullptr);
  void InvokeDownDialogByRawContent(std::string_view content, Ref<PlayerState> speaker,
                                    Ref<PlayerState> listener, OnDowndialogFunc onShow,
                                    OnDowndialogFunc onHide);
  void InvokeDownDialogByRawContent(std::string_view content, Ref<PlayerState> speaker,
                                    Ref<PlayerState> listener, const Selections& answers = {},
                                    OnDowndialogFunc onShow = nullptr, OnDowndialogFunc onHide = nullptr);
  void InvokeDownDialogByRawContentWithTriggers(std::string_view content,
                                                const std::vector<std::string>& invoke_triggers,
                                                Ref<PlayerState> speaker, Ref<PlayerState> listener,
                                                const Selections& answers = {},
                                                OnDowndialogFunc onShow = nullptr,
                                                OnDowndialogFunc onHide = nullptr);
  // Pages with only a name above them: "自己" for the player's thoughts, or none:
  void InvokeDownDialog(Page dialog, std::string_view speaker, Ref<PlayerState> listener,
                        OnDowndialogFunc onShow = nullptr, OnDowndialogFunc onHide = nullptr);
  void InvokeDownDialog(std::string_view dialogId, std::string_view speaker, Ref<PlayerState> listener,
                        OnDowndialogFunc onShow = nullptr, OnDowndialogFunc onHide = nullptr);
  void InvokeDownDialogByRawContent(std::string_view content, std::string_view speaker,
                                    Ref<PlayerState> listener, OnDowndialogFunc onShow,
                                    OnDowndialogFunc onHide);
  void InvokeDownDialogByRawContent(std::string_view content, std::string_view speaker,
                                    Ref<PlayerState> listener, const Selections& answers = {},
                                    OnDowndialogFunc onShow = nullptr, OnDowndialogFunc onHide = nullptr);

  // ---- The functions that TRIGGER_ buttons run. An entry without a speaker is used for all speakers.
  std::shared_ptr<FeatureInvokeCell> GetFeatureInvokeCell(std::string_view invoke_id,
                                                          Ref<PlayerState> from_player,
                                                          Ref<PlayerState> to_player) const;
  void AddFeatureInvokeCell(std::string invoke_id, Ref<PlayerState> from_player, Ref<PlayerState> to_player,
                            FeatureInvokeCell::FeatureInvokeCallback callback);
  void RemoveFeatureInvokeCell(std::string_view invoke_id, Ref<PlayerState> from_player,
                               Ref<PlayerState> to_player);
  void InvokeFeatureDialogTrigger(std::string_view invoke_id, Ref<PlayerState> from_player,
                                  Ref<PlayerState> to_player);

  // ---- Clothes as a gift for a partner. The item has left the player's bag; it returns if the partner
  // refuses.
  static bool IsGiftableLoverClothing(const ClothingTag* clothingTag);
  static bool WouldWear(const PlayerState& lover, std::string_view itemId);
  void HandleLoverClothGift(Ref<PlayerState> loverState, std::shared_ptr<BegItem> selectBegItem);
  void BeginLoverTryonCloth(Ref<PlayerState> loverState, std::shared_ptr<BegItem> selectBegItem,
                            std::shared_ptr<BegItem> otherCloth);

  // Hands in a task that the player has finished for this person. Returns true if that starts a talk, which
  // then replaces the usual one.
  bool CheckAndInvokeFinishTask(std::string_view playerNameId);

 private:
  void OnAnswer(const FeatureSelection& answer, Ref<PlayerState> speaker, Ref<PlayerState> listener);
  // `speaker` is none if the page only has a name.
  void Queue(Page page, Selections answers, std::string name, Ref<PlayerState> speaker,
             Ref<PlayerState> listener, OnDowndialogFunc onShow, OnDowndialogFunc onHide);

  std::multimap<std::string, std::string, std::less<>> _allFeatureDialogList;  // pages by id
  std::vector<std::shared_ptr<FeatureInvokeCell>> _featureInvokeCellList;
};

}  // namespace seaside
