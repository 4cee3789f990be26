#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// A line that only one townsperson says.
struct CharacterSpecDialog : StaticTable<CharacterSpecDialog> {
  int ID = 0;
  std::string Scenes;  // the situations, separated by "&"
  std::string DialogContent;
  std::string DialogCharacter;        // the speaker's name id
  std::vector<std::string> NeedTags;  // all must be true
  std::vector<std::string> Triggers;  // an expression, or an event for the speaker's role
  int ChoiceNum = 0;                  // how many of the following choices are used
  std::string Choice0, Reply0, Choice1, Reply1, Choice2, Reply2, Choice3, Reply3;

  static constexpr const char* kPlace = "talk";  // one file for each speaker
  static const TableColumns<CharacterSpecDialog>& Columns();
};

}  // namespace seaside
