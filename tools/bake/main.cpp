#include <exception>
#include <iostream>

#include "tools/bake/Baker.h"

/// bake SOURCE TARGET: makes the content folder that the game reads from the one that people edit. Only what has
/// changed is made again; a fault stops the build with its file and line.
int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "usage: bake SOURCE TARGET\n";
    return 1;
  }
  try {
    Baker baker(arguments[1], arguments[2]);
    BakeModels(baker);
    BakeTextures(baker);
    BakeSprites(baker);
    BakeLetters(baker);
    CopyTexts(baker);
    baker.RemoveLeftovers();
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
