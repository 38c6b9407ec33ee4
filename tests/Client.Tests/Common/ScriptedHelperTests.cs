using System.Numerics;
using Client.Common.Behaviours;
using Client.Script;
using Client.Tests.Script;
using Engine.Animating;
using Engine.Drawing;
using Engine.Objects;
using Engine.Scenes;
using Xunit;

namespace Client.Tests.Common;

/// <summary>
/// The helpers that exist for scripts, called from Lua, where the binding has to pick the overload and convert the values.
/// </summary>
public sealed class ScriptedHelperTests : Scripted
{
    public ScriptedHelperTests() => Start();

    static T Give<T>(string name, T value)
    {
        LuaManager.GameLua!.Globals.Set(name, value);
        return value;
    }

    static void Check(params (string Expression, string Expected)[] rows) =>
        Assert.Equal(rows, rows.Select(row => (row.Expression, Eval(row.Expression)!)));

    [Fact]
    public void Vectors_of_each_size_are_computed()
    {
        Run("""
            V, v2, v3, v4 = VectorExtend, Vector2(2, 4), Vector3(2, 4, 6), Vector4(2, 4, 6, 8)
            function all(v)
                return table.concat({ tostring(V.Clone(v)), tostring(V.Add(v, v)), tostring(V.Sub(v, V.Mul(v, 3))), tostring(V.Div(v, 2)), V.SqrMagnitude(v) }, " ")
            end
            """);
        Give("turn", Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2));
        var camera = Give("camera", new SceneObject("eye").Add<Camera>());
        camera.Orthographic = true;
        camera.CullingMask = 1 << 9;
        camera.Transform.Position = new Vector3(10, 20, 30);
        Check(
            ("all(v2)", "<2, 4> <4, 8> <-4, -8> <1, 2> 20.0"),
            ("all(v3)", "<2, 4, 6> <4, 8, 12> <-4, -8, -12> <1, 2, 3> 56.0"),
            ("all(v4)", "<2, 4, 6, 8> <4, 8, 12, 16> <-4, -8, -12, -16> <1, 2, 3, 4> 120.0"),
            ("Util.Round(V.Mul(v3, turn))", "<-4, 2, 6>"),
            ("TransformExtend.InverseTransformPoint(camera.Transform, v2)", "<-8, -16, -30>"),
            ("Util.Round(CameraExtend.ScreenToWorldPoint(camera, V.Div(camera.PictureSize, 2)))", "<10, 20, 30>"),
            ("Util.FindCameraForLayer(9) == camera and Util.FindCameraForLayer(8)", "nil"),
            ("Coord(Coord(3, 4)).m_y", "4"));

        Run("V.Test()");
        Assert.NotNull(Scene.Find("object"));
    }

    [Fact]
    public void Lists_arrive_as_tables()
    {
        Check(
            ("Util.Max({ 3, 5000000000, -1 })", "5000000000"), ("Util.Min({ 3, -1 })", "-1"),
            ("Util.Max({}) == math.mininteger and Util.Min({}) == math.maxinteger", "true"),
            ("Util.AddParamList({ 1, 'x' })", "[1][x]"), ("table.concat({ select(2, Util.GetiOSDeviceType()) }, ' ')", "0 0"));

        using var log = new LogLines();
        Run("Util.ShowDebugInfo({ 1, 'x' })");
        Frame(0.5);
        Run("Util.ShowDeltaTime(7, true)");
        Frame(0.25);
        Check(("Util.ShowDeltaTime(0, false)", "0.25"), ("Util.ShowDeltaTime(7, false)", "0.0"));
        Assert.Equal(["debug ===> 1, x, ", "0 === 0.5", "1 === 0.25", "7 === 0"], log.Texts);
    }

    [Fact]
    public void Json_values_are_read()
    {
        Run("""json = JSONObject('{"a":[4000000000,1.5],"b":true}')""");
        Check(
            ("JSONObject.IsObject(json) and not JSONObject.IsObject(json.a) and not JSONObject.IsObject(nil)", "true"),
            ("json:ValueEquals(JSONObject(json:ToString(true))) and not json:ValueEquals(json.a) and not json:ValueEquals(nil)", "true"),
            ("json.a:GetIndex(0).AsUInt", "4000000000"), ("json.a:list_at(1).n", "1.5"), ("json:list_at(1).AsBool", "true"),
            ("json:GetIndex(2)", "nil"),
            ("json.keys.Count .. json.keys[1]", "2b"), ("json.a[0].IsLong and json.a[0].IsUInt and not json.a[0].IsULong", "true"));
    }

    [Fact]
    public void A_timer_fires_once_its_guard_agrees_and_its_callback_may_check_the_timers_again()
    {
        Run("""
            heard = ""
            local function ring(param)
                heard = heard .. param.name
                TimerManager.CheckTimer()
            end
            for type, name in ipairs { "a", "b", "c" } do
                local timer = TimerInfo(0, ring, type, function(timer) return timer.m_type ~= 2 or isOpen == true end)
                timer:AddParam("name", name)
                TimerManager.AddTimer(timer)
            end
            TimerManager.CheckTimer()
            isOpen = true
            TimerManager.CheckTimer()
            """);
        Assert.Equal("cab", Eval("heard"));
    }

    [Fact]
    public void An_object_follows_its_target_and_tells_of_its_life()
    {
        var go = Give("go", new SceneObject("dog") { Active = false });
        var master = Give("master", new SceneObject("master").Transform);
        Run("""
            heard, life, follow = {}, go:Add("BehaviourEventCallback"), go:Add("Follow")
            for _, moment in ipairs { "OnAwake", "OnStart", "OnUpdate", "OnLateUpdate", "OnDestroyCb" } do
                life[moment] = function() heard[#heard + 1] = moment end
            end
            go.Active = true
            """);
        master.Position = Vector3.One;
        Frame();
        Assert.Equal(Vector3.Zero, go.Transform.Position);
        Run("follow.Target = master");
        Frame();
        Assert.Equal(Vector3.One, go.Transform.Position);
        go.DestroyNow();
        Assert.Equal("OnAwake OnStart OnUpdate OnLateUpdate OnUpdate OnLateUpdate OnDestroyCb", Eval("table.concat(heard, ' ')"));
    }

    [Fact]
    public void An_event_in_a_clip_reaches_the_scripts_callback()
    {
        var door = new SceneObject("door", new SceneObject("shop_uiwindow").Transform);
        var clip = new AnimationClip
        {
            Length = 1, Events = [new() { Time = 0.5f, Method = nameof(ZVAnimatorEvent.TriggerEvent), Argument = "ajar" }]
        };
        door.Add<Animator>().Controller = new AnimatorController { Name = " Swing", Layers = [new() { States = [new() { Clip = clip }] }] };
        door.Add<ZVAnimatorEvent>();
        Run(
            "ZVAnimatorEvent.SetAnimCallback(function(key, controller, id, at) "
                + "heard = table.concat({ key, controller, id, at.Name }, ' ') end)");
        Frames(4, 0.2);
        Assert.Equal("shop:action_anim_event swing ajar door", Eval("heard"));
    }
}
