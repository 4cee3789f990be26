#pragma once
#include "core/Game.h"
#include "dialog/FeatureDialog.h"
#include "engine/base/Text.h"

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>

namespace seaside {
class PlayerState;
}

// Short functions for writing menus and chains:
//   Say(clerk, Stored("litang_get_subsidy_0", {600}), {Option("确定", Pay), Option("不了")});
namespace seaside::talk {

using Person = Ref<PlayerState>;
using Page = std::shared_ptr<FeatureDialog>;
using Answer = std::shared_ptr<FeatureSelection>;
using Answers = FeatureDialog::Selections;
using Action = std::function<void()>;

// ---- Pages
Page Text(std::string_view content);
Page Pages(std::string_view content);  // a chain; "&" separates its pages
// Returns a page of that family with its reply, and with the values filled in. Throws if there is none.
Page Stored(std::string_view family, std::initializer_list<FormatValue> values = {});
// Returns the next talk line of the speaker in that situation, or none.
Page Line(std::string_view scene, Person speaker, bool use_special = true);
Page Chain(std::string_view id);              // returns the first page of a scripted chain
Page Linked(const std::vector<Page>& pages);  // connects the pages in this order
Page Last(Page chain);
Page Then(Page page, Action afterwards);  // `afterwards` runs when the page has closed

// ---- Showing pages to the player
Answer Option(std::string text, Action action = nullptr);
void Say(Person speaker, Page page, const Answers& answers = {});
void Say(std::string_view name, Page page, const Answers& answers = {});
void ConfirmGift(Person receiver, const std::string& itemId, int number, Action give);

// ---- Results of talks
void Give(const std::string& itemId, int number = 1);
void AddTask(const std::string& taskId);
bool HasTask(std::string_view taskId);
bool HasMark(std::string_view mark);
void AddMark(const std::string& mark);
int Money();
void NotifyOfBonus(std::string_view message);  // shows the message with a red envelope

}  // namespace seaside::talk
