using System.Collections;
using Client.App;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine.Inputs;

namespace Samples;

/// <summary>Registers the compiled plugin "Note" and runs windows.lua. A headless run presses the keys itself.</summary>
sealed class WindowsShow : WindowShow
{
    protected override void Awake()
    {
        GamePlugin.Plugins.Add(("Note", EnumPluginType.UI, typeof(NoteCtl)));
        base.Awake();
    }

    protected override IEnumerator Play()
    {
        RunScript("windows");
        if (!IsHeadless) yield break;

        Check(Order("Note") > Order("Settings"), "the note lies above the dialogs");
        yield return Press(Key.Digit3, Key.Digit6);
        Check(Order("Heroes") > Order("Mail") && Order("Settings") < Order("Shop"), "one window was raised and one lowered");
        yield return Press(Key.Digit8);
        Check(ZVUIManager.GetViewTrans("Map") == null && Order("Ranking") > Order("Shop"), "the pool made room for the eighth window");
        Sample.End();
    }

    static int Order(string plugin) => ZVUINew.GetLayeredWinDepth(ZVUIManager.GetViewTrans(plugin));
}
