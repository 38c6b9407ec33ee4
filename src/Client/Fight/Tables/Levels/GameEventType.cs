/*
 * Numbers the kinds of level event explicitly, so reordering the names leaves their values
 * unchanged.
 */
namespace ZorvGame;

enum GameEventType
{
    TestEvent = 0,
    SpawnMonster = 1,
    PlayTimeline = 2,
    PatrolSpawnMonster = 3,
    ShowMapAreaObj = 4,
    StopBossAI = 5,
    ExpeditionSpawnMonster = 6,
    MonsterAiActive = 30,
    SceneEvent = 40,
    ShowTips = 50,
    ShowCaption = 51,
}
