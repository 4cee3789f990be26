#pragma once
#include "core/CommonOption.h"
#include "engine/time/Sequence.h"
#include "ui/UIPanel.h"

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class AlphaGroup;
class AudioSource;
class GButton;
class Image;
class Label;
class ScreenSelectionCell;
class ScrollView;

// The dialogue box at the bottom of the screen. It shows one line at a time while the game is paused and the
// player can't move. Other lines wait in a queue.
class DownDialogPanel : public UIPanel {
 public:
  using DownLogFunc = std::function<void(bool isOptionHide)>;

  // A markup tag and the part of the text that it applies to.
  struct DialogWorldTag {
    std::string tag_begin, tag_end;
  };
  // A visible character and the tags around it, outermost first.
  struct DialogOneWord {
    std::string txt;
    std::vector<std::shared_ptr<DialogWorldTag>> tagList;
  };
  static std::vector<DialogOneWord> convertToWordList(std::string_view text);
  // Whether the answer only ends the question, like "返回".
  static bool IsWayOut(const CommonOption& option);

  bool _isShow = false;  // a line is shown

  // Adds a line to the queue, unless a line with the same id is waiting. It is shown when the player is free;
  // a forced one, as soon as the box is free.
  void AddNewDownDialog(std::string_view name, std::string_view desc,
                        const std::vector<CommonOption>& options, std::string_view id, bool forceshow,
                        std::string_view player_name_id, DownLogFunc onShow, DownLogFunc onHide);
  // The player wants to continue: shows the rest of the text, or closes a line without answers.
  void OnBtnNext();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool TakesKeys() const override { return true; }
  bool IsCostly() const override;
  Ref<Object> FirstSelected() const override;  // the answer that a question opens on

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  struct DownDialogStruct {
    std::string name, desc, id, player_name_id;
    std::vector<CommonOption> options;
    bool forceshow;
    DownLogFunc onShow, onHide;
  };

  void secondUpdate();  // shows the next line if possible
  bool CanShowNext() const;
  void Show(DownDialogStruct line);
  void ShowSpeaker();
  void ShowWords(size_t count);
  void ShowOptions();
  void ShowAnswerCells(size_t count);
  void Choose(size_t option);
  void CheckKeys();
  void Hide(bool isOptionHide);
  void StartAudioSource();
  void StopAudioSource();

  Ref<GButton> btn_next, btn_next_arrow;
  // The labels for lines without and with a portrait, and the one in use.
  Ref<Label> txt_desc_no_head, txt_desc_head, this_txt_desc;
  Ref<Object> _name_container;
  Ref<Label> txt_name;
  Ref<Image> img_head;

  Ref<AlphaGroup> _selectionGroup;
  // The height for one answer, and for each further one.
  float _selectionGroupBaseHeight = 0, _selectionGroupPreCellHeight = 0;
  Ref<ScrollView> _answers;
  std::vector<Ref<ScreenSelectionCell>> _optionList;  // these cells are reused

  std::deque<DownDialogStruct> _allDownDialogList;
  DownDialogStruct _thisDownlogSturct;

  std::vector<DialogOneWord> _thisDialogContentWordList;
  float _wordAccTime = 0, _timePreWord = 0.02f;  // in seconds
  size_t _dialogWordIndex = 0;                   // how many characters are shown
  bool _isWhole = false;
  bool _immediatelyShowAllWords = false;
  bool _readsByItself = false;  // for play scripts: continues at once, and takes the first answer

  Ref<AudioSource> _audio;
  float _audioVolumn = 1;
  Sequence _audio_sequence;
};

}  // namespace seaside
