// What the program was asked to do.
#pragma once

#include <string>
#include <utility>
#include <vector>

struct Arguments {
  enum Task { kHelp, kList, kOpen, kRun, kCheck, kExport };

  Task task = kHelp;
  /// The steps of `open` count as typed, wherever they come from.
  bool isInteractive = false;
  std::string plugin;
  std::string userFolder;
  std::string password;
  std::string command;
  /// What `export` writes; empty: the types are listed.
  std::string exportType;
  std::string file;
  /// Where `run` writes the result, `check` its report, or `export` the export. Empty: back to the file.
  std::string output;
  /// Parameters of the command.
  std::vector<std::pair<std::string, std::string>> parameters;

  /// Throws std::invalid_argument with a text for people.
  static Arguments Parse(int count, char** arguments);
};

extern const char* const kUsage;
