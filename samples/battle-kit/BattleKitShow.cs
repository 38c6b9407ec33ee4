using System.Collections;
using Client.App;
using Client.Data;
using Client.Resources.Pools;
using Engine;
using Engine.Drawing;
using Engine.Routines;
using ZorvGame;

namespace Samples;

/// <summary>Shows the parts of the battle's UI that the sample battle doesn't use. Without a window it tries each of them.</summary>
sealed partial class BattleKitShow : WindowShow
{
    static readonly Color s_night = new(0.06f, 0.09f, 0.13f), s_grass = new(0.5f, 0.69f, 0.41f);

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        ResMgr.InitAtlas();
        FightGameLoading.LoadConfigByStaticFile();
        Const.IS_DOWNLOAD_FINISH = true;
        FightGameLoading.Start();
        BinDatabase.LoginOver = true;
        yield return Wait.Until(static () => !ClientInit.IsLoading);
        Camera.Main!.Background = s_night;

        yield return ShowTexts();
        yield return ShowPanels();
        if (!IsHeadless) yield break;
        yield return TryPanels();
        yield return TryTexts();
        Sample.End();
    }
}
