#include <fstream>

#include "game/basics/services/AnalyticsPlugins.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "platform/AnalyticsServices.h"
#include "tests/game/PlayFixture.h"

namespace {

/// What the game tells, and the list of what its makers expect, line by line.
TEST(GameEvents, AreThoseThatTheMakersCount) {
  std::vector<std::string> expected, told;
  std::ifstream file(TestData() / "events.txt");
  for (std::string line; std::getline(file, line);) {
    if (!line.starts_with('#')) expected.push_back(line);
  }
#define EVENT(Id, name, keys) told.push_back(std::string(#Id " | ") + (name) + " |" + (*(keys) ? " " : "") + (keys));
  GAME_EVENTS(EVENT)
#undef EVENT
  EXPECT_EQ(told, expected);
}

template <class Service>
class Ear final : public Service {
 public:
  void LogEvent(std::string_view name, const AnalyticsParameters& parameters) override {
    heard = name;
    for (const auto& [key, value] : parameters)
      heard += fmt::format(" {}={}{}", key, ToText(value), std::holds_alternative<std::string>(value) ? "\"" : "");
  }
  void SetUserProperty(std::string_view name, const AnalyticsValue& value) override {
    heard = fmt::format("{}={}", name, ToText(value));
  }
  void SetOnceUserProperty(std::string_view, const AnalyticsValue&) override {}
  std::string heard;
};

class SocialEar final : public SocialAnalyticsService {
 public:
  void ActivateApp() override {}
  void AchievedLevel(std::int64_t level) override { last = level; }
  std::int64_t last = 0;
};

/// Starts late.
class SlowPlugin final : public AnalyticsPlugin {
 public:
  bool Initialized() const override { return isInitialized; }
  void LogEvent(std::string_view name, const AnalyticsParameters&) override { heard += name; }
  void SetUserProperty(std::string_view name, std::string_view) override { heard += name; }
  void SetOnceUserProperty(std::string_view name, std::string_view) override { heard += name; }
  bool isInitialized = false;
  std::string heard;
};

TEST(Analytics, TellsALateServiceOfThePlayerFirst) {
  SlowPlugin late, early;
  early.isInitialized = true;
  Container container("analytics");
  container.Instance(late).As<AnalyticsPlugin>();
  container.Instance(early).As<AnalyticsPlugin>();
  BindAnalytics(container);
  container.Start();
  auto& analytics = container.Get<Analytics>();
  analytics.LogEvent("a");
  analytics.SetUserProperty("b", "1");
  analytics.LogEvent("c");
  analytics.SetOnceUserProperty("d", "1");
  analytics.SetUserProperty("e", "1");
  late.isInitialized = true;
  analytics.LogEvent("f");
  EXPECT_EQ(early.heard, "abcdef");
  EXPECT_EQ(late.heard, "dbeacf");
}

class AnalyticsTest : public PlayTest {};

TEST_F(AnalyticsTest, EachServiceHearsItInItsOwnForm) {
  Begin();
  Ear<ProductAnalyticsService> product;
  Ear<AppAnalyticsService> app;
  SocialEar social;
  Container container("analytics", program->Services().Parent());
  container.Instance(product).As<ProductAnalyticsService>();
  container.Instance(app).As<AppAnalyticsService>();
  container.Instance(social).As<SocialAnalyticsService>();
  BindAnalyticsPlugins(container);
  BindAnalytics(container);
  BindPelloramAnalytics(container);
  container.Start();
  auto& analytics = container.Get<PelloramAnalytics>();

  analytics.Log(GameEvents::RewardCoinsCollected, 3, 2.5f);
  EXPECT_EQ(product.heard, "\u0421oins \u0421ollected level=3 coins=2.5");
  EXPECT_EQ(app.heard, "\u0441oins_\u0441ollected level=3 coins=2.5");
  analytics.Log(GameEvents::NoAdsOfferShown, true);
  EXPECT_EQ(product.heard, "No Ads Offer Shown level=1 discount=true");
  EXPECT_EQ(app.heard, "no_ads_offer_shown level=1 discount=true\"");
  analytics.Log(GameEvents::LevelAchieved);
  EXPECT_EQ(product.heard, "No Ads Offer Shown level=1 discount=true");
  EXPECT_EQ(app.heard, "level_achieved level=1");
  EXPECT_EQ(social.last, 1);
  analytics.Log(GameEvents::CollectLeftCubesPopupCollectedValue, 5);
  EXPECT_EQ(app.heard, "collect_left_cubes_popup_collected_value level=1 reward=5");
  analytics.Log(GameEvents::PulsingTicketClicked);
  EXPECT_EQ(product.heard, "Ticket Button Clicked type=pulse\"");

  std::ifstream log(data.Path() / "events.log");
  const std::string lines{std::istreambuf_iterator<char>(log), {}};
  EXPECT_NE(lines.find("Event \"First Launch\" has been logged with params: \"{}\".\n"), std::string::npos);
  EXPECT_NE(lines.find("Event \"Level Started\" has been logged with params: \"{\"level\": \"1\"}\".\n"),
            std::string::npos);
}

}  // namespace
