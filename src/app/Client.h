#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace Practice {
class Server;
}

namespace App {

struct Options {
  std::string resources = "assets", storage, script;
  bool fast = false;     // frames as fast as they compute, with the same time steps
  std::string practice;  // the sample world of the practice server; none: other servers
  uint16_t port = 0;     // of the practice server, here or in another game; 0: a free one
  std::string scene = "00_Splash";
};
// Raises an error that says how the program is called.
Options ReadOptions(const std::vector<std::string>& arguments);

// Runs the game until the player quits, or the script is through. Answers the exit code.
int Run(const Options& options);

// Ends the app after this frame and starts it again, as when the phone has closed it.
void StartAgain();
// Raises an error when the game plays on the real servers.
Practice::Server& PracticeServer();

}  // namespace App
