#include <filesystem>
#include <iostream>

/// bake SOURCE TARGET: makes the content folder that the game reads from the one that people edit.
int main(int count, char** arguments) {
  namespace fs = std::filesystem;
  if (count != 3) {
    std::cerr << "usage: bake SOURCE TARGET\n";
    return 1;
  }
  fs::create_directories(arguments[2]);
  fs::copy(arguments[1], arguments[2], fs::copy_options::recursive | fs::copy_options::update_existing);
}
