#include "support/World.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace {

std::filesystem::path MakeFolder() {
    std::string pattern = (std::filesystem::temp_directory_path() / "witch-test-XXXXXX").string();
    return mkdtemp(pattern.data());
}

}  // namespace

World::World()
    : Folder(MakeFolder()), listening([this](engine::LogLevel level, std::string_view source, std::string_view message) {
          if (level != engine::LogLevel::Error) return;
          Errors.push_back(std::string(source) + ": " + std::string(message));
          if (!expectErrors) ADD_FAILURE() << "unexpected error in the log: " << Errors.back();
      }) {
    engine::AppOptions options;
    options.data = Folder;
    options.seed = 1;
    app = std::make_unique<engine::App>(options);
}

World::~World() {
    app.reset();
    std::filesystem::remove_all(Folder);
}
