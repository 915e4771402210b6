#include "screens/menus/kzNotify.h"

#include "data/framework/ResHelper.h"
#include "data/profile/SettingData.h"
#include "engine/core/Log.h"
#include "engine/data/Value.h"

namespace Kazven::Data {

namespace {

std::string AddressOf(ESelectLanguage language) {
    switch (language) {
        case ESelectLanguage::KOR: return "IngameNotice/Notify_ko.json";
        case ESelectLanguage::ENG: return "IngameNotice/Notify_en.json";
        case ESelectLanguage::JA: return "IngameNotice/Notify_ja.json";
        case ESelectLanguage::ZH_CH: return "IngameNotice/Notify_zh-ch.json";
        case ESelectLanguage::ZH_TW: return "IngameNotice/Notify_zh-tw.json";
    }
    return "";
}

engine::Task<> Download(std::function<void(const kzNotify&)> callback) {
    std::string address = AddressOf(SettingData::Language());
    engine::AssetText text = co_await AssetCatalogManager::GetAssetAsync(address);
    if (!text) co_return;
    auto parsed = engine::ParseJson(*text);
    AssetCatalogManager::ReleaseAsset(address);
    if (!parsed) {
        engine::Log::Error("Notices", address + " is no JSON");
        co_return;
    }
    kzNotify notify;
    for (const engine::Value& notice : (*parsed)["Notis"].GetList()) {
        kzNotifyInfo& info = notify.Notis.emplace_back();
        info.title = notice["title"].AsText();
        for (const engine::Value& line : notice["message"].GetList()) info.message.push_back(line.AsText());
    }
    if (callback) callback(notify);
}

}  // namespace

void kzNotifyDownloadManager::DownloadNotify(std::function<void(const kzNotify&)> callback) {
    Download(std::move(callback)).Detach();
}

}  // namespace Kazven::Data
