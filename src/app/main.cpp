/*
 * Passes the arguments after the program's name to App::Run; an exception is printed and gives
 * exit code 2.
 */
#include <cstdio>
#include <exception>

#include "app/Client.h"

int main(int argc, char** argv) {
  try {
    return App::Run(App::ReadOptions({argv + 1, argv + argc}));
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 2;
  }
}
