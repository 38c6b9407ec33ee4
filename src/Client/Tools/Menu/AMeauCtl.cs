using System.Collections;
using Client.App;
using Client.Common.Json;
using Engine.Content;

namespace Client.Tools;

/// <summary>The developer start menu: selects the back-end environment, then starts loading the game.</summary>
sealed class AMeauCtl : WindowBaseCtl
{
    public override IEnumerator action_open(Hashtable param)
    {
        yield return base.action_open(param);
        var common = new JSONObject(BuiltIn.Load<TextAsset>("Config/game_config")?.Text)["common"];
        UrlReplaceModel.BACKSTAGE_SELECT = Enum.TryParse<BACKSTAGE_SELECT_TYPE>(common?["ENTER_DEBUG_ENV"]?.str, out var environment) ? environment : BACKSTAGE_SELECT_TYPE.dev;
        MsgManager.Broadcast(MsgHelper.Action("system", "game_load"), []);
    }
}
