using System.Collections;
using Client.App.Windows;

namespace Samples;

/// <summary>A window that shows the text of the message which opened it.</summary>
sealed class HelloCtl : WindowBaseCtl
{
    public override IEnumerator action_open(Hashtable param)
    {
        yield return base.action_open(param);
        AddParam(param, "text", param["text"]);
        RenderView(param);
    }

    public override IEnumerator action_close(Hashtable param)
    {
        RenderView(param);
        yield break;
    }
}
