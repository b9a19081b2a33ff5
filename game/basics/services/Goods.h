#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

/// One thing that can be paid for. It is data, so that it can be kept in the saved game: whoever has paid gets it, even
/// if the game ends before it could be handed over.
struct Good {
  /// Saved by name.
  enum class Kind { Coins, Gems, Tickets, Safe, Body, Arch, Pipe, Figure };
  Kind kind{};
  double number = 0;  // how many; or which one: of a vehicle's bodies, arches and pipes
  std::string name;   // of what the figure wears

  static Good Coins(double amount) { return {Kind::Coins, amount, ""}; }
  static Good Gems(double amount) { return {Kind::Gems, amount, ""}; }
  static Good Tickets(double amount) { return {Kind::Tickets, amount, ""}; }
  /// Gems that were saved up: the safe is empty afterwards.
  static Good Safe(int gems) { return {Kind::Safe, static_cast<double>(gems), ""}; }
  static Good Body(int index) { return {Kind::Body, static_cast<double>(index), ""}; }
  static Good Figure(std::string item) { return {Kind::Figure, 0, std::move(item)}; }
};
using Goods = std::vector<Good>;
void to_json(nlohmann::json& json, const Good& good);
/// Throws when it is none.
void from_json(const nlohmann::json& json, Good& good);

/// Those of one kind, which are no longer among the others.
Goods TakeOut(Goods& goods, Good::Kind kind);

/// Hands over some kinds of goods. Any service of a scene may offer itself as one. What nobody takes out waits for
/// another scene if it was paid with money; else it is lost, and an error: sell it only where its giver is.
class GoodsGiver {
 public:
  virtual ~GoodsGiver() = default;
  /// Gives the player what it knows of all that was paid for at once, and takes that out.
  virtual void Give(Goods& goods) = 0;
};
