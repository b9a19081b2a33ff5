#include "game/basics/core/SaveRepair.h"

#include <gtest/gtest.h>

namespace {

constexpr const char *Store = "store.json", *Shop = "shop/cars.json", *Cubes = "cubes-positions/cubes.json",
                     *State = "cubes-positions/state";

const SaveFiles Before{
    {Store, R"({"int":{"LevelIndex":3,"Gems":10},"text":{"Pile":"{\"coins\":5}"}})"},
    {Shop, R"({"cars":[{"id":"van","price":40,"isBought":true},{"id":"bus","price":60,"isBought":false}]})"},
    {Cubes, R"({"d":[{"x":1,"y":2}]})"},
    {State, "state 1"},
};

TEST(SaveRepairTest, OnlyWhatIsDamagedComesFromTheSaveBefore) {
  const struct {
    const char *file, *damaged, *mended;
  } cases[] = {
      {Store, R"({"int":{"LevelIndex":3,"Gems":"x"},"text":{"Pile":"{\"coins\":7}"}})",
       R"({"int":{"LevelIndex":3,"Gems":10},"text":{"Pile":"{\"coins\":7}"}})"},
      {Store, R"({"int":[3],"text":{"Pile":"{\"coins\":5}"}})", Before.at(Store).c_str()},
      {Store, R"({"int":{"LevelIndex":3},"text":null})", R"({"int":{"LevelIndex":3},"text":{"Pile":"{\"coins\":5}"}})"},
      // a text that is a record of its own
      {Store, R"({"int":{"LevelIndex":3},"text":{"Pile":"{\"coins\":[]}"}})",
       R"({"int":{"LevelIndex":3},"text":{"Pile":"{\"coins\":5}"}})"},
      {Store, R"({"int":{"LevelIndex":3},"text":{"Pile":"{\"coi"}})",
       R"({"int":{"LevelIndex":3},"text":{"Pile":"{\"coins\":5}"}})"},
      // cut off, exchanged for another file, or nested without end
      {Store, R"({"int":{"Lev)", Before.at(Store).c_str()},
      {Store, Before.at(Shop).c_str(), Before.at(Store).c_str()},
      {Shop,
       R"({"cars":[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[[]]]]]]]]]]]]]]]]]]
]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]]})",
       Before.at(Shop).c_str()},
      // an entry of a list, also when those before it have gone
      {Shop, R"({"cars":[{"id":"van","price":"40","isBought":true},{"id":"bus","price":60,"isBought":true}]})",
       R"({"cars":[{"id":"van","price":40,"isBought":true},{"id":"bus","price":60,"isBought":true}]})"},
      {Shop, R"({"cars":[7,{"id":"bus","price":60,"isBought":false}]})", Before.at(Shop).c_str()},
      {Shop, R"({"cars":[{"id":"bus","price":"40","isBought":false}]})",
       R"({"cars":[{"id":"bus","price":60,"isBought":false}]})"},
  };
  for (const auto& test : cases) {
    SaveFiles save = Before;
    save[test.file] = test.damaged;
    const SaveFiles damaged = RepairSave(save, Before);
    EXPECT_EQ(damaged, (SaveFiles{{test.file, test.damaged}}));
    EXPECT_EQ(save.at(test.file), test.mended);
    save[test.file] = Before.at(test.file);
    EXPECT_EQ(save, Before);
  }
}

TEST(SaveRepairTest, WhatIsMissingOrNewIsNoDamage) {
  SaveFiles save = Before;
  save[Store] = R"({"int":{"LevelIndex":4,"Stars":1},"text":{}})";  // the gems are spent, the pile is collected
  save[Cubes] = R"({"d":[]})";
  const SaveFiles saved = save;
  EXPECT_TRUE(RepairSave(save, Before).empty());
  EXPECT_EQ(save, saved);
  std::erase_if(save, [](const auto& file) { return file.first.starts_with(LevelFolder); });  // the level was left
  EXPECT_TRUE(RepairSave(save, Before).empty());
  EXPECT_EQ(save.size(), 2);
}

TEST(SaveRepairTest, ALevelComesBackWholeAndOnlyFromTheSameOne) {
  const struct {
    const char *file, *text;
  } damages[] = {{Cubes, R"({"d":[{"x":5,"y":"2"}]})"},
                 {Cubes, R"({"d":[{"x":5}]})"},
                 {Cubes, "{"},
                 {State, "sta"},
                 {State, "state \x01"}};
  for (const auto& damage : damages) {
    SaveFiles save = Before;
    save[Cubes] = R"({"d":[{"x":5,"y":6}]})";
    save[damage.file] = damage.text;
    SaveFiles next = save;
    next[Store] = R"({"int":{"LevelIndex":4}})";
    RepairSave(save, Before);
    EXPECT_EQ(save, Before) << damage.text;
    RepairSave(next, Before);
    EXPECT_FALSE(next.contains(State) || next.contains(Cubes)) << damage.text;
    EXPECT_TRUE(next.contains(Shop));
  }
}

TEST(SaveRepairTest, DamageToTheSaveBeforeCostsNothing) {
  const struct {
    const char *file, *damaged;
  } cases[] = {{State, "sta"}, {State, ""}, {Cubes, "{"}, {Store, R"({"int":{"Gems":null}})"}, {Store, "[]"}};
  for (const auto& test : cases) {
    SaveFiles before = Before, save = Before;
    before[test.file] = test.damaged;
    EXPECT_TRUE(RepairSave(save, before).empty()) << test.file;
    EXPECT_EQ(save, Before) << test.damaged;
  }
}

TEST(SaveRepairTest, AloneASaveLosesOnlyWhatCannotBeRead) {
  SaveFiles save = Before;
  save[Shop] = "{";
  EXPECT_EQ(RepairSave(save, {}), (SaveFiles{{Shop, "{"}}));
  EXPECT_EQ(save.size(), 3);
}

TEST(SaveRepairTest, NothingStaysInTheWayOfTheNextSave) {
  for (const SaveFiles& before : {Before, SaveFiles()}) {
    SaveFiles save = Before;
    save["shop"] = save["shop/cars.json/cubes.json"] = "{}";
    EXPECT_EQ(RepairSave(save, before).size(), 2);
    EXPECT_EQ(save, Before);
  }
}

}  // namespace
