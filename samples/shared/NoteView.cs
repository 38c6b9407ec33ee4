/*
 * Writes the opening message's text into the window and hides its object on closing; view_init
 * must run first, because view_open uses the container it prepares.
 */
using System.Collections;
using Client.App.Windows;
using Client.UI.Framework.Older;

namespace Samples;

sealed class NoteView : WindowBaseView
{
    TransContainer _parts = null!;

    public override void view_init(Hashtable param)
    {
        _parts = new TransContainer(m_trans);
        _parts.Prepare(["text"]);
    }

    /// <summary>
    /// A missing text becomes an empty string, so no earlier text stays.
    /// </summary>
    public override void view_open(Hashtable param) => _parts["text"]!.text = (string?)param["text"] ?? "";

    public override IEnumerator view_close(Hashtable param)
    {
        SceneObject.Active = false;
        yield break;
    }
}
