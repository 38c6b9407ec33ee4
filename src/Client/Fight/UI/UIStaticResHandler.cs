using Engine.Objects;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>Gives the texts below it a downloaded font in place of the built-in one of the same name.</summary>
sealed class UIStaticResHandler : Behaviour
{
    public static UIStaticResHandler? Inst { get; private set; }

    protected override void Awake() => Inst = this;

    public void ReplaceAllSameFonts(Font font)
    {
        List<Text> texts = [];
        SceneObject.GetAllBelow(texts, activeOnly: false);
        foreach (var text in texts)
            if (text.Font?.Name == font.Name) text.Font = font;
    }
}
