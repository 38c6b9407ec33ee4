/*
 * Drives the Heroes screen and then the card formation in one running sample, and checks each
 * under a name that holds the screen's size. The sealed classes at the end give the abstract test
 * its two sizes. Settle runs before each picture to bring fades and models to a repeatable state,
 * while a camera hook holds the shaders' time at zero until Dispose.
 */
using Client.Script;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine.Animating;
using Engine.Devices;
using Engine.Drawing;
using Engine.Scenes;
using Engine.UI.Texts;
using Samples;
using Xunit;
using ZorvGame;

namespace Visual.Tests.Scenes;

/// <summary>The Heroes screen and the card battle's formation, on screens of two shapes.</summary>
public abstract class HeroSceneTests(int width, int height) : Drawn(width, height)
{
    [Fact]
    public void The_heroes_and_their_formation_fit_the_screen()
    {
        StartSampleServer("heroes");
        Camera.Drawing += StillTheWind;
        Sample.Open("heroes");
        PlayUntil(() => HeroPhotoMgr.Instance?.curPhoto?.m_boneEnt != null && Scene.Find("photo_100001/scene_showcase_archer") != null);
        Lua("require('city').hide(); require('shared.windows').close(require 'top_bar')");
        Settle();
        Check($"heroes-{Screen.Width}x{Screen.Height}");

        Lua("require('cards').start()");
        // A label that isn't there yet gives null and an unfilled one gives empty text; neither
        // matches the pattern, so the wait goes on.
        PlayUntil(() => ZVUINew.GetTrans(ZVUIManager.GetViewTrans("Cards"), "formation/heading/hint")?.Get<Text>()!.Content is [_, ..]
            && Scene.Find("mo_place_green") != null && Scene.Find("mo_place_blue") != null && Scene.Find("mo_place_gold") != null);
        Settle();
        Check($"formation-{Screen.Width}x{Screen.Height}");
    }

    public override void Dispose()
    {
        // The event is static, so the handler would outlive this test and stop the time in later
        // ones.
        Camera.Drawing -= StillTheWind;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    static void StillTheWind(Camera camera) => Globals.Values.SetVector("_Time", default);

    static void Lua(string chunk) => LuaManager.GameLua!.Run(chunk, "test");

    /// <summary>Lets fades end, and puts the figures into their first pose, whatever time the loading took.</summary>
    static void Settle()
    {
        Frames(5, seconds: 0.3);
        var models = CViewObjectMgr.Instance.GetList().OfType<CViewCreature>().Select(view => view.GetEnt(0))
            .Append(HeroPhotoMgr.Instance.curPhoto?.m_boneEnt);
        // Views without a model, or a missing photo, leave nulls in the list, which are passed
        // over.
        foreach (var model in models) model?.m_object!.Get<Animator>()!.Restart();
        Frames(2);
    }
}

public sealed class DesignedHeroSceneTests() : HeroSceneTests(1334, 750);
public sealed class NarrowHeroSceneTests() : HeroSceneTests(1024, 768);
