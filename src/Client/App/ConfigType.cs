namespace Client.App;

/// <summary>The local settings. The names are the keys in config.json, and a new file lists them in this order.</summary>
enum ConfigType
{
    DeviceType = 0,
    DeviceConfigVersion = 1,
    SoundOn = 2,
    MusicOn = 3,
    LanguageId = 4,
    URL_TYPE = 5,
    VERSION = 6,
    Account = 7,
    IsAccountReplaced = 8,
    USE_QUICK_LOGIN = 9,
    QUICK_LOGIN_KEY = 10,
    LastUid = 11,
    MetaVersion = 12,
    MetaVersionDict = 13,
    AccountUsername = 14,
    AccUid = 15,
    PU = 16,
    LoginFlag = 17,
    NewAccountSysTem = 18,
    GameLoginWay = 19,
    PrivacyNotify = 20,
    UiSettingChoose = 21,
    ConsentFlowEnabled = 22,
    DeepLink = 23,
    HasShownCmp = 24,
    LastShowCmpTime = 25,
    LocalHostPortString = 26,
}
