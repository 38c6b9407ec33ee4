/*
 * Shows and hides the window's object: view_init leaves it inactive, and view_open turns it on
 * with the message's text, or with none if param lacks it.
 */
using System.Collections;
using Client.App.Windows;
using Engine.UI.Texts;

namespace Samples;

sealed class HelloView : WindowBaseView
{
    public override void view_init(Hashtable param) => SceneObject.Active = false;

    public override void view_open(Hashtable param)
    {
        SceneObject.Active = true;
        Require<Text>("text").Content = (string?)param["text"] ?? "";
    }

    public override IEnumerator view_close(Hashtable param)
    {
        SceneObject.Active = false;
        yield break;
    }
}
