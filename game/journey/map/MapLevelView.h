#pragma once
#include <memory>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/ui/WorldLabel.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/Particles.h"
#include "game/basics/ui/Buttons.h"
#include "game/journey/map/MapRecord.h"

class MapAudioHandler;
class MapMiniatures;
class PlaceSeasons;

enum class MapLevelState { Active = 0, NotPassed = 1, NewLevel = 2, Passed = 3 };

/// The button on the ground of a place, with its number or its star. It rises where one can travel to, and sinks level
/// with its plate where the vehicle stands.
class MapLevelViewButton final : public Component {
 public:
  explicit MapLevelViewButton(Tweens& tweens) : tweens_(tweens) {}

  Ref<SceneObject> stand;   // the vehicle stands here, and looks this way
  Ref<SceneObject> button;  // what can be pressed
  Ref<SceneObject> gradient;
  Ref<InLevelButtonComponent> inLevelButton;
  Ref<WorldLabel> levelNumberText;
  Ref<SceneObject> icon;
  Ref<MeshRenderer> plate;
  ModelName openPlate, lockedPlate, newButton, passedButton;
  float radius = 3.3f;  // units that a finger can hit
  FIELDS(stand, button, gradient, inLevelButton, levelNumberText, icon, plate, openPlate, lockedPlate, newButton,
         passedButton, radius)
  RULES(radius > 0)

  Event<> OnButtonPressed;
  SceneObject& ButtonTransform() const { return *stand; }
  bool Interactable() const { return inLevelButton->interactable; }
  void SetInteractable(bool interactable) { inLevelButton->interactable = interactable; }
  /// How high something stands that is so far from the middle, units.
  float HeightAt(float distance) const;

  void ShowNumber(int number);
  void ShowIcon();
  void SetState(MapLevelState state);         // at once
  void TransitionState(MapLevelState state);  // as the player watches

  void OnWake() override;

 private:
  void Paint(MapLevelState state);
  void SetTextHeight(float height);
  void Press();
  Tween Grow(SceneObject& object, Easing easing);
  Tween Lower(float to, float seconds);
  Tween LowerText(float to);
  void Run(Tween motion);

  Tweens& tweens_;
  TweenId motion_;  // one at a time
  Subscriptions subscriptions_;
};

enum class PeopleState { Idle = 0, Happy = 1, Sad = 2, Help = 3, Love = 4 };

/// Three of the four people stand beside each place.
class MapLevelViewPeople final : public Component {
 public:
  MapLevelViewPeople(Clock& clock, Tweens& tweens) : clock_(clock), tweens_(tweens) {}

  std::vector<Ref<MeshRenderer>> characters;
  std::vector<ModelName> cheering, waiting;  // the same people with their arms up and down
  Ref<SceneObject> signModel, signHeart, signHelp;
  FIELDS(characters, cheering, waiting, signModel, signHeart, signHelp)
  RULES(cheering.size() == 4, waiting.size() == 4)

  /// Which of them, by any number.
  void Show(int number);
  void SetState(PeopleState state);
  void OnUpdate() override;

 private:
  void Dress();
  Clock& clock_;
  Tweens& tweens_;
  std::size_t number_ = 0;
  PeopleState state_ = PeopleState::Idle;
};

class MapLevelViewStars final : public Component {
 public:
  explicit MapLevelViewStars(Tweens& tweens) : tweens_(tweens) {}
  std::vector<Ref<SceneObject>> stars;
  FIELDS(stars)

  void ShowStars(bool show) { Object().SetActive(show); }
  void SetStars(int count);
  /// One after another.
  void AnimatedSetStars(int count);

 private:
  Tweens& tweens_;
};

/// One place of the map: its button, what was built there, and the people who wait or cheer.
class MapLevelView final : public Component {
 public:
  MapLevelView(Lazy<MapAudioHandler> audio, Lazy<MapMiniatures> miniatures, Lazy<PlaceSeasons> seasons)
      : audio_(audio), miniatures_(miniatures), seasons_(seasons) {}

  Ref<MapLevelViewButton> button;
  Ref<MapLevelViewPeople> people;
  Ref<MapLevelViewStars> stars;
  std::vector<Ref<SceneObject>> plants;  // those where something is built give way to it
  Ref<SceneObject> miniatureParent;
  Ref<Particles> passedParticles;
  Ref<SceneObject> celebration;  // the vehicle and the stars stand round it
  FIELDS(button, people, stars, plants, miniatureParent, passedParticles, celebration)

  Event<MapLevelView&> OnButtonPressed;
  MapLevelViewButton& LevelViewButton() const { return *button; }
  int LevelIndex() const { return level_->indexLevel; }  // of the level, or of the bonus place among its like
  int GeneralLevelIndex() const { return level_->GeneralIndexLevel; }  // the position among all places
  int LevelPartNumber() const { return levelPartNumber_; }             // 0 to 3: within its part of the map
  int PartNumber() const { return partNumber_; }                       // 0 to 2: that part among the three that stand
  void SetPartNumber(int number) { partNumber_ = number; }

  /// What it shows. Once, after it was made.
  void SetLevel(std::shared_ptr<const MapLevelData> level, int levelPartNumber);
  void SetState(MapLevelState state);
  void LeaveLevel();     // the vehicle drives off
  void PassedLevel();    // stars and cheers
  void TravelLevel();    // the vehicle has arrived
  void SetNewLevel();    // it opens
  void ShowMiniature();  // of what was built there, on land of its colours

 private:
  bool IsBonus() const;
  MapLevelState StateOfLevel() const;
  void PlaceMiniature(SceneObject* made);

  Lazy<MapAudioHandler> audio_;
  Lazy<MapMiniatures> miniatures_;
  Lazy<PlaceSeasons> seasons_;
  std::shared_ptr<const MapLevelData> level_;
  int levelPartNumber_ = 0, partNumber_ = 0;
  Ref<SceneObject> miniature_;
  Subscriptions subscriptions_;
};

/// Four places in a row, or the land at one of the map's two ends, which has none.
class MapPartView final : public Component {
 public:
  std::vector<Ref<MapLevelView>> levels;
  FIELDS(levels)

  bool IsEmpty() const { return levels.empty(); }
  const std::vector<MapLevelView*>& MapLevelViews() const { return views_; }
  /// What its places show, one for each. Once, after it was made.
  void SetLevels(const std::vector<std::shared_ptr<const MapLevelData>>& shown);

 private:
  std::vector<MapLevelView*> views_;
};
