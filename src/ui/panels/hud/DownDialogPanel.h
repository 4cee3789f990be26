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

// The box at the bottom in which people speak and the game asks. One line at a time, while the game is paused
// and the player stands still; the others wait.
class DownDialogPanel : public UIPanel {
 public:
  using DownLogFunc = std::function<void(bool isOptionHide)>;

  // A tag around some of a text, as it was written.
  struct DialogWorldTag {
    std::string tag_begin, tag_end;
  };
  // A character that one sees, and the tags around it, the outermost first.
  struct DialogOneWord {
    std::string txt;
    std::vector<std::shared_ptr<DialogWorldTag>> tagList;
  };
  static std::vector<DialogOneWord> convertToWordList(std::string_view text);
  // Whether an answer only leaves the question, like "返回".
  static bool IsWayOut(const CommonOption& option);

  bool _isShow = false;  // a line stands in it

  // Queues a line, unless one with the same id is waiting. It comes once the player is free, or as soon as
  // the box is when it is forced.
  void AddNewDownDialog(std::string_view name, std::string_view desc,
                        const std::vector<CommonOption>& options, std::string_view id, bool forceshow,
                        std::string_view player_name_id, DownLogFunc onShow, DownLogFunc onHide);
  // The player wants to read on: shows the whole text, then closes a line that has no answers.
  void OnBtnNext();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool TakesKeys() const override { return true; }

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  struct DownDialogStruct {
    std::string name, desc, id, player_name_id;
    std::vector<CommonOption> options;
    bool forceshow;
    DownLogFunc onShow, onHide;
  };

  void secondUpdate();  // the next line, if it can come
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
  Ref<Label> txt_desc_no_head, txt_desc_head, this_txt_desc;  // without and beside a portrait; the one in use
  Ref<Object> _name_container;
  Ref<Label> txt_name;
  Ref<Image> img_head;

  Ref<AlphaGroup> _selectionGroup;
  float _selectionGroupBaseHeight = 0, _selectionGroupPreCellHeight = 0;  // for one answer, and for each more
  Ref<ScrollView> _answers;
  std::vector<Ref<ScreenSelectionCell>> _optionList;  // as many as were ever needed

  std::deque<DownDialogStruct> _allDownDialogList;
  DownDialogStruct _thisDownlogSturct;

  std::vector<DialogOneWord> _thisDialogContentWordList;
  float _wordAccTime = 0, _timePreWord = 0.02f;  // seconds
  size_t _dialogWordIndex = 0;                   // so many are seen
  bool _isWhole = false;
  bool _immediatelyShowAllWords = false;
  bool _readsByItself = false;  // for play scripts: goes on at once, and takes the first answer

  Ref<AudioSource> _audio;
  float _audioVolumn = 1;
  Sequence _audio_sequence;
};

}  // namespace seaside
