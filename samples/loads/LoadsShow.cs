/*
 * Puts a window's texts through their change of fonts and then tests the loaded scene. Play is a
 * routine whose order counts: the script and the built-in font come before the update, and the
 * bundle, atlas and font calls come after it. The message sample:ready then hands Stage to its
 * listeners, while Step sends sample:frame whether or not that has happened. Under a manual clock,
 * PressButtons takes over and ends the sample.
 */
using System.Collections;
using System.Numerics;
using Client.App;
using Client.Common;
using Client.Data;
using Client.Resources;
using Client.Resources.Pools;
using Client.UI.Framework;
using Engine;
using Engine.Devices;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Frames;
using Engine.Objects;
using Engine.Particles;
using Engine.Routines;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Samples;

/// <summary>
/// Shows its texts in the built-in font, runs the update, and switches them to the downloaded fonts. Its buttons are those of
/// loads.lua. Without a player, the scene presses them itself.
/// </summary>
sealed class LoadsShow : WindowShow
{
    const int Thai = 10;

    /// <summary>
    /// One empty table serves every frame message, so Step allocates none. A listener that wrote to
    /// it would change what later messages carry.
    /// </summary>
    readonly Hashtable _nothing = [];

    [Setting] public SceneObject Stage { get; set; } = null!;

    protected override IEnumerator Play()
    {
        var camera = Camera.Main!;
        camera.Orthographic = true;
        camera.Size = 2.7f;
        camera.Background = new Color32(15, 24, 34);
        camera.Transform.Position = new Vector3(0, -0.1f, -10);
        Surroundings.LightDirection = new Vector3(-0.2f, -0.7f, 0.7f);
        Surroundings.AmbientLight = new Color(0.5f, 0.5f, 0.55f);
        if (DeviceFacts.Language == "Thai") Speak(Thai);            // the client takes Thai only from its own setting
        RunScript("loads");
        foreach (var text in new Each<Text>(Backdrop, Reach.Active)) text.Font = ZVUIManager.defaultFont;
        News.Tell("The texts have the built-in font.");

        yield return AssetUpdate.Run();
        if (!Clock.IsManual) yield return Wait.RealSeconds(1.5);            // gives a player the time to see the change
        BaseBundleMgr.InitData();
        ResMgr.InitAtlas();
        ResMgr.ProcessUGUITextFont(Backdrop.SceneObject);
        // The name is read back from the text that shows the news, so it tells which font that
        // text really has now.
        News.Tell($"Now they have \"{News.Get<Text>()!.Font!.Name}\".");
        BinDatabase.LoginOver = true;
        MsgManager.Broadcast("sample:ready", new Hashtable { ["stage"] = Stage });
        if (Clock.IsManual) yield return PressButtons();
    }

    IEnumerator PressButtons()
    {
        // The list is filled before the first press, so buttons that a press creates are not
        // pressed.
        List<MessageButton> buttons = [];
        Backdrop.SceneObject.GetAllBelow(buttons);
        foreach (var button in buttons) yield return button.Click();
        // The icon is asked for first: it lies below the panel, so once it is found, the panel
        // exists too. The wait has no time limit.
        yield return Wait.Until(() => Find<Image>("windows/harbour/panel/icon") is { Sprite: not null }
            && Find<Image>("windows/harbour/panel")!.MainTexture != Texture.Clear
            && Find<ParticleEmitter>("windows/harbour/panel/effect/sparks") != null
            && Find<RawImage>("pictures/bg_night")!.Texture != null
            && ResMgr.pool_dic[POOL_TYPE.Charactor].GetUsedSize() == 2);
        Check(Stage.Transform.ChildCount == 1 && Stage.Transform.Child(0).Name == "ferry", "only the second model appeared");
        Sample.End();
    }

    /// <summary>
    /// Null for a missing object as well as for a missing component, so a condition can ask again
    /// while things still load.
    /// </summary>
    T? Find<T>(string path) where T : Component => Backdrop.Find(path)?.SceneObject.Get<T>();

    protected override void Step() => MsgManager.Broadcast("sample:frame", _nothing);
}
