// What waits for one answer and has no window: a question, a menu, the wish for a file.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/host/application/user.h"
#include "platform/host/terminal/front.h"
#include "platform/kivra/script.h"

namespace host::terminal {

/// The base of all prompts. One that is cancelled keeps the answer that it began with.
class Prompt : public Front {
 public:
  bool IsAnswered() const { return isAnswered_; }
  void Cancel() override { isAnswered_ = true; }

 protected:
  bool isAnswered_ = false;
};

class QuestionPrompt : public Prompt {
 public:
  explicit QuestionPrompt(Question& question);

  void Print() const override;
  void Click(const std::u16string& label) override;
  int GetAnswer() const { return answer_; }

 private:
  Question& question_;
  // The labels of the buttons; the last one declines.
  std::vector<std::u16string> labels_;
  std::vector<int> answers_;
  int answer_;
};

class MenuPrompt : public Prompt {
 public:
  explicit MenuPrompt(const Kivra::ContextMenu& menu) : menu_(menu) {}

  void Print() const override;
  /// Picks an entry. One of a submenu is "Submenu | Entry".
  void Pick(const std::u16string& label, const std::u16string& entry) override;
  /// The command of the chosen entry; empty when nothing was chosen.
  const std::function<void()>& GetCommand() const { return command_; }

 private:
  const Kivra::ContextMenu& menu_;
  std::function<void()> command_;
};

class FilePrompt : public Prompt {
 public:
  explicit FilePrompt(const Kivra::FileRequest& request) : request_(request) {}

  void Print() const override;
  void Type(const std::u16string& label, const std::u16string& path) override;
  /// The chosen Windows path; empty when none was given.
  const std::u16string& GetPath() const { return path_; }

 private:
  const Kivra::FileRequest& request_;
  std::u16string path_;
};

}  // namespace host::terminal
