#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"

/// The game asks for the first two. A mediation may bring the others by itself.
enum class AdKind { Interstitial, Rewarded, Banner, MediumRectangle, AppOpen };

/// What was paid for showing one advertisement.
struct AdImpressionData {
  double revenue = 0;  // dollars
  std::string country, networkName, adUnitId, format, placement, networkPlacement, creativeId, revenuePrecision;
  AdKind kind = AdKind::Interstitial;
};

/// Why one could not be loaded or shown, and what the network behind it says.
struct AdFailure {
  std::string code, message;
  std::string loadFailure{}, networkCode{}, networkMessage{};
};

/// Shows other people's advertisements over the game, one at a time.
class AdMediation {
 public:
  virtual ~AdMediation() = default;
  Event<AdKind> OnLoaded;
  Event<AdKind, const AdFailure&> OnLoadFailed;
  Event<AdKind> OnDisplayed;
  Event<AdKind, const AdFailure&> OnDisplayFailed;
  Event<> OnRewardReceived;  // it has been watched to its end
  Event<AdKind> OnHidden;
  Event<const AdImpressionData&> OnRevenuePaid;

  /// `kinds` are those that the player can be shown; test devices get harmless ones.
  virtual void Initialize(const std::vector<AdKind>& kinds, const std::vector<std::string>& testDevices) = 0;
  virtual bool IsInitialized() const = 0;
  virtual void SetUserId(const std::string& /*id*/) {}
  /// The player agrees that data about them is used.
  virtual void SetConsent(bool /*given*/) {}
  virtual bool IsReady(AdKind kind) const = 0;
  virtual void Load(AdKind kind) = 0;
  virtual void Show(AdKind kind, std::string_view placement) = 0;
};
