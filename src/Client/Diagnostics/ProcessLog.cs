namespace Client.Diagnostics;

// The numbers of the process log (LogManager.CBLogProcess), by which the game's operators count how far clients come.

enum SDK_LOG_PROCESS { FACEBOOK_INIT = 4, FIREBASE_INIT = 5, MAXSDK_INIT = 6, LOADING = 7 }

enum SDK_LOG_SUCCESS { FAIL, SUCCESS }

enum SDK_LOG_FACEBOOK_INIT_STEP { START = 0, INITED = 100, ACTIVATED = 200 }

enum SDK_LOG_FACEBOOK_INIT_FAIL_REASON { Unknown, HAS_INITED }

enum SDK_LOG_FIREBASE_INIT_STEP { START = 0, SUCCESS = 100 }

enum SDK_LOG_FIREBASE_INIT_FAIL_REASON { Unknown, DEPENDENCY_NOT_AVAILABLE }

enum SDK_LOG_MAXSDK_INIT_STEP { START = 0, SUCCESS = 100, HAS_INIT = 200 }

enum SDK_LOG_MAXSDK_INIT_FAIL_REASON { Unknown }

/// <summary>The steps from MainInit to InitScene are for scripts to report.</summary>
enum SDK_LOG_LOADING_STEP
{
    START = 0, BUGLY = 100, CHECK_URL = 200, INIT = 300, MAINTAIN = 400, MAXSDK = 500,
    CMP_START = 550, PRIVACY_START = 551, NO_PRIVACY_START = 552, CMP = 600, PRIVACY = 700, NO_PRIVACY = 800,
    META_DOWNLOAD = 1000, RESOURCE_DOWNLOAD = 1100, FIGHT = 1200, LUA = 1400,
    MainInit = 1700, DataInit = 1800, MainInitData = 1900, MainInitUserData = 2000, FinishPreNetRequest = 2100, InitScene = 2200,
    LOGIN = 2300, FINISH = 2400,
}
