using Client.Resources.Pools;
using Client.UI.Facade;
using Engine;
using Engine.Tweens;
using Engine.UI.Texts;

namespace Client.Story.Graph;

// The subtitles: texts below textRoot, which scripts show and hide by name.
sealed partial class StoryGameMgr
{
    const float Faint = 0.01f;

    public void ReplaceFont()
    {
        if (textRoot != null) ResMgr.ProcessUGUITextFont(textRoot.SceneObject);
    }

    /// <param name="time">The seconds of the fade.</param>
    public void ShowVideoText(string transname, string targettext, float time)
    {
        if (!showtext || FindText(transname) is not { } text) return;
        text.SceneObject.Active = true;
        textRoot!.SceneObject.Active = true;
        text.Content = targettext;
        Fade(text, Faint, 1, time);
    }

    public void HideVideoText(string transname, float time)
    {
        if (FindText(transname) is not { } text) return;
        if (time > 0) Fade(text, 1, Faint, time).OnComplete(() => text.SceneObject.Active = false);
        else text.SceneObject.Active = false;
    }

    /// <summary>A negative part of the colour, and a size of 0, keep what the text has.</summary>
    public void SetVideoTextFont(string transname, float r, float g, float b, int size)
    {
        if (!showtext || FindText(transname) is not { } text) return;
        if (size > 0) text.FontSize = size;
        text.Color = new Color(r < 0 ? text.Color.R : r, g < 0 ? text.Color.G : g, b < 0 ? text.Color.B : b, 1);
    }

    public void HideTextRoot() => textRoot?.SceneObject.Active = false;

    public void InitHideAllText()
    {
        for (var i = 0; i < textRoot?.ChildCount; i++) textRoot.Child(i).SceneObject.Active = false;
    }

    Text? FindText(string name)
    {
        if (textRoot == null) return null;
        var text = ZVUINew.FindTrans(textRoot, name, include_unactive: true)?.Get<Text>();
        if (text == null) Log.Error("story", $"There is no subtitle text '{name}' below '{textRoot.SceneObject.Path}'");
        return text;
    }

    /// <summary>Ends the text's earlier fade, which could otherwise hide the next line.</summary>
    static Tween Fade(Text text, float from, float to, float time)
    {
        Tween.KillAllOf(text);
        text.Color = text.Color with { A = time > 0 ? from : to };
        return time > 0 ? text.TweenAlpha(to, time).SetEase(Ease.Linear) : default;
    }
}
