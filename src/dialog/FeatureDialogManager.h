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

// The way of every page into the dialogue box, and the store of the pages that have an id.
class FeatureDialogManager {
 public:
  using OnDowndialogFunc = FeatureDialog::OnDowndialogFunc;
  using Page = std::shared_ptr<FeatureDialog>;
  using Selections = FeatureDialog::Selections;

  // ---- The store: all static pages, and "accost_" + the id of each talk line. It hands out copies, or none.
  void ReParseFeatureDialogConfig();
  Page GetFeatureDialog(std::string_view id) const;
  // One of the family: the id itself, or it and two more characters ("_0"). The button is the reply in the
  // row of the id itself.
  Page GetRandomFeatureDialog(std::string_view id, bool autoAddSelection = true) const;

  // ---- Showing a page and those that follow it; nothing happens unless the listener is the player. While a
  // page waits, another with the same id between the same two is dropped: chain pages that have none.
  // Somebody speaks, with a face:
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
  // Only a name stands above it, "自己" for the player's thoughts, or none:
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

  // ---- What TRIGGER_ buttons run. A cell without a speaker answers for all.
  std::shared_ptr<FeatureInvokeCell> GetFeatureInvokeCell(std::string_view invoke_id,
                                                          Ref<PlayerState> from_player,
                                                          Ref<PlayerState> to_player) const;
  void AddFeatureInvokeCell(std::string invoke_id, Ref<PlayerState> from_player, Ref<PlayerState> to_player,
                            FeatureInvokeCell::FeatureInvokeCallback callback);
  void RemoveFeatureInvokeCell(std::string_view invoke_id, Ref<PlayerState> from_player,
                               Ref<PlayerState> to_player);
  void InvokeFeatureDialogTrigger(std::string_view invoke_id, Ref<PlayerState> from_player,
                                  Ref<PlayerState> to_player);

  // ---- Clothes for a lover. The item has left the player's bag; what is refused comes back.
  static bool IsGiftableLoverClothing(const ClothingTag* clothingTag);
  void HandleLoverClothGift(Ref<PlayerState> loverState, std::shared_ptr<BegItem> selectBegItem);
  void BeginLoverTryonCloth(Ref<PlayerState> loverState, std::shared_ptr<BegItem> selectBegItem,
                            std::shared_ptr<BegItem> otherCloth);

  // Hands in what the player has finished for that person. True: that talk takes the place of the usual one.
  bool CheckAndInvokeFinishTask(std::string_view playerNameId);

 private:
  void OnAnswer(const FeatureSelection& answer, Ref<PlayerState> speaker, Ref<PlayerState> listener);
  // `speaker` is none for a name alone.
  void Queue(Page page, Selections answers, std::string name, Ref<PlayerState> speaker,
             Ref<PlayerState> listener, OnDowndialogFunc onShow, OnDowndialogFunc onHide);

  std::multimap<std::string, std::string, std::less<>> _allFeatureDialogList;  // id and text
  std::vector<std::shared_ptr<FeatureInvokeCell>> _featureInvokeCellList;
};

}  // namespace seaside
