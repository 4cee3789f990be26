#pragma once
#include "core/CommonOption.h"
#include "core/Game.h"
#include "dialog/FeatureDialog.h"
#include "engine/base/Text.h"

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>

namespace seaside {
class BegItem;
class PlayerState;
}  // namespace seaside

// Short functions for writing menus and chains:
//   Say(clerk, Stored("litang_get_subsidy_0", {600}), {Option("确定", Pay), Option("不了")});
namespace seaside::talk {

using Person = Ref<PlayerState>;
using Page = std::shared_ptr<FeatureDialog>;
using Answer = std::shared_ptr<FeatureSelection>;
using Answers = FeatureDialog::Selections;
using Action = std::function<void()>;
using Options = std::vector<CommonOption>;

// ---- Pages
Page Text(std::string_view content, const Options& options = {});
Page Pages(std::string_view content);  // a chain; "&" separates its pages
// Returns a page of that family with its reply, and with the values filled in. Throws if there is none.
Page Stored(std::string_view pageFamily, std::initializer_list<FormatValue> values = {});
// Returns a page of that family without its reply and with these options, or "……" if there is none.
Page Prompt(std::string_view pageFamily, const Options& options = {});
// Returns the next talk line of the speaker in that situation, or none.
Page Line(std::string_view scene, Person speaker, bool use_special = true);
Page Chain(std::string_view id);              // returns the first page of a scripted chain
Page Linked(const std::vector<Page>& pages);  // connects the pages in this order
Page Last(Page chain);
Page Then(Page page, Action afterwards);       // `afterwards` runs when the page has closed
void AfterAll(Page chain, Action afterwards);  // when its last page has closed; at once if there is no chain

// ---- Showing pages to the player
Answer Option(std::string text, Action action = nullptr);
Answer Option(const CommonOption& option);
Answer Wanted(Answer answer);  // the question opens on it
Answer Costly(Answer answer);  // the question doesn't open on it
void Say(Person speaker, Page page, const Answers& answers = {});
void Say(std::string_view name, Page page, const Answers& answers = {});
void Say(std::string_view name, std::string_view text, const Options& options = {});
void Think(Page page, const Answers& answers = {});  // the player speaks
bool IsDialogOpen();
void ConfirmGift(Person receiver, const BegItem& gift, int number, Action give);

// ---- Results of talks
void AddTask(const std::string& taskId);
bool HasTask(std::string_view taskId);
int Money();
void NotifyOfBonus(std::string_view message);  // shows the message with a red envelope

}  // namespace seaside::talk
