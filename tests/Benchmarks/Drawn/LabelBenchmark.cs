/*
 * Makes three comparisons on one host: an emoji search against a bare loop, a rich label against a
 * plain one, and frames with idle buttons against frames without. The emoji set is registered
 * before the labels are made. Label creates a text box under the UI root, and Rebuild wraps it in
 * an action that changes its content 100 times, with a frame after each change.
 */
using System.Numerics;
using Benchmarks.Measuring;
using Client.UI.Framework;
using Client.UI.Framework.Styles;
using Client.UI.Widgets;
using Client.UI.Widgets.Texts;
using Client.UI.Widgets.Texts.Emoji;
using Engine;
using Engine.Drawing;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace Benchmarks.Drawn;

/// <summary>What emoji, underlines and idle buttons cost.</summary>
static class LabelBenchmark
{
    public static void Run()
    {
        Host.Start(new HostOptions());
        var index = new AtlasIndexAsset { imageList = [new() { name = "1f600", uv = new Vector2[4] }, new() { name = "23-20e3" }] };
        ZVUITextImgProvider.Add(ZVUITextImgProvider.IMG_SET_EMOJI, new TextImgSet(new Sprite(Texture.White), index));
        // The phrase has 21 characters, so 480 copies give 10,080, just enough to cut 10,000 from.
        var words = string.Concat(Enumerable.Repeat("the ferry runs again ", 480))[..10000];

        Ratio.Print("search 10,000 units without emoji, against one plain pass", () => index.SearchFrame(words, 0), () =>
        {
            // The words contain no '\0', so the loop passes over all 10,000 units.
            foreach (var unit in words)
                if (unit == '\0') break;
        });

        var rich = Label<ZVUIImgText>();
        var plain = Label<Text>();
        rich.EnableEmoji = true;
        rich.Ellipsis = true;
        // Without its tags the rich start counts 21 characters, each emoji as one, so 179 more
        // make the same 200 as in the plain label.
        Ratio.Print("rebuild a cut label of 200 characters with five emoji and two underlines, against a plain text",
            Rebuild(rich, "<u>Marrow</u> 😀 😀 <u>Odo</u> 😀 😀 😀 " + words[..179]), Rebuild(plain, words[..200]));

        // One parent lets a single switch hide all the buttons; it must start out active, since
        // the first action is the one with buttons.
        var buttons = RectTransform.Create("buttons", ZVUIManager.root).SceneObject;
        for (var i = 0; i < 2000; i++) RectTransform.Create("button", buttons.Transform).SceneObject.Add<ZVUIEvent>();

        // The buttons are switched after each measurement, so they are active for the first action only.
        Ratio.Print("frames with 2,000 idle buttons, against frames without", RunFrames, RunFrames,
            tidy: () => buttons.Active = !buttons.Active);
        Host.Stop();
    }

    static T Label<T>() where T : Text, new()
    {
        // Must come before root is used; the buttons in Run rely on it too.
        ZVUIManager.Init(null);
        var rect = RectTransform.Create("label", ZVUIManager.root);
        rect.SizeDelta = new Vector2(400, 60);
        return rect.SceneObject.Add<T>();
    }

    static Action Rebuild(Text label, string text)
    {
        string[] texts = [text + "1", text + "2"];          // alternated, because a repeated text would be cached
        return () =>
        {
            for (var i = 0; i < 100; i++)
            {
                // 100 is even, so a round ends on the second text and the next starts with the
                // first.
                label.Content = texts[i % 2];
                Host.RunFrame();
            }
        };
    }

    static void RunFrames()
    {
        for (var i = 0; i < 1000; i++) Host.RunFrame();
    }
}
