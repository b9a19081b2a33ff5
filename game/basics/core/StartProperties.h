#pragma once
#include "game/basics/core/Properties.h"

/// What is known of the player's consent.
enum class GDPRStatus { Unknown = 0, Applies = 1, DoesNotApply = 2, Obtained = 3 };

/// What the start keeps of the player: first session, consent, reports.
class StartProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Bool, FirstLaunchRemoteConfig, "FirstLaunchRemoteConfig", true);
  PROPERTY(Moment, StartGameDate, "StartGameDate");
  PROPERTY(Mark, NotificationsAlertsAsked, "NotificationsAlertsAsked");
  PROPERTY(Choice<GDPRStatus>, GdprStatus, "IsApplicableGdprField", GDPRStatus::Unknown, GDPRStatus::Obtained);
  PROPERTY(Bool, IsSignGDPR, "IsSignGDPR");
  PROPERTY(Bool, InstallReferrerSet, "InstallReferrerSetField");
  PROPERTY(Bool, InitialAbTestIdsSet, "InitialAbTestIdsSetField");
  PROPERTY(Text, InstallTimestamp, "InstallTimestampField");
};
