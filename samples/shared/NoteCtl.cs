using System.Collections;
using Client.App;
using Client.App.Windows;

namespace Samples;

/// <summary>A compiled plugin whose window shows the text of the message that opened it.</summary>
sealed class NoteCtl : WindowBaseCtl
{
    public override IEnumerator action_open(Hashtable param)
    {
        AddParam(param, "text", param["text"]);
        RenderView(param);
        yield return base.action_open(param);
    }

    public override IEnumerator action_close(Hashtable param)
    {
        RenderView(param);
        yield break;
    }

    /// <summary>A click on the button "btn_ok" arrives here by its name.</summary>
    public IEnumerator action_btn_ok(Hashtable param)
    {
        MsgManager.Broadcast("Note:action_close");
        yield break;
    }
}
