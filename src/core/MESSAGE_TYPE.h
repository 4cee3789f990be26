/*
 * Names the texts that tell one kind of message from another. A sender puts one into an
 * AH_Message, a listener passes one to MessageDispatcher::AddListener, and the dispatcher calls
 * the listeners whose text equals that of the message. Nothing here fixes the arguments, so sender
 * and listener must agree on their order and types. Each text has to stay unique, or listeners for
 * one type would also hear the other.
 */
#pragma once

namespace seaside {

// The types of messages that MessageDispatcher sends.
struct MESSAGE_TYPE {
  // Static constexpr members are inline, so they need no definition in a source file. Messages and
  // listeners hold the type as std::string, so the characters are compared and not the addresses.
  static constexpr const char* TOUCH_PANEL = "touch_panel";
  static constexpr const char* PANEL_SHOW = "panel_show";
  static constexpr const char* PANEL_HIDE = "panel_hide";
  static constexpr const char* NEW_DAY = "new_day";
  static constexpr const char* STATE_MSG = "state_msg";
  static constexpr const char* DIALOG_ACT_CREATE = "dialog_act_create";
  // Only the text is matched; the spelling of the constant has no effect on delivery.
  static constexpr const char* DILOG_TRIGGER = "dialog_trigger";
  static constexpr const char* SCENE_CHANGED = "scene_changed";
  // A listener for scene_changed doesn't hear this type, since the whole text has to be equal.
  static constexpr const char* PLAYER_SCENE_CHANGED = "player_scene_changed";
  static constexpr const char* PLAYER_TASK_UPDATE = "player_task_update";
  static constexpr const char* PLAYER_SKILL_LEVEL_UP = "player_skill_level_up";
  static constexpr const char* PLAYER_SKILL_ADD_EXP = "player_skill_add_exp";
  static constexpr const char* PLAYER_HANDED_ITEM_CHANGED = "player_handed_item_changed";
  static constexpr const char* PLAYER_VEHICLE_CHANGED = "player_vehicle_changed";
  static constexpr const char* ON_PROMOTION_SUCCESS = "on_promotion_success";
  static constexpr const char* ON_FEATURE_DIALOG_SHOW = "on_feature_dialog_show";
  static constexpr const char* ON_FEATURE_DIALOG_HIDE = "on_feature_dialog_hide";
  static constexpr const char* ON_REDDOT_UPDATE = "on_reddot_update";
  static constexpr const char* NEW_TASK = "new_task";
  static constexpr const char* TASK_SUCCESS = "task_success";
  static constexpr const char* TASK_FAILED = "task_failed";
  static constexpr const char* WEATHER_CHANGED = "weather_changed";
  static constexpr const char* FATE_CHANGED = "fate_changed";
  static constexpr const char* ON_BOOK_READ_FINISHED = "on_book_read_finished";
  static constexpr const char* ADD_FRIEND_VAL = "add_friend_val";
  static constexpr const char* NEW_ITEM = "new_item";
  static constexpr const char* DELETE_ITEM = "delete_item";
  // Separate from delete_item: a listener that needs both must be added once for each.
  static constexpr const char* REMOVE_ITEM = "remove_item";
  static constexpr const char* EQUIP_UPDATE = "equip_update";
  static constexpr const char* ON_ADD_MAIL = "on_add_mail";
  static constexpr const char* ON_REMOVE_MAIL = "on_remove_mail";
  static constexpr const char* ON_PLAYER_SLEEP_FINISHED = "on_player_sleep_finished";
  static constexpr const char* ON_ACHIEVEMENT_UPDATE = "on_achievement_update";
  static constexpr const char* ON_TOWN_ACTIVITY_UPDATE = "on_town_activity_update";
  static constexpr const char* ON_INVOKE_DIALOG_TRIGGER = "on_invoke_dialog_trigger";
  static constexpr const char* ON_TOWN_TASK_UPDATE = "on_town_task_update";
  static constexpr const char* BUILD_FINISHED = "build_finished";
  static constexpr const char* ON_ADD_POPULARTY = "on_add_popularty";
  static constexpr const char* ON_SHOW_BEGIN = "on_show_begin";
  static constexpr const char* ON_SHOW_END = "on_show_end";
  static constexpr const char* ON_CARD_FIGHT_BEGIN = "on_card_fight_begin";
  static constexpr const char* ON_GUITAR_SHOW_STARTED = "on_guitar_show_started";
  static constexpr const char* ON_GUITAR_SHOW_FINISHED = "on_guitar_show_finished";
  static constexpr const char* ON_SHOWSYSTEM_MSG = "on_showsystem_msg";
  static constexpr const char* ON_FINISH_NORMAL_TASK = "on_finish_normal_task";
  static constexpr const char* ON_KILL_WILD_ANIMAL = "on_kill_wild_animal";
  // Here and in the next two constants the text says "reward" where the name says CLEAR. A log
  // shows the text, so look for on_reward_tree to find ON_CLEAR_TREE.
  static constexpr const char* ON_CLEAR_CORP = "on_reward_crop";
  static constexpr const char* ON_CLEAR_WEED = "on_reward_weed";
  static constexpr const char* ON_CLEAR_TREE = "on_reward_tree";
  static constexpr const char* ON_CLEAR_STONE = "on_clear_stone";
  static constexpr const char* ON_PLAYER_ENTER_HOME = "on_player_enter_home";
  static constexpr const char* ON_PLAYER_EXIT_HOME = "on_player_exit_home";
  static constexpr const char* ON_PLANT_ITEM_DEAD = "on_plant_item_dead";
  static constexpr const char* ON_ANIMAL_DEAD = "on_animal_dead";
  static constexpr const char* ON_TREASURE_OPEN = "on_treasure_open";
  // IngameCellManager reads argument 0 of this type and the next three as Ref<Object>, the thing
  // to file in a cell or take out. A Ref to another class would be logged and read as empty, and
  // the cells would stay as they are.
  static constexpr const char* ON_LANDITEM_DEAD = "on_landitem_dead";
  static constexpr const char* ON_PLACE_FINISHED = "on_place_finished";
  static constexpr const char* ON_REMOVE_PLACED = "on_remove_placed";
  static constexpr const char* ON_CREATE_LANDITEM = "on_create_landitem";
  static constexpr const char* ON_GET_VISITOR_LOSING_ITEM = "on_get_visitor_losing_item";
};

}  // namespace seaside
