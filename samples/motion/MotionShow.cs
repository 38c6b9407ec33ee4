/*
 * Shows a script's motions beside a live view of the dynamic atlas. Play prepares the emoji,
 * starts the script and sets off a first Pack of 40 sprites, which runs on its own. Step starts a
 * further Pack at each press of P, and a headless run presses that key itself. All Pack routines
 * share the counters _packed and _evictions, which the checks read.
 */
using System.Collections;
using System.Numerics;
using Client.UI.Framework.Styles;
using DynamicAtlas;
using Engine;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Routines;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Samples;

/// <summary>Runs motion.lua, which plays the motions, and packs random sprites when the script asks for it.</summary>
sealed class MotionShow : WindowShow
{
    const int SpriteCount = 300;

    static readonly Color[] s_colors = [new(0.24f, 0.49f, 0.85f), new(0.82f, 0.27f, 0.23f), new(0.27f, 0.69f, 0.48f),
        new(0.96f, 0.73f, 0.26f), new(0.6f, 0.64f, 0.67f)];

    /// <summary>
    /// The fixed seed gives the same sizes and colours in each run, so the eviction check meets the
    /// same load.
    /// </summary>
    readonly Random _random = new(7);
    int _packed, _evictions;

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        ZVUITextImgProvider.Init();
        ZVUITextImgProvider.TryGetTextImgSet(ZVUITextImgProvider.IMG_SET_EMOJI, out var emoji);
        RunScript("motion", ("Emoji", emoji?.atlasIndex));
        Backdrop.Find("atlas/page")!.Get<RawImage>()!.Texture = ZVDynamicAtlas.Instance.Atlas;
        StartRoutine(Pack(40));
        if (!IsHeadless) yield break;

        yield return Wait.Seconds(2.9);
        Check(Backdrop.Find("reward/counter")!.Get<Text>()!.Content == "5000000", "the coin arrived and the counter rolled up");
        yield return Press(Key.P);
        // The first 40 count too, so 261 of the new 300 are enough: 40 + 261 = 301.
        yield return Wait.Until(() => _packed > SpriteCount);
        Check(_evictions > 0, "the atlas evicted sprites");
        Sample.End();
    }

    protected override void Step()
    {
        base.Step();
        // A press during a running Pack adds a second routine, and then two sprites come per
        // frame.
        if (Input.KeyDown(Key.P)) StartRoutine(Pack(SpriteCount));
    }

    /// <summary>Packs one sprite in each frame. Nothing uses them, so any may be evicted.</summary>
    IEnumerator Pack(int count)
    {
        var atlas = ZVDynamicAtlas.Instance;
        var status = Backdrop.Find("atlas/text")!.Get<Text>()!;
        for (var i = 0; i < count; i++)
        {
            var texture = new Texture(_random.Next(48, 280), _random.Next(48, 280));
            texture.Pixels.Fill(Color.Lerp(s_colors[_random.Next(s_colors.Length)], Color.White, _random.NextSingle() * 0.4f));
            var before = atlas.FillRate;
            // The shared counter keeps the names distinct even when several routines pack at once.
            atlas.AddSprite($"sprite {_packed++}", new Sprite(texture, new Rect(0, 0, texture.Width, texture.Height), Vector2.Zero));
            texture.Destroy();
            // A sprite can only add to the filled area, so a lower rate means that others had to
            // go. However many went, this counts one.
            if (atlas.FillRate < before) _evictions++;
            status.Content =
                $"<color=#f5b942>P</color>  packs {SpriteCount} more\n\n{_packed} sprites packed\n"
                    + $"{(int)(atlas.FillRate * 100)} % in use\n{_evictions} evictions";
            yield return null;
        }
    }
}
