#pragma once
#include <string>
#include <vector>

namespace App {

struct Options {
  std::string resources = "assets", storage, script;
  bool fast = false;  // frames as fast as they compute, with the same time steps
  std::string scene = "Welcome";
};
// Raises an error that says how the program is called.
Options ReadOptions(const std::vector<std::string>& arguments);

// Runs the game until the player quits, or the script is through. Answers the exit code.
int Run(const Options& options);

}  // namespace App
