// Every tunable value of the game: type, name, built-in value, and the remote keys that can replace it, the first that
// has a value wins. Times are in seconds, places and sizes in units of the game's world, unless a row says otherwise.
// Switches are on from 1.
//
// clang-format off: this file is a table, included with several meanings of CONSTANT.

// --- Notes and their timing
CONSTANT(float, DEFAULT_NOTE_SPEED, 6.25f, "DBSPEED")
CONSTANT(float, NOTE_SIZE, 1.6f, "DBSIZE")
CONSTANT(float, NOTE_TOUCH_RANGE, 1.5f, "OBOXT")         // how far from the tap line a note can be hit, at the default speed
CONSTANT(float, MAX_TOUCH_AREA_SCALE, 2, "MAXMTTAREA")   // faster notes can be hit from further away, up to this factor
CONSTANT(int, MAX_LONG_NOTE_SEGMENTS, 3, "MAXHLNC")
CONSTANT(float, SAME_LANE_NOTE_GAP, 0.01f, "TIMEB2NCI")  // a note of the player that follows sooner in its lane is dropped
CONSTANT(float, OPPONENT_NOTE_MIN_GAP, 0.5f, "MINTSOAMN")  // an opponent's note that follows sooner is not shown
CONSTANT(float, MUSIC_START_DELAY, 0, "DTPMUSIC")        // this and the next delay every note, for devices that play sound
CONSTANT(float, NOTE_TIME_DELAY, 0, "DTCDEF")            // later than they say
CONSTANT(int, COUNTDOWN_BEATS, 4, "NUMBCFCHAR")          // beats without a hit before the camera turns to the other singer
CONSTANT(float, VOICE_BPM_DELTA_BEFORE, 0.2f, "VOICEBEFORE")  // how long a voice is heard around its notes,
CONSTANT(float, VOICE_BPM_DELTA_AFTER, 0.5f, "VOICEAFTER")    // on stages that don't say

// --- Tap lines and camera
CONSTANT(float, TAP_LINE_Y, -2.9f, "LINEPOSY")           // the player chooses between these three heights
CONSTANT(float, TAP_LINE_Y_LOW, -3.9f, "LINEPOSYLOW")
CONSTANT(float, TAP_LINE_Y_HIGH, -1.9f, "LINEPOSYHI")
CONSTANT(float, TOP_TAP_LINE_Y, 3.8f, "PLINEPOSY")       // for notes that travel upwards
CONSTANT(float, TWO_PLAYER_TAP_LINE_Y, 4.2f, "TBLINEPY", "TFLINEPY")  // one line here, the other as far below the middle
CONSTANT(float, SHOOTING_TAP_LINE_Y, -2.2f)
CONSTANT(float, MIN_CAMERA_ASPECT, 0.6f)                 // narrower screens see more height, not less width
CONSTANT(float, DEFAULT_CAMERA_WIDTH, 3.2f, "CAMDEFWITH")
CONSTANT(float, MIN_FOCUS_CHANGE_TIME, 1, "MINTCF")      // between two turns of the camera
CONSTANT(float, TWO_PLAYER_MIN_FOCUS_CHANGE_TIME, 0.5f, "TBMINTCF", "TFMINTCF")
CONSTANT(float, TWO_PLAYER_MIN_FOCUS_CHANGE_DISTANCE, 0.5f, "TBMINDCF", "TFMINDCF")

// --- Health, revival and difficulty
CONSTANT(int, MAX_HEALTH, 30, "MAXHEL")
CONSTANT(int, HEALTH_INCREASE_RATIO, 1, "HINSAM")
CONSTANT(int, DEFAULT_HP_DAMAGE, 1, "HDCSAM")
CONSTANT(float, HP_BONUS_BY_LONG_NOTE_RATIO, 1)
CONSTANT(int, MAX_REVIVALS, 2, "NUMREVIVAL")             // in one play
CONSTANT(int, FREE_REVIVAL_MAX_PLAYS, 3, "TIMEPGFR")
CONSTANT(int, FREE_REVIVAL_MAX_SECONDS, 5, "TIMEPSFR")
CONSTANT(float, REVIVAL_REWIND_TIME, 2, "TIMEMRBAR")     // the music goes back by this
CONSTANT(float, REVIVAL_SHIELD_TIME, 3, "TIMEUDAR")      // in which the player can't lose
CONSTANT(int, HELL_ENEMY_DAMAGE, 2, "HELLMED")           // these three make a stage ready for the highest difficulty
CONSTANT(int, HELL_MIN_HP_REMAIN, 5, "HELLMEDMH")
CONSTANT(int, HELL_MIN_SPEED, 3, "HELLMMINS")
CONSTANT(float, BOOST_HEALTH_FACTOR, 2)
CONSTANT(float, BOOST_SPEED_DOWN_FACTOR, 0.8f)
CONSTANT(float, BOOST_SPEED_UP_FACTOR, 2)
CONSTANT(int, DEFAULT_DIFFICULTY, 1, "DGDMODE")          // a DifficultMode

// --- Weeks, modes and screens
CONSTANT(int, MAX_WEEKS_IN_GAME, 100000, "MAXWSIGAME")
CONSTANT(int, WEEK_SORT_ORDER, 123456789, "SDWEEKSRT")   // each digit is a week, counted from 1, in the order of the song list
CONSTANT(int, TWO_PLAYER_UNLOCK_WEEK, 0, "TBMUW", "TFMUW")  // the weeks that open the other modes
CONSTANT(int, NOTE_UP_UNLOCK_WEEK, 0, "NUMUW")
CONSTANT(int, CHALLENGE_UNLOCK_WEEK, 0, "CHMUW")
CONSTANT(int, SKYLANE_UNLOCK_WEEK, 0, "SLMUW", "THMUW", "SKMUW")
CONSTANT(int, SHOOTING_UNLOCK_WEEK, 0, "SGMUW")
CONSTANT(int, CHARACTER_TEST_UNLOCK_WEEK, -1, "CTMUW")
CONSTANT(int, UNLOCK_WEEK_WITH_ADS, 1, "UNLOCKWEEK")     // 0: an advert only lets a locked week be tried
CONSTANT(int, MODE_SELECT_VARIANT, 2, "MODESELECT3")     // 0: each selection screen is a scene of its own
CONSTANT(int, GAME_RESULT_VARIANT, 1, "GAME_RESULT")
CONSTANT(int, FIRST_LAUNCH_TO_GAME, 1, "IGTSGIFT")       // the first start leads straight into a song
CONSTANT(std::string, TUTORIAL_SONG_ID, "", "TUTOSID")   // this one
CONSTANT(int, SHOW_OPPONENT_NOTES_IN_TUTORIAL, 1, "ISOPNINTU")
CONSTANT(int, MAP_ANIMATIONS_OUTSIDE_STORY, 1, "ISASEIF")
CONSTANT(int, SHOW_CHARACTERS, 1, "ISSHOWCHAR")
CONSTANT(int, SHOW_CHARACTER_SELECT_BUTTON, 1, "ISSHCHSELEC")
CONSTANT(int, LOCK_NOTE_UP_SONGS, 1, "ISLOCKNTUP")
CONSTANT(int, LOCK_SWAP_CHARACTER, 1, "ISLKSWCH")
CONSTANT(int, RECOMMEND_SONGS_ON_RESULT, 1, "ERSONGIR")
CONSTANT(int, XMAS_WEEK_CLEAR, 1, "EVENT_XMAS")
CONSTANT(std::string, DEFAULT_UNLOCKED_CHARACTERS, "bf,zirovu,Revized", "UNLOCKCID")  // ids; the first is who the player starts with
CONSTANT(int, IS_LOGIN_BONUS_ENABLED, 1, "ISLOGINBE")
CONSTANT(int, IS_REWARD_ACHIEVEMENT_ENABLED, 1, "ISRAE")
CONSTANT(float, LOADING_ANIM_TIME, 0.1f, "ANIMTIME")     // between the loading overlay and what it covers
CONSTANT(float, VIDEO_LOAD_WAIT, 5, "TIMEYTLOAD")        // before a song goes on without its video

// --- Further modes
CONSTANT(float, FOOD_SEGMENT_TIME, 30, "TIMEFOODS")      // the part of a song that is played
CONSTANT(int, FOOD_MAX_HEALTH, 100, "MAXHLFS")
CONSTANT(int, FOOD_HEALTH_BASE, 3, "DFHTHINCF")
CONSTANT(float, CHARACTER_TEST_SEGMENT_TIME, 45, "TIMECTS")
CONSTANT(int, CHARACTER_TEST_LANE_PITCH_STEP, 6, "OMNIW")
CONSTANT(float, CHARACTER_TEST_SEEK_LEAD, 0.4f, "OTMUMT")
CONSTANT(float, CHARACTER_TEST_PAUSE_OVERLAP, 0.1f, "OPTPY")
CONSTANT(float, CHARACTER_TEST_VOICE_GAP, 0, "OTTOBFV")
CONSTANT(int, TWO_PLAYER_GAUGE_TOTAL, 200)               // what a player's notes are worth together
CONSTANT(int, TWO_PLAYER_PERFECT_BONUS_MAX, 5)

// --- What players can replace by their own choice
CONSTANT(int, CUSTOM_MAP_OR_SONG_ENABLE, 1, "CUSTOMMOS")  // one of these four
CONSTANT(int, CUSTOM_DISABLED, 0)
CONSTANT(int, CUSTOM_MAP_AND_SONG, 1)
CONSTANT(int, CUSTOM_MAP_ENABLE, 2)
CONSTANT(int, CUSTOM_SONG_ENABLE, 3)
CONSTANT(int, CUSTOM_HEALTH_BAR_ENABLE, 1, "CHEALTHBARE")
CONSTANT(int, CUSTOM_TOUCH_EFFECT_ENABLE, 1, "CTOUCHEFFE")
CONSTANT(int, CUSTOM_COMBO_TEXT_ENABLE, 1, "CCOMBOTE")
CONSTANT(int, CUSTOM_SONG_OPTION_ENABLE, 0, "CSONGOE")   // the song list shows its second kind of row

// --- Coins, prices and unlocking
CONSTANT(int, IS_COIN_SYSTEM_ENABLED, 1, "ICOINSE")
CONSTANT(int, DEFAULT_PLAYER_COIN, 100)                  // what a new player has
CONSTANT(int, SONG_COIN_BONUS, 5, "NCOINBES")            // for a song that is won, where the song doesn't say
CONSTANT(int, SHOOTING_COIN_BONUS, 5, "NCOINBESSG")
CONSTANT(int, SKYLANE_COIN_BONUS, 5, "NCOINBESSL", "NCOINBESTH", "NCOINBESSK")
CONSTANT(int, CHALLENGE_COIN_BONUS, 15, "NCOINBESC")
CONSTANT(int, CHARACTER_TEST_COIN_BONUS, 5, "NCOINBESCT")
CONSTANT(int, WEEK_CLEAR_COIN_PER_SONG, 8, "NCOINBESWC")
CONSTANT(int, SONG_UNLOCK_COIN_BASE, 120, "NCOINUES")    // every so many songs one costs coins, and each more than the last
CONSTANT(int, SONG_UNLOCK_COIN_STEP_SONGS, 5, "NSBSMUBC")
CONSTANT(int, SONG_UNLOCK_COIN_STEP, 60, "NCIFESNU")
CONSTANT(int, CHARACTER_UNLOCK_COIN_BASE, 180, "NCUCHARD")  // the same for characters
CONSTANT(int, CHARACTER_UNLOCK_COIN_STEP_CHARACTERS, 3, "NCBCMUBC")
CONSTANT(int, CHARACTER_UNLOCK_COIN_STEP, 100, "NCIFECNU")
CONSTANT(float, COIN_BOOST_RATE, 3, "COINBRBA")          // an advert multiplies a reward by this
CONSTANT(int, COIN_ADS_ENABLE, 1, "GMCOINBAE")           // coins for watching an advert,
CONSTANT(int, COIN_ADS_AMOUNT, 10, "NCOINGMBA")          // so many each time,
CONSTANT(int, COIN_ADS_PER_DAY, 10, "NTGMCBAPD")         // so many times a day
CONSTANT(int, ADS_TO_UNLOCK_SONG, 0, "NATUSONG")         // 0: songs are not locked
CONSTANT(int, STARS_TO_UNLOCK_SONG, 3, "NSTUSONG")
CONSTANT(int, SONG_UNLOCK_MODE, 0, "CUSWPSM")            // 1: going on in the story unlocks songs for free play
CONSTANT(int, LAST_UNLOCKED_SONGS_MAX, 2)

// --- Online services and downloads
CONSTANT(int, IS_CALL_API_REQUEST, 0, "ISCLLAPI")        // 0: the game talks to none of its servers
CONSTANT(int, USE_BACKUP_SERVER, 0, "ISUSEBSER")
CONSTANT(std::string, RESOURCE_MANAGER_BUNDLE_URL, "", "CHACU")  // an empty address: nothing is loaded from there
CONSTANT(std::string, HEALTH_BAR_COLLECTION_URL, "", "HEACU")
CONSTANT(std::string, NOTE_COLLECTION_URL, "", "NOTCU")
CONSTANT(std::string, TOUCH_EFFECT_COLLECTION_URL, "", "TOUEU")  // on the host of this installation, see GameConstants.cpp
CONSTANT(std::string, COMBO_TEXT_COLLECTION_URL, "", "CBTCU")
CONSTANT(std::string, CLOUD_SONG_DATA_URL, "", "SONGDTURL")
CONSTANT(std::string, CLOUD_SONG_DATA_ADS_URL, "", "SONGDTAURL")
CONSTANT(int, DOWNLOAD_CLOUD_SONG_DATA, 0, "ETLSD")
CONSTANT(int, DOWNLOAD_CLOUD_SONG_DATA_ADS, 0, "ETLSDA")
CONSTANT(int, SONG_DATA_WAIT_TIME, 10)                   // how long the home screen waits for it
CONSTANT(int, SONG_DATA_CACHE_HOURS, 48, "NHEXSONG")
CONSTANT(int, SONG_DATA_ADS_CACHE_HOURS, 48)
CONSTANT(int, CACHED_ITEM_HOURS, 72, "NHEDD")
CONSTANT(int, USE_ASSET_DELIVERY, 0, "EGABL")
CONSTANT(int, ASSET_DELIVERY_END_WHEN_IDLE, 1, "GABDG")
CONSTANT(int, SHOW_SONG_DOWNLOAD_BUTTON, 0, "EDSONGBTN")
CONSTANT(int, SHOW_CHARACTER_DOWNLOAD_BUTTON, 0, "EDCHARBTN")
CONSTANT(std::string, AD_SONG_FALLBACK_URL, "", "DSONGATU")

// --- Adverts. An empty unit id leaves the one of AdsData in force.
CONSTANT(std::string, AD_UNIT_BANNER, "", "ADSBANNER")
CONSTANT(std::string, AD_UNIT_INTERSTITIAL, "", "ADSFULLID")
CONSTANT(std::string, AD_UNIT_REWARDED, "", "ADSREWARD")
CONSTANT(std::string, AD_UNIT_REWARDED_INTERSTITIAL, "", "ADSREFULL")
CONSTANT(std::string, AD_UNIT_APP_OPEN, "", "ADSOPENID")
CONSTANT(float, ADS_VOLUME, 0.5f, "ADSVOLUME")
CONSTANT(int, MIN_PLAYS_FOR_SCENE_ADS, 2, "TPGSCSA")     // starts of the game before a scene change shows one
CONSTANT(int, MIN_SONG_PLAYS_FOR_INTERSTITIAL, 0, "NTPGCSADS")
CONSTANT(int, INTERSTITIAL_INTERVAL_SHORT, 5, "TBTAVIDEO")   // at the main places,
CONSTANT(int, INTERSTITIAL_INTERVAL_LONG, 60, "TBTAVIDEO2")  // and everywhere else
CONSTANT(int, AD_EXPIRE_MINUTES, 60, "ADMOBAEM")
CONSTANT(int, BANNER_IN_GAME, 0, "ISBINGAME")
CONSTANT(int, MIN_SONG_PLAYS_FOR_GAME_BANNER, 20, "NUMLVSBING")
CONSTANT(int, MIN_PLAYS_FOR_APP_OPEN_ADS, 5, "NTPGCSOADS")
CONSTANT(int, APP_OPEN_AD_MIN_INTERVAL, 10, "TBNAAAOA")  // since the last advert of any kind
CONSTANT(int, MAX_APP_OPEN_ADS, 1, "NTSAOD")             // in one run
CONSTANT(int, APP_OPEN_AD_WAIT, 1, "TIMEWLAOA")          // how long the home screen waits for it
CONSTANT(int, REPLAY_DIALOG_TYPE, 0, "REPLDLGTYPE")
CONSTANT(int, SHOW_CLOUD_BANNERS, 1, "ISSHADSPU")        // banners for our own things
CONSTANT(int, BANNERS_FROM_SERVER, 0, "UNAB")
CONSTANT(int, BANNERS_FROM_REMOTE_CONFIG, 0, "ISGBANNERFU")
CONSTANT(int, CLOUD_BANNER_EXPIRE_HOURS, 24, "CLADSBNHRS")
CONSTANT(int, SHOW_FULLSCREEN_CLOUD_BANNER, 1, "CLADSBNFEN")

// --- Settings before the player changes them
CONSTANT(int, DEFAULT_TAP_AREA_POSITION, 1, "TAPPOSSET")  // 0 low, 1 middle, 2 high
CONSTANT(int, DEFAULT_NOTE_DIRECTION, 0)
CONSTANT(int, DEFAULT_QUALITY, 2, "DEFQLTLV")
CONSTANT(std::string, DEFAULT_GUN_ID, "gun-1")
CONSTANT(std::string, DEFAULT_LAST_SONG_ID, "")
CONSTANT(int, ADJUST_LATENCY_ENABLE, 1, "ALACENTYE")     // wireless headphones have a delay of their own
CONSTANT(int, LATENCY_STEP_MS, 10)
CONSTANT(int, MAX_LATENCY_MS, 1000, "MLATIME")
CONSTANT(float, DEFAULT_BLUETOOTH_LATENCY_MS, 400, "DLATENCYBT")
CONSTANT(int, SETTING_LANGUAGE_ENABLE, 1, "SLANGUAGEE")  // 0: everything stays English

// --- Notices, links and colours
CONSTANT(std::string, GAME_VERSION, "4.4.0")
CONSTANT(std::string, CONTACT_ADMIN_COUNTRIES, "CN", "COUNTRYNCA")  // codes, between commas
CONSTANT(std::string, NEW_VERSION_WEEK_IDS, "", "WEEKIDHNV")        // ids, between commas
CONSTANT(std::string, NEW_VERSION_MESSAGE, "We have new version of {song_name} of {week_name}, do you want to try?", "NEWVGDM")
CONSTANT(std::string, NEW_VERSION_GAME_URL, "", "NEWVGURL")
CONSTANT(int, FORCE_UPDATE_ENABLED, 0, "ISSFUWCW")
CONSTANT(int, FORCE_UPDATE_WEEKS, -1, "NWEEKCWSFU")      // -1: as many as the game has
CONSTANT(std::string, FORCE_UPDATE_URL, "", "NEWVGFUURL")
CONSTANT(std::string, PRIVACY_POLICY_URL, "", "POLICYURL")
CONSTANT(std::string, STORE_LINK, "")  // where players rate the game; without it, nobody is asked to
CONSTANT(std::string, COMMUNITY_LINK, "", "CSDISU")
CONSTANT(std::string, SOCIAL_PAGE_LINK, "", "CSFBU")
CONSTANT(std::string, SHORT_VIDEO_LINK, "", "CSTTU")
CONSTANT(std::string, VIDEO_CHANNEL_LINK, "", "CSYTU")
CONSTANT(Color, TAB_ACTIVE_TEXT_COLOR, FromBytes(160, 221, 255), "maColor")

// --- What nothing reads yet
CONSTANT(int, NETWORK_CHECK_MODE, 0)
CONSTANT(float, CONSENT_UPDATE_ENABLE, 0, "GDPRENABLE")
CONSTANT(int, NTPGCSRATE, 2, "NTPGCSRATE")
CONSTANT(int, MNBGEN, 16, "MNBGEN")
CONSTANT(int, CTSBTCHPL, 16, "CTSBTCHPL")
CONSTANT(float, MINDCF, 1, "MINDCF")
CONSTANT(float, MTSMN, 0.035f, "MTSMN")
CONSTANT(float, MTMNCL, 0.08f, "MTMNCL")
CONSTANT(float, TBDBSPEED, 5, "TBDBSPEED")
CONSTANT(int, ISLDADSSG, 1, "ISLDADSSG")
CONSTANT(int, NCOINBESTB, 5, "NCOINBESTB")
CONSTANT(Color, disColor, FromBytes(0x6B, 0x6B, 0x6B), "disColor")
CONSTANT(Color, brColor, FromBytes(160 + 140, 221 + 70, 255 + 110), "brColor")
CONSTANT(Color, buColor, FromBytes(0, 0, 0), "buColor")
CONSTANT(Color, daColor, FromBytes(160 - 140, 221 - 70, 255 - 110), "daColor")
