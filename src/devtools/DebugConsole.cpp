// What a developer sees of a running game: the console, and a line with the version and the frame rate.
#include "core/GText.h"
#include "core/TotalGameManager.h"
#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/driver/Command.h"
#include "engine/driver/Inspector.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "ui/UIPanel.h"
#include "ui/widgets/GButton.h"
#include "world/objects/SceneItem.h"

#include <algorithm>
#include <deque>

namespace seaside {

namespace {

// Runs the typed command. Above the line it shows the log, or the commands that begin like the line. PageUp
// and PageDown turn the pages of the log.
class DebugConsole : public Component {
 public:
  void OnWake() override {
    Log::OnEntry().Add(this, [this](const LogEntry& entry) { Print(entry.message); });
    _input->onChange.Add(this, [this](const std::string&) { Show(); });
  }

  void OnEnable() override {
    _input->SetPlaceholder(GText::GetLocalizeText("开发者控制台：help 列出命令，PageUp 往回翻，Escape 关闭"));
    _linesBelow = 0;
    Show();
  }

  void OnLateFrame() override {  // after the field has heard what was typed
    const Input& input = Input::instance();
    if (input.IsDown(Key::PageUp)) TurnPage(kLines);
    if (input.IsDown(Key::PageDown)) TurnPage(-kLines);
    const bool isEntered = _input->IsReturnDown();
    _input->Focus();  // the field has the keys as long as the console is open
    if (!isEntered) return;
    const std::string line = _input->Text();
    _input->SetText("");
    Print("> " + line);
    try {
      Print(Command::Run(line, /*isTyped=*/true));
    } catch (const std::exception& error) {
      Print(error.what());
    }
  }

  void Describe(Fields& fields) override { FIELDS(_input, _output); }

 private:
  static constexpr int kLines = 14, kMostLines = 500;
  static constexpr size_t kLongestLine = 120;

  void TurnPage(int lines) {
    _linesBelow = std::clamp(_linesBelow + lines, 0, std::max(static_cast<int>(_lines.size()) - kLines, 0));
    Show();
  }

  void Print(std::string_view text) {
    _linesBelow = 0;
    for (const std::string_view line : Split(text, '\n'))
      if (!line.empty()) _lines.push_back(FirstCharacters(line, kLongestLine));
    while (_lines.size() > kMostLines) _lines.pop_front();
    if (Host().IsActive()) Show();
  }

  void Show() {
    const std::string typed = _input->Text().substr(0, _input->Text().find(' '));
    std::deque<std::string> offers;
    for (const Command* command : Command::All())
      if (!typed.empty() && command->IsInConsole() && command->Name().starts_with(typed) &&
          offers.size() < kLines)
        offers.push_back(FirstCharacters(command->Usage() + "    " + command->Description(), kLongestLine));
    if (offers.empty()) {
      const auto end = _lines.end() - _linesBelow;
      offers.assign(end - std::min<std::ptrdiff_t>(kLines, end - _lines.begin()), end);
    }
    std::string text;
    for (const std::string& line : offers) text += (text.empty() ? "" : "\n") + line;
    _output->SetText(text);
  }

  Ref<InputField> _input;
  Ref<Label> _output;
  std::deque<std::string> _lines;
  int _linesBelow = 0;  // the log's lines after the page that is shown
};

// Shown if the list of start panels contains it. A tap on the frame rate opens the console.
class SystemInfoPanel : public UIPanel {
 public:
  void Init() override {
    UIPanel::Init();
    txt_fps->Host().Get<GButton>()->onClick.Add(this,
                                                [] { TotalGameManager::instance->SwitchIngameDebugObj(); });
  }

  void ShowPanel() override {
    UIPanel::ShowPanel();
    txt_version->SetText(TotalGameManager::instance->VersionId() + " - " +
                         TotalGameManager::instance->UserId);
  }

  void OnFrame() override {
    deltaTime += (Time::instance().Frame() - deltaTime) * 0.1f;
    txt_fps->SetText(GText::GFormat("FPS: {0}", {deltaTime > 0 ? Truncate(std::ceil(1 / deltaTime)) : 0}));
  }

  void Describe(Fields& fields) override {
    UIPanel::Describe(fields);
    FIELDS(txt_fps, txt_version);
  }

 private:
  Ref<Label> txt_fps, txt_version;
  float deltaTime = 0;  // smoothed
};

REGISTER_COMPONENT(DebugConsole);
REGISTER_COMPONENT(SystemInfoPanel);

using Text = const std::string&;

// These four work with the authors' tools, and with every class that has a Describe.
const ConsoleCommand consoleCommands[] = {
    {"make",
     "Makes an object of a template",
     {"template"},
     [](Text id) {
       const Ref<Object> made = Templates::instance().Create(id);
       if (const Ref<SceneItem> item = made ? made->Get<SceneItem>() : nullptr) item->Init();
     }},
    {"show", "Shows an object or a field", {"path"}, [](Text path) { return Inspector::Show(path); }},
    {"set",
     "Sets a field",
     {"path", "value"},
     [](Text path, Text value) { Inspector::Set(path, Inspector::ValueOf(value)); }},
    {"call",
     "Calls an operation; \"none\" is no argument",
     {"path", "argument"},
     [](Text path, Text value) { Inspector::Call(path, Inspector::ValueOf(value)); }},
};

}  // namespace

}  // namespace seaside
