/*
 * Finds pictures by address and reads their records from the catalogue on first need. Look tries
 * the pictures already known, then a single picture file, then the atlas named by the part before
 * the last slash, and keeps the result. Each picture carries the index of its page in `pages_`,
 * which only grows, so the numbers handed out stay valid. Find also notes the page as found, for
 * TakeFound; AllPages goes through Look and leaves no such note.
 */
#include "engine/draw/Pictures.h"

#include <numeric>

#include "engine/assets/Catalogue.h"
#include "engine/core/Log.h"
#include "engine/data/Value.h"

namespace engine {

namespace {

// The record of a picture, turned from picture pixels into reference pixels.
SpriteData ReadRecord(const Value& record, int page) {
    SpriteData data;
    // Picture pixels for each reference pixel; zero or less would break the divisions below.
    float scale = record["scale"].AsFloat(1);
    if (scale <= 0) scale = 1;
    data.texture = page;
    data.pixels = {{record["x"].AsFloat(), record["y"].AsFloat()},
                   {record["w"].AsFloat(), record["h"].AsFloat()}};
    // Without `size` and `offset` the picture counts as untrimmed, and the region fills it.
    Vec2 whole = data.pixels.size, offset;
    if (const Value& size = record["size"]; size.IsList()) whole = {size[0].AsFloat(), size[1].AsFloat()};
    if (const Value& from = record["offset"]; from.IsList()) offset = {from[0].AsFloat(), from[1].AsFloat()};
    data.size = whole / scale;
    data.region.size = data.pixels.size / scale;
    // `offset` counts from the top, the region from the bottom. At scale 2, a 100 × 40 part at
    // offset (20, 10) of a 200 × 100 picture gives size 100 × 50 and a 50 × 20 region at (10, 25),
    // since 50 - 5 - 20 = 25.
    data.region.position = {offset.x / scale, data.size.y - offset.y / scale - data.region.size.y};
    if (const Value& border = record["border"]; border.IsList())
        data.border = {border[0].AsFloat() / scale, border[1].AsFloat() / scale, border[2].AsFloat() / scale,
                       border[3].AsFloat() / scale};
    data.bleed = record["bleed"].AsFloat() / scale;
    return data;
}

}  // namespace

int Pictures::AddPage(std::filesystem::path file, const AssetInfo& asset) {
    pages_.push_back({std::move(file), asset.label});
    return static_cast<int>(pages_.size()) - 1;
}

bool Pictures::ReadAtlas(const std::string& address) {
    // Noted before reading, so an atlas that fails is not tried again. Later calls return true
    // even then; Look still checks `known_` for the picture itself.
    if (!atlases_.insert(address).second) return true;
    auto& catalogue = Get<Catalogue>();
    const AssetInfo* asset = catalogue.Find(address);
    if (!asset || asset->kind != "atlas") return false;
    AssetText text = catalogue.LoadNow(address);
    auto atlas = text ? ParseJson(*text) : std::nullopt;
    // Pairs with LoadNow, also when parsing failed; the text is not used after this.
    catalogue.Release(address);
    if (!atlas) return false;
    std::filesystem::path folder = catalogue.FileOf(address).parent_path();
    // Records number pages within their atlas. With 5 pages known before, page 1 of this atlas
    // becomes 6.
    int first = static_cast<int>(pages_.size());
    for (const Value& page : (*atlas)["pages"].GetList()) AddPage(folder / page["file"].GetText(), *asset);
    for (const auto& [name, record] : (*atlas)["sprites"].GetMap()) {
        SpriteData data = ReadRecord(record, first + record["page"].AsInt());
        // A record that points outside the atlas's own pages is left out, so its address will be a
        // miss.
        if (data.texture < first || data.texture >= static_cast<int>(pages_.size())) continue;
        data.name = name;
        known_[address + "/" + name] = Sprite(std::make_shared<SpriteData>(std::move(data)));
    }
    return true;
}

std::vector<int> Pictures::AllPages() {
    auto& catalogue = Get<Catalogue>();
    for (const std::string& address : catalogue.Addresses("atlas")) ReadAtlas(address);
    for (const std::string& address : catalogue.Addresses("sprite"))
        if (std::filesystem::exists(catalogue.FileOf(address)))
            Look(address);  // others are still to be fetched
    std::vector<int> pages(pages_.size());
    std::iota(pages.begin(), pages.end(), 0);
    return pages;
}

std::vector<int> Pictures::PagesOf(std::string_view label) const {
    std::vector<int> pages;
    for (size_t i = 0; i < pages_.size(); ++i)
        if (pages_[i].label == label) pages.push_back(static_cast<int>(i));
    return pages;
}

// Adds a page on every success. Look keeps the result, which stops a second call from adding the
// same file again.
Sprite Pictures::ReadSingle(const std::string& address) {
    auto& catalogue = Get<Catalogue>();
    const AssetInfo* asset = catalogue.Find(address);
    if (!asset || asset->kind != "sprite") return {};
    const Value& record = asset->details["sprite"];
    SpriteData data = ReadRecord(record, AddPage(catalogue.FileOf(address), *asset));
    data.name = address;
    // The file is taken as untrimmed: the region covers the whole size, and the pixels start at
    // the page's corner. A 300 × 200 picture at scale 2 has size 150 × 100 and pixels 300 × 200.
    data.region = {{}, data.size};
    data.pixels = {{}, data.size * record["scale"].AsFloat(1)};
    return Sprite(std::make_shared<SpriteData>(std::move(data)));
}

Sprite Pictures::Find(std::string_view address) {
    Sprite found = Look(address);
    // A page enters `found_` once in its life, however many of its pictures are found; blanks have
    // texture -1 and no page.
    if (found && found->texture >= 0)
        if (Page& page = pages_[static_cast<size_t>(found->texture)]; !std::exchange(page.isFound, true))
            found_.push_back(found->texture);
    return found;
}

Sprite Pictures::Look(std::string_view address) {
    if (auto known = known_.find(address); known != known_.end()) return known->second;
    std::string whole(address);
    Sprite found;
    // Without content every address gives a blank of 100 × 100, so nothing is a miss. The name is
    // the part after the last slash, or the whole address when there is none, as npos + 1 wraps to
    // 0.
    if (App::Current().Options().content.empty()) {
        SpriteData blank;
        blank.name = whole.substr(whole.rfind('/') + 1);
        blank.size = blank.region.size = {100, 100};
        found = Sprite(std::make_shared<SpriteData>(std::move(blank)));
    } else if (found = ReadSingle(whole); !found) {
        size_t slash = whole.rfind('/');
        // ReadAtlas enters all pictures of the atlas into `known_`, so the second search can
        // succeed.
        if (slash != std::string::npos && ReadAtlas(whole.substr(0, slash)))
            if (auto now = known_.find(address); now != known_.end()) return now->second;
    }
    return known_[whole] = found;  // a miss is kept, too
}

void Pictures::TellMiss(std::string_view address) {
    if (told_.emplace(address).second)
        Log::Error("Picture", std::string(address) + ": there is no such picture");
}

Sprite Sprite::Find(std::string_view address) {
    Sprite found = Get<Pictures>().Find(address);
    if (!found) Get<Pictures>().TellMiss(address);
    return found;
}

void FieldTraits<Sprite>::Read(Sprite& field, const Value& from, FieldContext& context) {
    field = {};
    if (from.IsNothing() || from == Value("")) return;
    if (!fields::Expect(from.IsText(), "the name of a picture", from, context)) return;
    // Asks Pictures directly, not Sprite::Find, so that a miss is reported through the context
    // with its field and not in the log as well.
    field = Get<Pictures>().Find(from.GetText());
    if (!field) context.Error("there is no picture '" + from.GetText() + "'");
}

}  // namespace engine
