using Engine;
using Engine.Objects;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>Gives the texts below it a downloaded font in place of the built-in one of the same name. Each font is replaced once.</summary>
sealed class UIStaticResHandler : Behaviour
{
    sealed record StaFontData(string fontName, List<Text> textList);

    readonly List<StaFontData> m_staticFontList = [];

    public static UIStaticResHandler? Inst { get; private set; }

    protected override void Awake()
    {
        EditorCollectAllFonts();
        Inst = this;
    }

    /// <summary>Groups the texts below it by the names of their fonts.</summary>
    public void EditorCollectAllFonts()
    {
        List<Text> texts = [];
        SceneObject.GetAllBelow(texts, activeOnly: false);
        foreach (var text in texts.Where(text => text.Font == null))
            Log.Warning("fight", "Font is null at path : " + text.SceneObject.Path);
        m_staticFontList.Clear();
        var fonts = texts.Where(text => text.Font != null)
            .GroupBy(text => text.Font!.Name, (name, users) => new StaFontData(name, [.. users]));
        m_staticFontList.AddRange(fonts);
        Log.Info("fight", "EditorCollectAllFonts done, all fonts count is : " + m_staticFontList.Count);
    }

    /// <summary>The old font isn't unloaded: it is built in, and texts elsewhere may use it.</summary>
    public void ReplaceAllSameFonts(Font? font)
    {
        if (font == null) return;
        foreach (var text in m_staticFontList.Where(entry => entry.fontName == font.Name).SelectMany(entry => entry.textList))
            if (text != null && text.Font != null) text.Font = font;
        m_staticFontList.RemoveAll(entry => entry.fontName == font.Name || entry.fontName == "");
        Log.RoutineWarning("fight", "ReplaceAllSameFonts done : " + font.Name);
    }
}
