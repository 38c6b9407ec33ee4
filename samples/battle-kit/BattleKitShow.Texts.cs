/*
 * Builds the left half of the show and tries it in a headless run. ShowTexts copies the layout,
 * fills the chat line, and leads link and button clicks to Clicked, which records them in _clicks.
 * TryTexts then clicks all of them and compares that list with the expected order, so it needs
 * ShowTexts to have finished and no click before it.
 */
using System.Collections;
using System.Numerics;
using Client.UI.Framework;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Meshes;
using ZorvGame;

namespace Samples;

/// <summary>The left half: rich text with every tag, links, emoji and the kit's buttons.</summary>
partial class BattleKitShow
{
    /// <summary>
    /// Links and buttons share this list, in the order of their clicks.
    /// </summary>
    readonly List<string> _clicks = [];
    Transform _texts = null!;

    IEnumerator ShowTexts()
    {
        _texts = BuiltIn.Load<SceneObject>("kit_texts")!.Copy(GUIMgr.m_PanelRoot).Transform;
        UIItem.SetRichText(_texts, "chat", UIRichTextParser.ConvertChatStringToRichText("Pip: Ahoy /1 The /3 is in. Good job /02"));
        _texts.Find("links")!.Get<UIRichText>()!.onLinkClick = Clicked;

        var grey = UIButton.Get(UIItem.GetBtn(_texts, "buttons/grey")!);
        OnClick("grow", null);
        OnClick("shrink", () => grey.SetActiveNew(true));
        OnClick("grey", () => grey.SetActiveNew(false));
        // Grey starts switched off; "shrink" turns it on, and its own click turns it off again.
        grey.SetActiveNew(false);

        var chat = _texts.Find("chat")!;
        // The count is tested first, so Child(i) isn't asked for a picture that doesn't exist yet.
        yield return Wait.Until(() =>
            chat.ChildCount == 3 && Enumerable.Range(0, 3).All(i => chat.Child(i).Get<RawImage>()!.Texture != null));
        News.Tell("The emoji have arrived");
    }

    IEnumerator TryTexts()
    {
        var links = _texts.Find("links")!;
        // The list is a copy, because the text is laid out anew whenever a new character makes the glyphs' atlas grow.
        foreach (var link in links.Get<UIRichText>()!.Lines.SelectMany(line => line.linkDatas).ToArray())
            yield return Drag(ZVUIManager.uiCamera!.WorldToScreen(links.ToWorld(new Vector3(link.rect.Center, 0))).AsVector2(), default);
        // Of these five clicks three count: grow, shrink and the second grey. The first grey comes
        // before shrink has switched the button on, and the last comes after the button has
        // switched itself off.
        foreach (var name in (string[])["grow", "grey", "shrink", "grey", "grey"])
            yield return Click(_texts.Find("buttons/" + name)!);
        Check(_clicks is ["ferryman", "toll", "toll", "grow", "shrink", "grey"], "each link and each button that isn't grey answers once");
        Check(_texts.Require<Image>("buttons/grey").Material is { } look
            && look.Shader == ShaderMgr.Instance.GetShader(eShaderRes.eButtonGray), "the last button is grey");
    }

    /// <summary>
    /// The name is recorded before the action runs, and a null action leaves it at that.
    /// </summary>
    void OnClick(string button, Action? then) => UIEventListener.Get(UIItem.GetBtn(_texts, "buttons/" + button)!).onClick = _ =>
    {
        Clicked(button);
        then?.Invoke();
    };

    void Clicked(string what)
    {
        _clicks.Add(what);
        News.Tell($"Clicked: {what}");
    }
}
