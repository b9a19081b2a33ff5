#pragma once
#include <map>
#include <string>

#include "engine/content/Fields.h"

/// How the outside services answer that this machine stands in for: settings/localWorld.xml. Scripts change it during a
/// play.
struct LocalWorld {
  enum class Network { Device, On, Off };                 // as the device says, or as pretended
  enum class Ads { Ready, Missing, Broken };              // Broken: they load, but cannot be shown
  enum class Store { Open, Unavailable, Failing, Slow };  // Slow: answers after five seconds
  enum class Consent { Unasked, Applies, DoesNotApply };  // what the consent status service says; Unasked: it is silent

  enum class Bundles { Here, Away, Broken };  // Away: neither here nor to be fetched; Broken: none loads

  Network network = Network::Device;
  Ads ads = Ads::Ready;
  float adSeconds = 5;
  Store store = Store::Open;
  Consent consent = Consent::Unasked;
  Bundles bundles = Bundles::Here;
  FIELDS(network, ads, adSeconds, store, consent, bundles)
  RULES(adSeconds > 0, adSeconds <= 60)

  std::map<std::string, std::string, std::less<>> remoteValues;  // in place of those that were fetched
};
