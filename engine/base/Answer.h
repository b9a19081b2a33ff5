#pragma once
#include <memory>
#include <optional>
#include <string>
#include <utility>

/// What an outside service will say later. Whoever asks keeps a copy and looks at it, mostly in a routine:
///
///   const Answer<std::string> token = services_.InstallationToken();
///   if (co_await UntilFor(5, [&] { return token.IsThere(); }) == 0) ...  // silent
///
/// Main thread only: a service that answers elsewhere comes back first, with Workers::Run.
template <class T>
class Answer {
 public:
  Answer() = default;
  static Answer Of(T value) {
    Answer answer;
    answer.Give(std::move(value));
    return answer;
  }
  static Answer Failure(std::string error) {
    Answer answer;
    answer.Fail(std::move(error));
    return answer;
  }

  /// It has come, or will never come.
  bool IsThere() const { return state_->value.has_value() || state_->failed; }
  bool HasFailed() const { return state_->failed; }
  /// Only of one that has come and not failed.
  const T& Value() const { return *state_->value; }
  const std::string& Error() const { return state_->error; }

  /// For the service; the first word counts.
  void Give(T value) {
    if (!IsThere()) state_->value = std::move(value);
  }
  void Fail(std::string error) {
    if (IsThere()) return;
    state_->failed = true;
    state_->error = std::move(error);
  }

 private:
  struct State {
    std::optional<T> value;
    bool failed = false;
    std::string error;
  };
  std::shared_ptr<State> state_ = std::make_shared<State>();
};
