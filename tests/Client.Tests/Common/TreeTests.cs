using System.Collections;
using Client.Common;
using Client.Resources.Older;
using Client.UI.Framework.Older;
using Client.UI.Kit;
using Engine.Animating;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Testing;
using Xunit;

namespace Client.Tests.Common;

public sealed class TreeTests : Headless
{
    readonly Transform _root = new SceneObject("Main").Transform;

    /// <summary>Builds the tree Main/a/x, Main/b/a/x, Main/b/y.</summary>
    public TreeTests()
    {
        var a = new SceneObject("a", _root);
        var b = new SceneObject("b", _root);
        _ = new SceneObject("x", a.Transform);
        _ = new SceneObject("x", new SceneObject("a", b.Transform).Transform);
        _ = new SceneObject("y", b.Transform);
    }

    static string Paths(IEnumerable<Transform>? found) => string.Join(' ', found!.Select(t => t.SceneObject.Path["Main".Length..]));

    [Fact]
    public void Searches_go_level_by_level_or_depth_first()
    {
        Assert.Equal("/a/x", Paths([Util.GetTrans(_root, "x")!]));
        Assert.Equal(" /a /b /a/x /b/a /b/y /b/a/x", Paths(Util.GetAllTransContains(_root, "")));
        Assert.Equal("/a /b/a", Paths(Util.GetAllTrans(_root, "a")));
        Assert.Equal((true, false), (Util.IsInExcludeList(["?", "y"], _root), Util.IsInExcludeList(["y"], _root.Child(0))));

        var wanted = new Hashtable { ["x"] = 1, ["y"] = 1, ["z"] = 1 };
        var found = new Hashtable();
        Util.GetAllNeedTrans(_root, wanted, found);
        Assert.Equal(["z"], wanted.Keys.Cast<string>());
        Assert.Equal("/a/x /b/y", Paths([(Transform)found["x"]!, (Transform)found["y"]!]));

        Expect("[GetTrans error.]: x");
        Assert.Null(Util.GetTrans(null, "x"));
        Assert.Equal((7, "\"Main/b\"", true, false), (Util.GetChildCount(_root), Util.GetHierarchy(_root.Child(1).SceneObject),
            Util.IsChild(_root, _root), Util.IsChild(_root.Child(0), _root)));
    }

    [Fact]
    public void Switching_on_reaches_all_below_and_switching_off_does_not()
    {
        var a = _root.Child(0).SceneObject;
        Util.SetActive(_root, false);
        Assert.Equal((true, false), (a.Active, Util.GetActive(a)));
        a.Active = false;
        Util.SetActive(_root, true);
        Assert.True(Util.GetActive(a));
        Util.SetActiveChildren(_root.SceneObject, false);
        Assert.Equal((true, false), (Util.GetActive(_root.SceneObject), a.Active));
        Expect("[SetActive go null].");
        Util.SetActive((Transform?)null, true);
    }

    [Fact]
    public void Children_take_the_layer_of_their_parent()
    {
        Samples.Sample.AddResources("objects");
        var template = Engine.Content.Resources.Load<SceneObject>("piece")!;
        _root.SceneObject.Layer = 9;
        var copy = Util.AddChild(_root.SceneObject, template)!;
        Assert.Equal((9, _root, true), (copy.Layer, copy.Transform.Parent!, copy.ActiveInHierarchy));
        Assert.Equal("Camera", Util.AddChild<Camera>(_root.SceneObject).Name);
        Assert.Null(Util.AddChild(null).Transform.Parent);
        Assert.Equal((_root.Child(3).SceneObject, (SceneObject?)null),
            (Util.FindInBrother<Camera>(copy)!.SceneObject, Util.FindInParents<Camera>(copy)?.SceneObject));
        var renderers = new List<Renderer>();
        Util.GetAllWidget(_root, renderers);
        Util.AdjustRenderQueue(_root, 3100, -1);
        Util.RealAdjustSortingOrder(_root, 5);
        Assert.NotEmpty(renderers);
        Assert.All(renderers, r => Assert.Equal((3100, 5), (r.Material!.Queue, r.SortingOrder)));
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(750, 3)]
    [InlineData(1500, 1.5f)]
    public void Particles_are_fitted_to_the_older_kits_root(int rootHeight, float size)
    {
        var hasRoot = rootHeight > 0;
        if (hasRoot)
        {
            ResourceManager.Init();
            WindowManager.Init();
            WindowManager.s_root!.Get<KitRoot>()!.ActiveHeight = rootHeight;
        }
        var emitter = _root.Child(0).SceneObject.Add<ParticleEmitter>();
        emitter.StartSize = 3;
        emitter.Stop();
        Util.AdaptParticles(_root);
        Assert.Equal((size, hasRoot, hasRoot), (emitter.StartSize.Max, emitter.IsEmitting, emitter.Material.Queue == 4000));
    }

    [Fact]
    public void Effects_tell_their_length_and_start_again()
    {
        var animator = _root.Child(0).SceneObject.Add<Animator>();
        animator.Controller = new AnimatorController
        {
            Layers = [new() { States = [new() { Name = "open", Clip = new AnimationClip { Length = 2 } }] }]
        };
        animator.Advance(1);
        Assert.Equal(0.5f, animator.Current().NormalizedTime);
        Util.ReStartAnimtor(_root);
        Assert.Equal(0, animator.Current().NormalizedTime);

        var emitter = _root.Child(1).SceneObject.Add<ParticleEmitter>();
        emitter.Delay = 1;
        emitter.Duration = 5;
        emitter.Lifetime = 3;
        (bool Loops, float Rate, float Length)[] rows = [(true, 10, 2), (false, 10, 6), (false, 0, 4)];
        foreach (var (loops, rate, length) in rows)
        {
            emitter.Loops = loops;
            emitter.Rate = rate;
            Assert.Equal(length, Util.GetAnimtorLength(_root));
        }
    }
}
