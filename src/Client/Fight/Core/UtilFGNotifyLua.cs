using Client.App;

namespace ZorvGame;

/// <summary>Carries messages between the fight game and the scripts.</summary>
static class UtilFGNotifyLua
{
    /// <summary>The kind of the battle that was started last.</summary>
    public static EnumTPSBattleType tpsBattleType;

    public static void NotifyLua(EnumFGNotifyLuaKey key, EnumFGNotifyLuaAction action, string param) =>
        MsgManager.BroadcastToLua(MsgHelper.Action(key.ToString(), action.ToString()), param);
}
