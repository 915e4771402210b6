#pragma once

#include <array>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <filesystem>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <utility>
#include <vector>

namespace engine {

// The same picture without colour, and its shape in white: what is drawn over it for grey and flashing
// pictures.
enum class TextureKind { Colored, Grey, White };

// Colours as 0xAARRGGBB, multiplied by their opacity, so that edges stay clean when the picture is scaled.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint32_t> data;
};

// A picture file as the graphics card takes it. Smaller copies serve what is drawn much smaller than it is, or
// fine lines would flicker.
struct PagePixels {
    static constexpr size_t Copies = 3;  // whole, half, quarter
    std::string file;                    // for messages
    std::array<Pixels, Copies> copies;   // without pixels when the file cannot be read
};

// Reads picture files on a thread of its own, so that the game does not stop when they are first shown.
class PageReader {
public:
    struct Page {
        int number = 0;
        TextureKind kind = TextureKind::Colored;
        auto operator<=>(const Page&) const = default;
    };
    using File = std::pair<Page, std::filesystem::path>;

    PageReader();

    void ReadLater(File file);
    void ReadNext(File file);
    // One that has been read. The next is read when it has been taken.
    std::optional<std::pair<Page, PagePixels>> Take();
    // This one now: read here, unless the thread has begun with it already.
    PagePixels ReadNow(const File& file);

private:
    void Run(const std::stop_token& stop);

    std::mutex lock_;
    std::condition_variable_any changed_;
    std::deque<File> files_;
    std::optional<Page> current_;  // being read, or read and not taken
    std::optional<PagePixels> read_;
    std::jthread thread_;  // ends first
};

// Runs on any thread.
PagePixels ReadPage(const std::filesystem::path& file, TextureKind kind);

}  // namespace engine
