namespace ZorvGame;

/// <summary>The events of the fight game's bus, with the payload that each carries. Animation events store these numbers.</summary>
enum FG_GameEvent
{
    StartGame = 0,                  // StartGamePara
    ShowTips = 1,                   // the text
    CameraEvent = 2,                // skill id
    GameOver = 3,                   // true if the battle was won
    PlayTimeline = 4,               // timeline id
    TimelineEnd = 5,                // timeline id
    MiniMapInfo = 6,
    MapAreaGuard = 7,               // object[] { bool, the master player }
    EventID = 8,                    // level event id
    CanShowWeakGuide = 9,
    TimelineEvent = 10,             // timeline event id
    CreateBoss = 11,
    BossDead = 12,                  // monster id of the last boss
    BossHPChanged = 13,
    BossShowCast = 14,              // Hashtable: "time" in seconds, the caster's "id"
    BossCastInterrupt = 15,         // unique id of the monster; 0 for other casters
    PauseGame = 16,                 // true when pausing
    MasterDead = 17,                // the master player
    PlayerDead = 18,                // the player
    PlayerAIReScan = 19,            // unique id of the selected monster
    ExitFightGame = 20,
    AssetBundle_Unload = 21,        // the bundle
    StartArchive = 22,              // GameArchiveLoadInfo
    StartArena = 23,                // StartGamePara
    SkipArena = 24,
    EditClient_GameStart = 25,
    EditClient_OnMapLoaded = 26,
}
