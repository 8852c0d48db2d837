/*
 * Turns the command line into an Arguments value in two passes. The first takes the options out
 * wherever they stand, the second reads what is left by position: the task, then what that task
 * needs. Wrong usage ends in std::invalid_argument with a text that names the argument.
 */
#include "platform/host/program/arguments.h"

#include <stdexcept>

// Nothing ties this text to the parser: a new option needs a line here as well as a branch in
// TakeOptions or ValueOf.
const char* const kUsage = R"(Runs an editor plug-in on PDF files, without a screen.

  editor open FILE                         works on the file with steps from the input; "help" lists them
  editor list                              the commands that the plug-in offers
  editor run COMMAND FILE [NAME=VALUE]...  runs a command on the file and saves it
  editor check FILE REPORT.html            checks the file and writes a report
  editor export                            the types that the plug-in exports
  editor export TYPE FILE OUTPUT           exports the file

Options:
  -o, --output FILE     save the result of "run" here and leave the file as it is
  -p, --password TEXT   open the file with this password
  -i, --interactive     take piped steps as typed ones: prompt, and go on after a refusal
      --plugin FILE     the plug-in's library; lumarch.so beside this program otherwise
      --settings FOLDER where settings are kept between runs; nowhere otherwise
  -h, --help            show this text

A VALUE is a whole number, true, false, or a text. DIText is the folder that a command
writes to: /Z and its full path, as in DIText=/Z/tmp/reports.
Exit codes: 0 done, 1 failed, 2 wrong usage.
)";

namespace {

/// Reads options wherever they stand, and hands out the other arguments in order.
class Reader {
 public:
  // Leaves out the program's name, so the count must be at least 1.
  Reader(int count, char** arguments) : left_(arguments + 1, arguments + count) {}

  // "run -o out.pdf fix in.pdf" sets the output and leaves "run", "fix" and "in.pdf". If an option
  // is repeated, the last value wins.
  void TakeOptions(Arguments& result) {
    std::vector<std::string> others;
    for (size_t i = 0; i < left_.size(); ++i) {
      // This reference stays valid because `left_` is replaced only after the loop.
      const std::string& argument = left_[i];
      std::string* const value = ValueOf(argument, result);
      if (argument == "-h" || argument == "--help") {
        isHelp_ = true;
      } else if (argument == "-i" || argument == "--interactive") {
        result.isInteractive = true;
      } else if (value) {
        // An empty name counts as missing: a script's variable that is not set must not make "run" write over its
        // input.
        const bool isMissing = i + 1 == left_.size() || (value == &result.output && left_[i + 1].empty());
        // Whatever comes next is the value, even with a dash in front: "-p -x" sets the password
        // "-x". An empty password is accepted.
        if (isMissing) throw std::invalid_argument(argument + " needs a value");
        *value = left_[++i];
      } else if (argument.size() > 1 && argument[0] == '-') {
        // A single "-" does not get here and counts as an ordinary argument.
        throw std::invalid_argument("unknown option " + argument);
      } else {
        others.push_back(argument);
      }
    }
    left_ = others;
  }

  bool IsHelp() const { return isHelp_; }
  bool IsEmpty() const { return next_ == left_.size(); }
  std::string Take(const char* what) {
    // An empty argument counts as missing, so an unset variable in a script cannot pass as a file
    // or a command.
    if (IsEmpty() || left_[next_].empty()) throw std::invalid_argument(std::string(what) + " is missing");
    return left_[next_++];
  }

 private:
  // Gives the field that the option fills, so that the caller can both write to it and tell the
  // output from the rest. Null means that the option takes no value or is unknown.
  static std::string* ValueOf(const std::string& option, Arguments& result) {
    if (option == "-o" || option == "--output") return &result.output;
    if (option == "-p" || option == "--password") return &result.password;
    if (option == "--plugin") return &result.plugin;
    if (option == "--settings") return &result.userFolder;
    return nullptr;
  }

  std::vector<std::string> left_;
  size_t next_ = 0;
  bool isHelp_ = false;
};

}  // namespace

Arguments Arguments::Parse(int count, char** arguments) {
  Arguments result;
  Reader reader(count, arguments);
  reader.TakeOptions(result);
  // Comes before the task is taken, so that "--help" works alone. The task then keeps its default,
  // and the other arguments are not checked.
  if (reader.IsHelp()) return result;

  const std::string task = reader.Take("a task (open, list, run, check or export)");
  // Has to stand before the branches, since "check" and "export" put their own last argument into
  // the same field.
  if (task != "run" && !result.output.empty()) throw std::invalid_argument("-o goes only with run");
  if (task == "list") {
    result.task = kList;
  } else if (task == "open") {
    result.task = kOpen;
    result.file = reader.Take("the file");
  } else if (task == "run") {
    result.task = kRun;
    result.command = reader.Take("the command");
    result.file = reader.Take("the file");
    while (!reader.IsEmpty()) {
      const std::string parameter = reader.Take("a parameter");
      const size_t sign = parameter.find('=');
      // The first sign parts name and value: "A=b=c" gives "A" and "b=c", and "A=" gives an empty
      // value. "=b" is refused for want of a name.
      if (sign == 0 || sign == std::string::npos) throw std::invalid_argument(parameter + " is not NAME=VALUE");
      result.parameters.emplace_back(parameter.substr(0, sign), parameter.substr(sign + 1));
    }
  } else if (task == "check") {
    result.task = kCheck;
    result.file = reader.Take("the file");
    result.output = reader.Take("the report");
  } else if (task == "export") {
    result.task = kExport;
    // A bare "export" is complete; the empty type tells it from an export of a file.
    if (reader.IsEmpty()) return result;
    result.exportType = reader.Take("the type");
    result.file = reader.Take("the file");
    result.output = reader.Take("the output");
  } else {
    throw std::invalid_argument("unknown task " + task);
  }
  // Catches what the other tasks leave over, such as a file after "list"; "run" has taken all its
  // arguments by now.
  if (!reader.IsEmpty()) throw std::invalid_argument("unexpected " + reader.Take("an argument"));
  return result;
}
