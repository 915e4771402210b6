/*
 * Closes a season that has run out and opens the present one. EndSeasons compares the stored
 * season index with the clock; when they differ, it writes the old season's result and rewards
 * into the players' records, names a champion, clears the scores, saves, and then sends the news.
 * Both rankings are taken before the scores are cleared.
 */
#include <algorithm>
#include <array>
#include <limits>

#include "data/stages/StagesData.h"
#include "local/cloud/LocalCloud.h"
#include "local/gameserver/GameServer.h"
#include "local/time/TimeServer.h"
#include "online/gameserver/PacketFields.h"

// A season of the time attack lasts from Monday to Monday; one always runs.
namespace Kazven {

using engine::DateTime;
using engine::TimeSpan;

namespace {

constexpr int64_t Week = 7 * TimeSpan::TicksPerDay;

DateTime BeginOf(int64_t season) { return DateTime::Of(2024, 1, 1)->AddDays(7 * (season - 1)); }
// Whole weeks since season 1 began, plus one: on 10 January 2024 nine days have passed, 9 / 7
// gives 1, so it is season 2.
int64_t SeasonAt(DateTime time) { return (time.ticks - BeginOf(1).ticks) / Week + 1; }

// The values go in by position, so their order has to match MPChaserChampionInfo.
MPChaserChampionInfo Champion(const PKUserInfoBase& profile, double score) {
    return {profile.userUUID,          profile.userNick,  profile.portrait_key, false,
            profile.accountLevel,      profile.guildName, profile.decks,        score,
            profile.portrait_frame_key};
}

}  // namespace

MPChaserServerInfo GameServer::SeasonInfo() const {
    MPChaserServerInfo info;
    info.chaserState = EChaserState::ING;
    info.seasonIndex = season_.index;
    info.seasonStartTicks = BeginOf(season_.index).ticks;
    // Seasons adjoin without a gap, so one tick ends this season and begins the next.
    info.seasonEndTicks = info.nextSeasonStartTicks = BeginOf(season_.index + 1).ticks;
    info.prevSeasonChampion = season_.champion;
    return info;
}

// Also those that have ended while nobody was there. All of it is stored together, and only then told: who is
// stopped before that settles the season anew.
void GameServer::EndSeasons() {
    int64_t present = SeasonAt(engine::Get<TimeServer>().Now()), ended = season_.index;
    if (ended == present) return;
    std::map<std::string, std::vector<MPPostBoxData>> rewards;
    // With index 0 there is no earlier season to settle; the champion and the new season are still
    // set below.
    if (ended != 0) {
        std::vector<Ranked> ranking = Ranking(eRankingType::CHASER, ended);
        for (auto& [uid, player] : players_) {
            MPChaserUserInfo& record = player.season;
            // Matched by the address of the profile, not its content. A player who is not in the
            // ranking gets place 0, and so no reward.
            auto own = std::ranges::find(ranking, &player.profile, &Ranked::profile);
            int64_t place = own == ranking.end() ? 0 : own - ranking.begin() + 1;
            record.prevSeasonIndex = ended;
            record.prevBestScore = record.bestScore;
            record.prevRanking = place;
            record.prevPer = PerCentUpTo(place, ranking);
            if (place > 0) rewards[uid] = Reward(player, place);
        }
    }
    // After a long absence this is not the season settled above: with 5 stored and 8 present, the
    // records name season 5, but the champion comes from 7. front() needs at least one entry.
    std::vector<Ranked> last = Ranking(eRankingType::CHASER, present - 1);
    season_ = {present, Champion(*last.front().profile, last.front().score)};
    for (auto& [uid, player] : players_) {
        player.season.seasonIndex = present;
        player.season.bestScore = 0;
    }
    SaveAll();

    for (const auto& [uid, player] : players_) {
        if (auto posts = rewards.find(uid); posts != rewards.end()) Tell(uid, posts->second);
        PKResUpdateChaser season;
        season.errorCode = ERROR_CODE::SUCCESS;
        season.chaserServerInfo = SeasonInfo();
        Push(uid, ePACKETID::CHASER_UPDATE, WritePacket(season));
        PKResUpdateChaserUser record;
        record.errorCode = ERROR_CODE::SUCCESS;
        record.chaserUserInfo = player.season;
        Push(uid, ePACKETID::CHASER_USER_UPDATE, WritePacket(record));
    }
}

// The rows of rewards begin with the first place and name the last one that each is for only in their titles.
std::vector<MPPostBoxData> GameServer::Reward(Player& player, int64_t place) {
    static constexpr std::array<int64_t, 5> LastPlaces{1, 10, 100, 1000, std::numeric_limits<int64_t>::max()};
    const auto& rows = Data::StagesData::Instance()->timeAttackSeasonRewardInfoList;
    // Finds the first last place that is not below this one: place 1 gives row 0, place 10 row 1,
    // place 11 row 2. The maximum at the end catches everyone after 1000.
    auto row = static_cast<size_t>(std::ranges::lower_bound(LastPlaces, place) - LastPlaces.begin());
    std::vector<MPPostBoxData> posts;
    if (row >= rows.size()) return posts;
    for (const Data::Reward& reward : rows[row].rewards) {
        MPPostBoxData post;
        post.itemKey = reward.id;
        post.itemCount = reward.count;
        post.title = "Script/TIMEATTACK_SEASON_REWARD";
        post.desc = rows[row].str_rank_key;
        Keep(player, post);
        // Keep gets a copy, so whatever it sets can be seen only in the player's list.
        posts.push_back(player.posts.back());
    }
    return posts;
}

}  // namespace Kazven
