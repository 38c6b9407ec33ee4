/*
 * Opens the Texts window and checks it once its icons have their sprites and its typewriter has
 * reached the end.
 */
using Client.UI.Framework;
using Client.UI.Widgets.Texts;
using Engine.UI.Meshes;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class TextsSceneTests() : Drawn(1334, 750)
{
    [Fact]
    public void Styles_emoji_underlines_and_icons_show()
    {
        StartSampleServer("texts");
        Sample.Open("texts");
        PlayUntil(static () => ZVUIManager.root != null && ZVUIManager.GetViewTrans("Texts") != null);
        var window = ZVUIManager.GetViewTrans("Texts")!.SceneObject;
        var icons = new List<ZVIcon>();
        window.GetAllBelow(icons);
        // An icon without a sprite yields null, which doesn't equal the name it asks for, so the
        // wait lasts until the right sprites are in.
        PlayUntil(() => icons.TrueForAll(static icon => icon.Get<Image>()!.Sprite?.Name == icon.IconName));

        var typewriter = window.GetBelow<ZVTypewriterEffect>()!;
        typewriter.Finish();
        cctween.Tween.Stop(typewriter.SceneObject);         // the script would start it again
        Frames(2);
        Check("texts");
    }
}
