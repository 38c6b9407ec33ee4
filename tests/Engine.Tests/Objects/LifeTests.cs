using System.Runtime.CompilerServices;
using Engine.Objects;
using Testing;
using Xunit;

namespace Engine.Tests.Objects;

public sealed class LifeTests : Headless
{
    static readonly List<string> s_log = [];

    public LifeTests() => s_log.Clear();

    sealed class Witness : Behaviour
    {
        public Action<string>? React;

        void Note([CallerMemberName] string callback = "")
        {
            s_log.Add($"{SceneObject.Name}.{callback}");
            React?.Invoke(callback);
        }

        protected override void Awake() => Note();
        protected override void OnEnable() => Note();
        protected internal override void FirstStep() => Note();
        protected internal override void FixedStep() => Note();
        protected internal override void Step() => Note();
        protected internal override void LateStep() => Note();
        protected override void OnDisable() => Note();
        protected internal override void OnQuit() => Note();
        protected override void OnDestroy() => Note();
    }

    static Witness Put(string name, Component? parent = null) => new SceneObject(name, parent?.Transform).Add<Witness>();

    static void AssertLog(string expected)
    {
        Assert.Equal(expected, string.Join(" ", s_log));
        s_log.Clear();
    }

    [Fact]
    public void Callbacks_come_in_their_order_over_a_life()
    {
        var a = Put("a");
        AssertLog("a.Awake a.OnEnable");
        var off = new SceneObject("off", a.Transform) { Active = false };
        var b = off.Add<Witness>();
        var c = Put("c", b);
        var d = Put("d", a);
        AssertLog("d.Awake d.OnEnable");

        Frame(0.02);
        AssertLog("a.FirstStep d.FirstStep a.Step d.Step a.LateStep d.LateStep");
        off.Active = true;
        AssertLog("off.Awake off.OnEnable c.Awake c.OnEnable");
        Frame(0.02);
        AssertLog(
            "a.FixedStep d.FixedStep off.FirstStep c.FirstStep a.Step d.Step off.Step "
                + "c.Step a.LateStep d.LateStep off.LateStep c.LateStep");

        a.SceneObject.Active = false;
        AssertLog("a.OnDisable off.OnDisable c.OnDisable d.OnDisable");
        a.SceneObject.Active = true;
        AssertLog("a.OnEnable off.OnEnable c.OnEnable d.OnEnable");
        d.Enabled = false;
        AssertLog("d.OnDisable");
        Frame(0);
        AssertLog("a.Step off.Step c.Step a.LateStep off.LateStep c.LateStep");

        off.Destroy();
        Assert.True(off != null && off.Transform.Parent == a.Transform);
        Frame(0);
        Assert.True(off == null && b == null && c == null);
        AssertLog("a.Step off.Step c.Step a.LateStep off.LateStep c.LateStep off.OnDisable c.OnDisable off.OnDestroy c.OnDestroy");

        Host.Stop();
        AssertLog("a.OnQuit d.OnQuit a.OnDisable a.OnDestroy d.OnDestroy");
    }

    [Fact]
    public void Callbacks_may_deactivate_and_destroy()
    {
        var a = Put("a");
        var b = Put("b", a);
        var c = Put("c", a);
        Frame(0);
        s_log.Clear();
        a.React = callback => { if (callback == "Step") b.SceneObject.DestroyNow(); };
        c.React = callback => { if (callback == "Step") a.SceneObject.Active = false; };
        Frame(0);
        AssertLog("a.Step b.OnDisable b.OnDestroy c.Step a.OnDisable c.OnDisable");
        a.React = callback => { if (callback == "OnEnable") a.SceneObject.DestroyNow(); };
        a.SceneObject.Active = true;
        AssertLog("a.OnEnable a.OnDisable a.OnDestroy c.OnDestroy");
    }

    [Fact]
    public void One_that_removes_itself_or_is_switched_beforehand_does_not_upset_the_others()
    {
        var top = new SceneObject("top") { Active = false };
        var a = top.Add<Witness>();
        var b = Put("b", a);
        var c = top.Add<Witness>();
        a.React = callback =>
        {
            b.Enabled = false;
            if (callback == "OnEnable") a.DestroyNow();
        };
        top.Active = true;
        AssertLog("top.Awake top.OnEnable top.OnDisable top.OnDestroy top.Awake top.OnEnable b.Awake");
        c.React = callback => { if (callback == "OnDisable") c.DestroyNow(); };
        top.Add<Witness>();
        s_log.Clear();
        top.Active = false;
        AssertLog("top.OnDisable top.OnDestroy top.OnDisable");
    }

    [Fact]
    public void Only_those_that_are_still_on_get_their_first_step_and_each_gets_one()
    {
        Witness a = Put("a"), b = Put("b"), c = Put("c"), d = Put("d");
        a.Enabled = false;
        a.Enabled = true;
        b.Enabled = false;
        c.React = callback => d.Enabled &= callback != "FirstStep";
        Frame();
        b.Enabled = true;
        d.Enabled = true;
        d.Enabled = false;
        Frame();
        Assert.Equal(["c.FirstStep", "a.FirstStep", "b.FirstStep"],
            s_log.FindAll(line => line.EndsWith("FirstStep", StringComparison.Ordinal)));
    }

    [Fact]
    public void Destruction_ends_whatever_its_callbacks_do()
    {
        Expect("'a' goes only with its object: destroy that");
        var a = Put("a");
        var b = Put("b", a);
        var top = a.SceneObject;
        b.React = callback => { if (callback is "OnDisable" or "OnDestroy") top.DestroyNow(); };
        Frame(0);
        s_log.Clear();
        a.Transform.Destroy();
        b.SceneObject.Destroy();
        Frame(0);
        AssertLog("a.Step b.Step a.LateStep b.LateStep b.OnDisable a.OnDisable a.OnDestroy b.OnDestroy");
        Assert.True(a == null && b == null);
    }

    /// <summary>Each callback does something at random to some object, which may be in the middle of its own destruction.</summary>
    [Fact]
    public void Whatever_callbacks_do_nothing_outlives_its_object_or_runs_after_its_end()
    {
        for (var seed = 0; seed < 300; seed++)
        {
            var random = new Random(seed);
            var all = new List<Witness>();
            var deeds = 0;
            Witness? Any() => all.Where(witness => witness != null && witness.SceneObject != null).OrderBy(_ => random.Next())
                .FirstOrDefault();
            void Watch(Witness witness)
            {
                witness.React = _ => Meddle();
                all.Add(witness);
            }
            void Meddle()
            {
                if (deeds-- <= 0 || Any() is not { } one || Any() is not { } other) return;
                switch (random.Next(8))
                {
                    case 0: one.SceneObject.DestroyNow(); break;
                    case 1: one.DestroyNow(); break;
                    case 2: one.SceneObject.Active ^= true; break;
                    case 3: one.Enabled ^= true; break;
                    case 4: Watch(Put("child", one)); break;
                    case 5: Watch(one.SceneObject.Add<Witness>()); break;
                    case 6: one.Transform.Parent = null; break;
                    case 7 when !other.Transform.IsBelow(one.Transform): one.Transform.Parent = other.Transform; break;
                }
            }
            for (var i = 0; i < 6; i++) Watch(Put("first", Any()));
            deeds = 40;
            all[0].SceneObject.DestroyNow();
            Frame();
            deeds = 0;
            Assert.All(all, witness =>
                Assert.Equal(witness != null && witness.Enabled && witness.SceneObject.ActiveInHierarchy, witness!.IsOn));
            Scenes.Scene.Clear(survivorsToo: true);
            Assert.All(all, witness => Assert.True(witness == null && !witness!.IsOn, $"seed {seed}"));
        }
    }

    [Fact]
    public void A_failing_callback_is_logged_with_its_object_and_the_frame_goes_on()
    {
        Expect("Witness.Step of 'a/b' failed: pop");
        var a = Put("a");
        var b = Put("b", a);
        b.React = callback => { if (callback == "Step") throw new InvalidOperationException("pop"); };
        Frame(0);
        AssertLog("a.Awake a.OnEnable b.Awake b.OnEnable a.FirstStep b.FirstStep a.Step b.Step a.LateStep b.LateStep");
    }

    [Fact]
    public void Destroyed_objects_equal_null_everywhere()
    {
        var witness = Put("gone");
        var id = witness.InstanceId;
        EngineObject asObject = witness;
        IEnumerable<object> boxed = [witness, witness.SceneObject, witness.Transform];
        var set = new HashSet<Witness> { witness };
        Assert.True(IsAliveGeneric(witness) && boxed.All(Life.IsAlive));
        witness.SceneObject.DestroyNow();
        Assert.True(witness == null && asObject == null && !IsAliveGeneric(witness) && !boxed.Any(Life.IsAlive));
        Assert.True(set.Remove(witness!) && id == witness!.InstanceId);
        var error = Assert.Throws<InvalidOperationException>(() => witness.Transform);
        Assert.Contains("'gone' was destroyed", error.Message);

        static bool IsAliveGeneric<T>(T item) => Life.IsAlive(item);
    }

    [Fact]
    public void Things_are_found_by_path_level_by_level_and_skipped_once_doomed()
    {
        var root = new SceneObject("root");
        var deep = new SceneObject("log", new SceneObject("x", root.Transform).Transform);
        var shallow = new SceneObject("log", new SceneObject("y", root.Transform) { Active = false }.Transform);
        var flat = new SceneObject("log", root.Transform);
        Assert.Same(flat, Scenes.Scene.Find("log"));
        Assert.Same(deep, Scenes.Scene.Find("root/x/log"));
        Assert.Same(shallow.Transform, root.Transform.Find("y/log"));
        Assert.Null(root.Transform.Find("y/nothing/log"));
        flat.Destroy();
        deep.Destroy();
        Assert.Same(shallow, Scenes.Scene.Find("log"));
    }

    [Fact]
    public void Components_go_by_the_name_of_their_class()
    {
        var item = new SceneObject("item");
        var camera = item.Add("Camera");
        Assert.NotNull(camera);
        Assert.Same(camera, item.Get("Engine.Drawing.Camera"));
        Assert.Same(camera, item.Get("Behaviour"));
        Assert.Null(item.Get("Renderer"));
        Assert.Null(item.Get("Nothing"));
        Assert.Null(item.Add("Nothing"));
        Assert.Null(item.Add("Behaviour"));
    }

    sealed class Receiver : Behaviour
    {
        public readonly List<object> Got = [];
        void Hit(int strength) => Got.Add(strength);
        void Hit() => Got.Add("none");
        System.Collections.IEnumerator Later() { Got.Add("now"); yield return null; Got.Add("next"); }
    }

    [Fact]
    public void Messages_reach_methods_by_name()
    {
        var one = Put("a").SceneObject.Add<Receiver>();
        var two = one.SceneObject.Add<Receiver>();
        one.SceneObject.Send("Hit", "12");
        one.SceneObject.Send("Hit");
        one.SceneObject.Send("Later");
        one.SceneObject.Send("NothingOfThatName");
        Frame();
        Assert.Equal([12, "none", "now", "next"], one.Got);
        Assert.Equal(one.Got, two.Got);
    }
}
