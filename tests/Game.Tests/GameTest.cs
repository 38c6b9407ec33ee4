using System.Collections;
using System.Reflection;
using Client.Presentation.Rendering;
using Engine.Drawing;
using Engine.Drawing.Shaders;
using Engine.Frames;
using Engine.Scenes;
using Engine.Sounds;
using Samples;
using Testing;
using Xunit;
using ZorvGame;

namespace Game.Tests;

/// <summary>The whole sample game, played through its real start with pointer and keys.</summary>
public abstract class GameTest : Headless
{
    /// <summary>The top bar's gold, once it has stopped rolling.</summary>
    protected static int Gold()
    {
        Walk(Steps.Pause(1.5));
        return Sight.Stock("gold");
    }

    protected static int StoryNode => Convert.ToInt32(Sight.Ask("require('shared.tables').get('story').reached"), null);

    /// <summary>What other places change, and must put back, as lines that can be compared.</summary>
    protected static string[] TownState()
    {
        WalkAll(Steps.Pause(3), Steps.Until(static () => Sight.Part("Notice") == null, "the last notice went"));      // and music fades
        var camera = URPBaseCamera.GetInstance()!.GetCamera();
        var values = typeof(ValueSet).GetField("_values", BindingFlags.NonPublic | BindingFlags.Instance)!;
        var globals = (Dictionary<ValueId, ShaderValue>)values.GetValue(Globals.Values)!;
        var music = All<SoundSource>().Where(source => source is { Loop: true, IsPlaying: true });
        return
        [
            $"cameras {Names(Camera.All.Select(item => item.Name))}; overlays "
                + $"{string.Join(", ", camera.Overlays.Select(item => item.Name))}",
            $"base camera {camera.Orthographic} {camera.CullingMask:x} {camera.Background} {camera.PostProcessing}",
            $"music {Names(music.Select(source => source.Clip!.Name))}",
            $"listeners {Names(All<SoundListener>().Where(listener => listener.IsOn).Select(listener => listener.Name))}",
            $"time scale {Clock.Scale}",
            $"windows {Names(Road.Windows().Where(window => window != "CityCard"))}",
            $"battle entities {Names(EntityMgr.Instance.Live.Select(entity => $"{entity.m_entityType} {entity.m_entityInfo.m_resID}"))}; "
                + $"{CViewObjectMgr.Instance.GetList().Count} views, map {CMapMgr.Get()}",
            $"drawn {Names(All<Renderer>().Where(item => item.IsOn).Select(item => item.SceneObject.Path.Split('/')[0]).Distinct())}",
            $"texts in {Names(Sight.Texts().Select(text => text.SceneObject.Path.Split('/')[0]).Distinct())}",
            .. globals.Where(pair => pair.Key.ToString() is not ("_Time" or "_MarchArrows"))
                .Select(pair => $"{pair.Key} {pair.Value.Vector}").Order(StringComparer.Ordinal),
        ];

        static string Names(IEnumerable<string> names) => string.Join(", ", names.Order(StringComparer.Ordinal));
    }

    protected static void AssertTownIs(string[] expected, string occasion)
    {
        var now = TownState();
        Assert.True(now.SequenceEqual(expected),
            $"After {occasion} the town has\n{string.Join('\n', now.Except(expected))}\nin place "
                + $"of\n{string.Join('\n', expected.Except(now))}");
    }

    /// <summary>Runs the steps one after another.</summary>
    protected static void WalkAll(params IEnumerator[] steps) => Walk(steps.GetEnumerator());

    protected static List<T> All<T>() where T : class
    {
        List<T> found = [];
        Scene.GetAll(found);
        return found;
    }
}
