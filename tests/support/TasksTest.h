/*
 * Saves the state of the story, the mails and the town before each test and loads it back
 * afterwards, so that tests can share one game. Tasks are cancelled instead of restored, and the
 * bag is emptied in SetUp. Between the two, a test begins tasks, lets frames pass with Play or
 * Settle, and reads the results as plain text through Ids and Lines.
 */
#pragma once
#include "core/GText.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "dialog/FateManager.h"
#include "social/mail/MailManager.h"
#include "support/TownTest.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/events/IngameTownActivityManager.h"

namespace seaside {

// Each test begins without tasks or items, and with the story, the mails and the town's events of a new game.
class TasksTest : public TownTest {
 protected:
  void SetUp() override {
    for (ArchiveInterface* owner :
         std::initializer_list<ArchiveInterface*>{&Story(), MailManager::instance.Get(), &Town()})
      _fresh.emplace_back(owner, owner->ArchiveSave());
    Bag().RemoveAllItems();
  }
  void TearDown() override {
    // Cancelling can change the manager's list, so the loop uses a copy. Settle lets the effects
    // of cancelling run out before the saved state is loaded over them.
    for (const auto& task : std::vector(Tasks().AllTasks())) Tasks().CancelTask(task);
    Settle();
    for (const auto& [owner, section] : _fresh) owner->ArchiveLoad(section);
  }

  static PlayerTaskManager& Tasks() { return *PlayerTaskManager::OfPlayer(); }
  static IngameTownActivityManager& Town() { return InGameManager::instance->IngameTownActivityMgr(); }

  static void Play(float seconds) {
    // Rounds up to whole frames of 0.05 seconds: 0.12 runs three, and Settle's 0.2 runs four.
    for (float t = 0; t < seconds; t += 0.05f) RunFrame(0.05f);
  }
  static void Settle() { Play(0.2f); }  // runs the passes of the task list, and delivers waiting messages
  static std::shared_ptr<PawnTask> Begin(const std::string& id) {
    Tasks().AddTask(id);
    return Tasks().GetTaskByID(id);
  }
  static std::string Ids() {
    std::string ids;
    // Each id is followed by a space, the last one too: tasks a and b give "a b ".
    for (const auto& task : Tasks().AllTasks()) ids += task->TaskID() + " ";
    return ids;
  }
  static std::string Lines(const std::string& id) {
    std::string lines;
    for (const auto& [key, value] : Tasks().GetTaskByID(id)->GetPawnTaskInfo()->_twoLineTxtList)
      lines += key + " " + value + ";";
    return lines;
  }
  static void SaveAndLoad(ArchiveInterface& owner) {
    // Goes through written text and back, so a value that is lost in writing or parsing is lost
    // here too.
    owner.ArchiveLoad(Json::Parse(owner.ArchiveSave().Write()));
  }
  static int MailsWith(std::string_view words) {
    int count = 0;
    for (int i = 0; i < MailManager::instance->GetMailCount(); ++i)
      count += GText::GetLocalizeText(MailManager::instance->GetMail(i)->_content).find(words) !=
               std::string::npos;
    return count;
  }

 private:
  std::vector<std::pair<ArchiveInterface*, Json>> _fresh;
};

}  // namespace seaside
