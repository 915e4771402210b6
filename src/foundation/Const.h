#pragma once

#include <string_view>

namespace Kazven {

// Limits, costs, keys and names that rules share. What only one rule needs may stand beside it.
namespace Const {

// Frame rate
inline constexpr int TARGET_FRAME_RATE = 60;

// Save keys
inline constexpr std::string_view SAVEKEY_PET = "pets";
inline constexpr std::string_view SAVEKEY_WITCH = "witchs";
inline constexpr std::string_view SAVEKEY_DECK = "decks";
inline constexpr std::string_view SAVEKEY_EQUIP = "equips";
inline constexpr std::string_view SAVEKEY_ITEM = "items";
inline constexpr std::string_view SAVEKEY_STAGE = "stages";
inline constexpr std::string_view SAVEKEY_USER = "userdatas";
inline constexpr std::string_view SAVEKEY_QUEST = "quests";
inline constexpr std::string_view SAVEKEY_POST = "posts";
inline constexpr std::string_view SAVEKEY_TOTALEVENT = "totalevents";
inline constexpr std::string_view SAVEKEY_LAB = "Labs";
inline constexpr std::string_view SAVEKEY_COLLECTION = "Collection";

// Battle and waves
inline constexpr int MIN_DMG = 1;  // that defence leaves
inline constexpr int STAGE_CLEAR_REWARD_ITEM_KIND = 4;
inline constexpr float STAGE_PROGRESS_WAIT_TIME = 16.0f;
inline constexpr float STAGE_PROGRESS_WAIT_Kill = 40.0f;
inline constexpr float ASPD_LIMIT = 0.3f;  // least factor on the time between shots

// Pets, skills, monsters
inline constexpr int MAX_PET = 5;
inline constexpr int MAX_SKILL = 2;
inline constexpr int MAX_DRAGON_LV = 2000;
inline constexpr int MAX_WITCH_EQUIPMENT_COUNT = 3;
inline constexpr int PET_MAX_EVOLUTION_STEP = 10;
inline constexpr int MAX_MONSTER_SKILL = 6;
inline constexpr int MAX_MONSTER_SKILL_PASSIVE = 2;
inline constexpr int MAX_MONSTER_DIFFICULTY = 5;

// Slots of the witch's skeleton
inline constexpr std::string_view WITCH_SLOT_STAFF = "broom";
inline constexpr std::string_view WITCH_SLOT_BOOK = "Book";
inline constexpr std::string_view WITCH_SLOT_BOOK_PAGE = "Book_page";

// Equipment and tower
inline constexpr int EQ_WEAPON_MAX_GRADE = 29;
inline constexpr int MAX_TOWER_BUFF_STACK = 20;
inline constexpr float TOWER_BUFF_VALUE = 0.01f;  // for each defeat

// Summon costs
inline constexpr int SUMMON_FIX_COUNT = 150;  // pulls until rank L is certain
inline constexpr int DIA_COST_ONE = 300;      // for each pet
inline constexpr int SUMMON_EQUIP_TICKET_COST = 1;
inline constexpr int SUMMON_EQUIP_DIA_COST = 100;
inline constexpr int PICKUP_SUMMON_FIX_CNT = 150;
inline constexpr int PICKUP_SUMMON_TICKET_COST = 1;
inline constexpr int PICKUP_SUMMON_DIA_COST = 500;

// Laboratory, expedition
inline constexpr int LAB_ALCHEMY_COST = 1000;
inline constexpr int MAX_EXPEDITION_ITEM_CNT = 6;
inline constexpr int MAX_EXPEDITION_FREE_CHANGE_CNT = 6;
inline constexpr int EXPEDITION_FORCE_REWARD_COST = 100;  // diamonds an hour

// Dungeons, time attack
inline constexpr int DUNGEON_TICKET_DAILY_ADD_CNT = 2;
inline constexpr int DUNGEON_AD_VIEW_LIMIT_CNT = 2;
inline constexpr int TIMEATTACK_AD_VIEW_LIMIT_CNT = 1;
inline constexpr int TIMEATTACK_TICKET_DAILY_ADD_CNT = 1;

// Returning players, events, review
inline constexpr int RETURN_USER_DATE = 30;          // days away
inline constexpr int RETURN_USER_DATE_DISABLE = 10;  // days of offers
inline constexpr int SEVEN_DAY_QUEST_CLEAR_REWARD_MAX = 4;
inline constexpr int EVENT_PASS_STEP_MAX = 10;
inline constexpr int IN_APP_REVIEW_STAGE = 35;

// --- Nothing in the program reads what follows: changing it changes nothing. These are the names and limits that
// --- tables, art and earlier saves go by.

// Data version
inline constexpr int DATA_VERSION = 25;

// Save keys
inline constexpr std::string_view SAVEKEY_REPRESENT = "represent";
inline constexpr std::string_view SAVEKEY_EXPEDITION = "expeditions";
inline constexpr std::string_view SAVEKEY_REWARDSYSTEM = "rewardsystems";
inline constexpr std::string_view SAVEKEY_PASSREWARDS = "passrewards";
inline constexpr std::string_view SAVEKEY_ADVENTDUNGEON = "adventdungeons";
inline constexpr std::string_view SAVEKEY_RANKINGDUNGEON = "rankingdungeons";
inline constexpr std::string_view SAVEKEY_STORYBOOK = "storybook";

// Object tags
inline constexpr std::string_view TAG_PET = "Pet";
inline constexpr std::string_view TAG_WITCH = "Witch";
inline constexpr std::string_view TAG_MONSTER = "Monster";
inline constexpr std::string_view TAG_CANVAS = "Canvas";
inline constexpr std::string_view TAG_VFX = "VFX";
inline constexpr std::string_view TAG_CONTROLLER = "Controller";
inline constexpr std::string_view TAG_CHAR_SHIELD = "Char_Shield";
inline constexpr std::string_view TAG_MON_SHIELD = "Mon_Shield";
inline constexpr std::string_view TAG_CHARACTER = "Character";

// Sorting layers
inline constexpr std::string_view SORTING_VFX = "VFX";
inline constexpr std::string_view SORTING_BULLET = "Bullet";

// Battle and waves
inline constexpr int MAX_WAVE_GROUP = 10;
inline constexpr float WAVE_LIMIT_TIME = 30.0f;
inline constexpr float WAVE_LIMIT_SHOW_TIME = 7.0f;
inline constexpr int STAGE_DROP_ITEM_MAX_COUNT_ADD_STAGE_VALUE = 500;
inline constexpr int POWER_ATK_RATE = 100;
inline constexpr int POWER_HP_RATE = 110;

// Pets, skills, monsters
inline constexpr int RANKING_MAX_DRAGON = 8;
inline constexpr int MAX_DRAGON_PARTS = 5;
inline constexpr int MAX_SKILL_POOL = 2;
inline constexpr int MAX_LORDSKILL = 4;
inline constexpr int MAX_LORD_MACRO_SKILL = 3;
inline constexpr int MAX_DRAGON_OVERPOWER = 20;
inline constexpr int MAX_DRAGON_EQUIPMENT_SLOT = 2;
inline constexpr int PET_RESET_NEED_COST = 10000;
inline constexpr int PET_RESET_NEED_TICKET_COST = 1;
inline constexpr int PET_BASE_MAX_LEVEL = 2000;
inline constexpr int MAX_SYNERGY = 3;

// Scenes
inline constexpr std::string_view SCENE_MAIN = "SceneMain";
inline constexpr std::string_view SCENE_LOGO = "SceneLogo";

// Animation names
inline constexpr std::string_view ANI_KEY_idle = "idle";
inline constexpr std::string_view ANI_KEY_attack = "attack";
inline constexpr std::string_view ANI_KEY_FLY = "fly";
inline constexpr std::string_view ANI_KEY_FLY_FAST = "fly_fast";
inline constexpr std::string_view ANI_KEY_RUN = "run";
inline constexpr std::string_view ANI_KEY_POSE = "Pose";
inline constexpr std::string_view ANI_KEY_DYING = "Dying";
inline constexpr std::string_view ANI_KEY_DYING_VFX_BOSS = "dying_boss";
inline constexpr std::string_view ANI_KEY_DYING_VFX_MONSTER = "dying_common";
inline constexpr std::string_view ANI_KEY_LORD_SKILL_01 = "skill01";
inline constexpr std::string_view ANI_KEY_LORD_SKILL_02 = "skill02";
inline constexpr std::string_view ANI_KEY_GACHA_START = "summon";
inline constexpr std::string_view ANI_KEY_IDLE = "Idle";
inline constexpr std::string_view ANI_KEY_ATTACK = "Attack";
inline constexpr std::string_view ANI_KEY_SKILL = "Skill";
inline constexpr std::string_view ANI_KEY_MOVE = "Move";
inline constexpr std::string_view ANI_KEY_DIE = "Die";
inline constexpr std::string_view SKILL_EVENT_KEY = "CastSkill";

// How monsters come
inline constexpr std::string_view TRIGGER_APPEAR = "Appear";
inline constexpr std::string_view TRIGGER_BASIC = "Basic";

// Language codes
inline constexpr std::string_view LANG_CODE_KO = "ko";
inline constexpr std::string_view LANG_CODE_EN = "en";
inline constexpr std::string_view LANG_CODE_JA = "ja";
inline constexpr std::string_view LANG_CODE_ZHTW = "zh-TW";

// Game speed
inline constexpr float GAMESPEED_NORMAL = 1.0f;
inline constexpr float GAMESPEED_FAST = 1.5f;

// Summon costs
inline constexpr int SUMMON_TICKET_COST_ONE = 1;
inline constexpr int SUMMON_TICKET_COST_FIVE = 5;
inline constexpr int SUMMON_TICKET_COST_TEN = 10;
inline constexpr int DIA_COST_FIVE = 1500;
inline constexpr int DIA_COST_TEN = 3000;

// Witch skills
inline constexpr int COST_WITCH_SKILL_LEVELUP = 5;

// Time attack
inline constexpr int TIME_ATTACK_RANKER_LAST = 100;

// Tables are read from CSV texts.
inline constexpr bool USE_CSV_TABLE = true;

}  // namespace Const

}  // namespace Kazven
