using System.Collections;
using System.Numerics;
using Client.UI.Framework;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.Frames;
using Engine.Inputs;
using Engine.Routines;
using Engine.UI.Meshes;

namespace Samples;

/// <summary>
/// Loads fonts, atlases and emoji as the loading window does, and runs texts.lua. A headless run clicks and types itself.
/// </summary>
sealed class TextsShow : WindowShow
{
    const string Family = "👨‍👩‍👦";

    string? _printed;

    protected override void TellLog(LogLine line)
    {
        base.TellLog(line);
        if (line.Channel == "lua") _printed = line.Text;
    }

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        AssetUpdate.LoadLooks();
        RunScript("texts");
        if (IsHeadless) yield return TryEverything();
    }

    IEnumerator TryEverything()
    {
        var card = ZVUIManager.GetViewTrans("Texts")!.Find("card")!;
        yield return null;

        var letter = card.Find("letter")!.Get<ZVUIImgText>()!;
        var at = letter.text.IndexOf("Marrow", StringComparison.Ordinal);
        var line = letter.Generator.Lines[letter.Generator.LineOf(at)];
        var point = new Vector3(letter.Generator.Units[at + 2].X, line.Top - line.Height / 2, 0) / letter.PixelsPerUnit;
        yield return Drag(ZVUIManager.uiCamera!.WorldToScreen(letter.Transform.ToWorld(point)).AsVector2(), Vector2.Zero);
        Check(_printed == "You clicked Marrow Fenn", "the clicked name printed itself");

        yield return Press(Key.L);
        Check(card.Find("button/label")!.Get<ZVUIImgText>()!.RawText == "Locked", "the button changed its look");

        var field = card.Find("field")!.Get<EmojiInputField>()!;
        yield return Click(field.Transform);
        Input.Post(InputEvent.Typed("Hi " + Family));
        yield return Press(Key.End);
        Check(field.Text == "Hi " + Family, "the field took a family");
        yield return Press(Key.Backspace);
        Check(field.Text == "Hi ", "one key deleted the family");

        var icons = new List<ZVIcon>();
        card.SceneObject.GetAllBelow(icons);
        var limit = Clock.RealTime + 60;
        bool HaveArrived() => icons.TrueForAll(icon => icon.Get<Image>()!.Sprite?.Name == icon.IconName);
        yield return Wait.Until(() => HaveArrived() || Clock.RealTime > limit);
        Check(icons.Count == 12 && HaveArrived(), "twelve icons arrived");
        Sample.End();
    }
}
