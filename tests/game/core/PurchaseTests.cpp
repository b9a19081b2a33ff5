#include "engine/base/Files.h"
#include "game/basics/core/DataFolder.h"
#include "game/basics/core/FirstSession.h"
#include "game/basics/core/GameProperties.h"
#include "game/basics/core/KeyValueStore.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/core/SavedData.h"
#include "game/basics/core/StartProperties.h"
#include "game/basics/services/IAP.h"
#include "game/basics/services/NetworkStatus.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/services/Products.h"
#include "game/basics/services/PurchaseStatistics.h"
#include "platform/Analytics.h"
#include "platform/StoreFront.h"
#include "program/Folders.h"
#include "tests/engine/EngineFixture.h"

namespace {

/// A store outlives the game that sells in it.
class Till final : public StoreFront {
 public:
  Answer<bool> Open() override { return Answer<bool>::Of(true); }
  std::optional<Price> FindPrice(std::string_view) const override { return Price{499, "USD", ""}; }
  void Buy(std::string_view, std::string_view order, std::function<void(const Purchase&)> answer) override {
    asked = order;
    tell = std::move(answer);
  }
  std::vector<Purchase> OpenPurchases() const override { return open; }
  void Confirm(std::string_view transactionId) override {
    std::erase_if(open, [&](const Purchase& purchase) { return purchase.transactionId == transactionId; });
  }
  bool Owns(std::string_view) const override { return false; }

  std::string asked;
  std::function<void(const Purchase&)> tell;
  std::vector<Purchase> open;
};

class Online final : public NetworkStatus {
  bool Available() const override { return true; }
};
class Later final : public FirstSessionController {
  bool IsFirstSession() const override { return false; }
};
class Deaf final : public Analytics {
  void LogEvent(std::string_view, const Parameters&) override {}
  void SetUserProperty(std::string_view, std::string_view) override {}
  void SetOnceUserProperty(std::string_view, std::string_view) override {}
};

/// One life of the program. It ends as a crash ends it.
struct Life {
  Life(const TemporaryFolder& folder, Till& till) : data{folder.Path()}, content(MakeContent(folder.Path(), types)) {
    Container& project = runner.ProjectServices();
    project.Instance(data);
    project.Instance(*content);
    project.Instance(till).As<StoreFront>();
    project.Instance(online).As<NetworkStatus>();
    project.Instance(later).As<FirstSessionController>();
    project.Instance(deaf).As<Analytics>();
    BindSavedData(project);
    BindSingletonRoutine(project);
    project.Single<GameProperties>().As<Player>();
    project.Single<StartProperties>();
    project.Single<Products>();
    BindPelloramAnalytics(project);
    BindIAPPurchaseStatistics(project);
    BindIAP(project);
    project.Start();
    subscriptions.On(store().OnPaid, [this] { HandOver(); });
    HandOver();
  }
  IAP& store() { return runner.ProjectServices().Get<IAP>(); }
  KeyValueStore& values() { return runner.ProjectServices().Get<KeyValueStore>(); }
  void HandOver() {
    store().HandOver([this](Goods& goods) {
      for (const Good& good : TakeOut(goods, Good::Kind::Gems)) {
        values().SetInt("Gems", values().GetInt("Gems") + static_cast<int>(good.number));
      }
    });
  }
  void Frames(int count) {
    while (count-- > 0) runner.RunFrame(false);
  }

  DataFolder data;
  ComponentTypes types;
  std::unique_ptr<Content> content;
  Online online;
  Later later;
  Deaf deaf;
  Runner runner{{MakeFrameTimeSource(DateTime(DateTime::UnixEpochTicks, DateTime::Kind::Utc)), 1, true}};
  Subscriptions subscriptions;
};

void AddProducts(const TemporaryFolder& folder) {
  folder.Write("palette.json", "{}");
  folder.Write("tables/products.txt", Files::Read(ContentFolder() / "tables/products.txt").value());
}

/// Whenever the game dies after the player has paid: the goods come, once, and the store hears of it.
TEST(PurchaseTest, WhatIsPaidComesOnceWheneverTheGameDies) {
  TemporaryFolder folder;
  AddProducts(folder);
  Till till;
  int gems = 0;
  for (int frames = -1; frames < 6; ++frames) {
    SCOPED_TRACE(frames);
    {
      Life life(folder, till);
      till.asked.clear();
      life.store().BuyProduct(IAPProduct::GemSafe, IAPProductCartType::GemSafe, {Good::Gems(10)}, [](bool) {});
      for (int i = 0; i < 10 && till.asked.empty(); ++i) life.Frames(1);
      ASSERT_NE(till.asked, "");
      const StoreFront::Purchase paid{till.asked, fmt::format("t{}", frames), "", ""};
      till.open.push_back(paid);
      if (frames >= 0) till.tell(paid);  // else it dies before the store can say so
      life.Frames(frames);
    }
    gems += 10;
    Life next(folder, till);
    next.Frames(5);
    EXPECT_EQ(next.values().GetInt("Gems"), gems);
    EXPECT_TRUE(till.open.empty());
  }
}

/// The store may answer after weeks, when a hundred orders have come and gone since.
TEST(PurchaseTest, ALatePaymentFindsItsGoodsAndTheSaveStaysSmall) {
  TemporaryFolder folder;
  AddProducts(folder);
  Till till;
  std::string first;
  {
    Life life(folder, till);
    for (int i = 0; i < 100; ++i) {
      life.store().BuyProduct(IAPProduct::GemSafe, IAPProductCartType::GemSafe, {Good::Gems(10)}, [](bool) {});
      life.Frames(5);
      if (i == 0) first = till.asked;
      if (i % 2 == 1) till.tell({till.asked, "", "UserCancelled", ""});
      life.runner.PassTime(600);  // else there is no answer at all
    }
    EXPECT_LT(life.values().GetText("Purchases").size(), 10'000u);
    life.Frames(300);  // until it is saved
  }
  till.open = {{first, "t", "", ""}};
  for (int start = 0; start < 3; ++start) {
    Life life(folder, till);
    life.Frames(5);
    EXPECT_EQ(life.values().GetInt("Gems"), 10);
  }
}

TEST(PurchaseTest, AnOrderThatCannotBeReadLeavesTheOthers) {
  TemporaryFolder folder;
  AddProducts(folder);
  Till till;
  {
    Life life(folder, till);
    life.Frames(5);
    life.values().SetText("Purchases", R"({"given": [], "owned": [], "orders": [
      {"name": "1", "product": "Later", "soldAt": "GemSafe", "goods": [], "transaction": ""},
      {"name": "2", "product": "GemSafe", "soldAt": "GemSafe", "transaction": "t",
       "goods": [{"kind": "Gems", "number": 10, "name": ""}]}]})");
    life.Frames(300);  // until it is saved
  }
  EXPECT_EQ(Life(folder, till).values().GetInt("Gems"), 10);
}

}  // namespace
