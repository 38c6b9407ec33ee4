using System.Collections;
using Client.App;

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
}
