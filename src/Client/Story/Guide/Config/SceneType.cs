namespace BTGuide.Editor.Config;

/// <summary>The places in which a guide may start. Trees and scripts use the numbers, and scripts give them their meaning.</summary>
enum SceneType
{
    无 = 0,
    主场景 = 2,
    RPGBattle = 3,
    副本 = 12,
    峡谷之战 = 14,
    沙漠之战 = 15,
    军团战 = 16,
    鬼镇 = 17,
    Stage = 25,
    城内探索副本 = 26,
    王座之战 = 32,
    pvp矿区 = 31,
    测试用 = 99,
}
