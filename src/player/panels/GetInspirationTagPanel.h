/*
 * Declares two panels that show tags in InspirationShowCells: one to choose a single tag, whose
 * caller sets _isGet and the tags before showing it, and one that only lists them.
 */
#pragma once
#include "ui/MainSubPanel.h"
#include "ui/PhoneAppPanel.h"

#include <string>
#include <vector>

namespace seaside {

class GText;
class Image;
class InspirationShowCell;
class Label;

// Lets the player choose a tag to gain, or one to give up.
class GetInspirationTagPanel : public PhoneAppPanel {
 public:
  bool _isGet = true;

  // Comes before ShowPanel, which takes the name and description from the first cell's tag.
  void SetInspirationTag(const std::vector<std::string>& tags);
  int ThisSelectToggleIndex() const { return thisSelectToggleIndex; }
  void SetThisSelectToggleIndex(int index);

  void Init() override;
  void ShowPanel() override;
  bool TakesKeys() const override { return true; }
  bool IsCostly() const override { return true; }
  void ShowChoice(bool isShown) override;
  void Describe(Fields& fields) override;

 private:
  void Confirm();

  std::vector<Ref<InspirationShowCell>> allInspirationShowCellList;
  Ref<GText> txt_question, txt_name, txt_desc;
  // It is -1 until the first ShowPanel; ShowChoice and Confirm need a real index, since at()
  // throws on -1.
  int thisSelectToggleIndex = -1;
  Ref<GButton> btn_confirm;
};

// The character sheet's page with the player's tags.
class InspirationPanel : public MainSubPanel {
 public:
  void ShowPanel() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_process;
  Ref<Object> container_tag;
  Ref<Label> txt_number, txt_level;
  Ref<GText> txt_about;
  std::vector<Ref<InspirationShowCell>> allCells;
};

}  // namespace seaside
