/*
 * Drives simulated pointers over a small tree of images and checks what they hit and which
 * handlers run, in which order. The constructor builds the tree, and the nested behaviours write
 * "name.event" into the shared static log. Most tests play short steps through Do, then compare
 * that log with the expected one. The tests of hits move no pointer: they ask UIRays directly
 * through Hit, with points counted from the centre of the screen.
 */
using System.Numerics;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Pointers;
using Xunit;
using static Engine.UI.Pointers.EventTriggerType;

namespace Engine.Tests.UI;

public sealed class PointerTests : CanvasScene
{
    /// <summary>
    /// Static, so that the nested behaviours can write to it without knowing the test. It therefore
    /// outlives a test's instance, and the constructor must empty it before the next case.
    /// </summary>
    static readonly List<string> s_log = [];

    readonly RectTransform _list, _button, _far;

    /// <summary>
    /// Builds a draggable 400 by 400 list in the centre, a labelled 100 by 100 button in its middle, and a drop target far to the right.
    /// </summary>
    public PointerTests()
    {
        s_log.Clear();
        Root.SceneObject.Add<CanvasRayCaster>();
        _list = Add<Image>("list", 0, 0, 400, 400).RectTransform;
        _list.SceneObject.Add<Dragging>();
        _button = Add<Image>("button", 0, 0, 100, 100, _list).RectTransform;
        _button.SceneObject.Add<Pressing>();
        // The label has no handlers but lies on top, so a press at 0,0 hits it first. That the log
        // then names the button shows that events climb to the nearest object that takes them.
        Add<Image>("label", 0, 0, 50, 50, _button);
        _far = Add<Image>("far", 500, 0, 100, 100).RectTransform;
        _far.SceneObject.Add<Taking>();
    }

    /// <summary>The expected log has one part, separated by "|", for each frame in which a handler ran.</summary>
    [Theory]
    [InlineData("d0,0 u0,0", "button.enter list.enter button.down list.maybe | button.up button.click")]
    [InlineData("d0,0 m9,0 u9,0", "button.enter list.enter button.down list.maybe | button.up button.click")]
    [InlineData("d0,0 m11,0 u11,0", "button.enter list.enter button.down list.maybe | list.begin button.up list.drag 11,0 | list.end")]
    [InlineData("d0,0 m0,30 m0,30 u500,0",
        "button.enter list.enter button.down list.maybe | list.begin button.up list.drag 0,30 "
            + "| button.exit list.exit far.enter list.drag 500,-30 far.drop list.end")]
    [InlineData("d100,0 u0,0", "list.enter list.maybe | button.enter list.begin list.drag -100,0 list.end")]
    [InlineData("m0,0 w0,2 m500,0 w0,2", "button.enter list.enter | list.scroll 2 | button.exit list.exit far.enter")]
    [InlineData("fd0,0 fx0,0", "button.enter list.enter button.down list.maybe | button.up button.exit list.exit")]
    [InlineData("d0,0 l0,0 u0,0", "button.enter list.enter button.down list.maybe | button.up")]
    [InlineData("m0,0 rd0,0 l0,0 ru0,0", "button.enter list.enter | button.down list.maybe | button.up")]
    [InlineData("d100,0 m500,0 l0,0 u500,0", "list.enter list.maybe | list.exit far.enter list.begin list.drag 400,0 | list.end")]
    [InlineData("d0,0 fd20,0 u0,0 fu20,0",
        "button.enter list.enter button.down list.maybe | button.enter list.enter button.down list.maybe | button.up button.click | "
            + "button.up button.click button.exit list.exit")]
    [InlineData("m0,0 rd0,0 ru0,0", "button.enter list.enter | button.down list.maybe | button.up button.click")]
    [InlineData("d500,0 u0,0", "far.enter | button.enter list.enter")]
    public void Events_reach_who_takes_them(string steps, string log)
    {
        var frames = new List<string>();
        foreach (var step in steps.Split(' '))
        {
            Do(step);
            // A step that no handler noticed adds no part: "d0,0 m9,0 u9,0" has three steps but
            // two parts. A move of 9 is still a click, while one of 11 begins a drag, which costs
            // the button its click.
            if (s_log.Count > 0) frames.Add(string.Join(' ', s_log));
            s_log.Clear();
        }
        Assert.Equal(log, string.Join(" | ", frames));
        // However the steps ended, what remains must be pointers with the number 0 that hold
        // nothing. The rows with a second pointer would fail here if it stayed in the list after
        // its release.
        Assert.All(UIEvents.Pointers, p => Assert.Equal((0, null, null), (p.PointerId, p.Pressed, p.Dragged)));
    }

    /// <summary>If the pressed object handles the drag itself, it still gets the click.</summary>
    [Fact]
    public void Who_drags_itself_is_still_clicked()
    {
        // Now the nearest object that takes a drag is the pressed button itself and no longer the
        // list. The press therefore survives the beginning of the drag: up and click come at the
        // release, before the end of the drag.
        _button.SceneObject.Add<Dragging>();
        Do("d0,0");
        // Drops what the press logged, so that the comparison starts with the drag.
        s_log.Clear();
        Do("m20,0");
        Do("u20,0");
        Assert.Equal(["button.begin", "button.drag 20,0", "button.up", "button.click", "button.end"], s_log);
    }

    [Fact]
    public void A_handler_may_fail_and_its_object_may_go()
    {
        // The button now has three behaviours in this order: Pressing from the constructor,
        // Failing, and one more Pressing. The order matters, since the checks below need one
        // logging handler before the failing one and one after it.
        _button.SceneObject.Add<Failing>();
        _button.SceneObject.Add<Pressing>();
        Expect("can't take it");
        Do("d0,0");
        // Both Pressing behaviours heard the press, so the exception thrown between them did not
        // stop the round.
        Assert.Equal(2, s_log.Count(l => l == "button.down"));
        s_log.Clear();
        Do("u0,0");
        // No click follows either, since the pressed object no longer exists.
        Assert.Equal(["button.up"], s_log);         // the first handler destroyed the object, so the second didn't run
        Do("m1,0");
        // The next move must find the list where the button was, and not keep the destroyed object
        // as entered.
        Assert.Equal("list", UIEvents.Pointers[0].Entered?.Name);
    }

    [Fact]
    public void A_hidden_window_is_neither_hit_nor_drawn_but_steps()
    {
        var window = RectTransform.Create("window", Root);
        window.SceneObject.Add<Canvas>().OverrideSorting = true;
        window.SceneObject.Add<CanvasRayCaster>();
        var part = RectTransform.Create("part", window);
        // The part has a canvas and a ray caster of its own, so hiding the window must work
        // through a nested canvas and not just on the window's own.
        part.SceneObject.Add<Canvas>().OverrideSorting = true;
        // Large enough to cover the label at the centre, which makes the hit tell whether the
        // window counts.
        part.SizeDelta = new Vector2(1000);
        part.SceneObject.Add<CanvasRayCaster>();
        part.SceneObject.Add<Image>();
        var steps = part.SceneObject.Add<Stepping>();
        Assert.Equal("part", Hit(0, 0));
        Frame();
        Assert.True(part.Get<Canvas>()!.IsSeenBy(Camera));
        // The layer is set on the window alone; the part below it must follow.
        window.SceneObject.Layer = Layers.HiddenUI;
        Assert.Equal("label", Hit(0, 0));
        Frame();
        Assert.False(part.Get<Canvas>()!.IsSeenBy(Camera));
        // One step for each of the two frames, the second of which ran while the window was
        // hidden.
        Assert.Equal(2, steps.Count);
    }

    [Fact]
    public void The_nearest_is_hit_first()
    {
        var hits = new List<UIHit>();
        // This point is the centre of the screen, where all three images overlap. Children come
        // before their parents.
        UIRays.Cast(new Vector2(667, 375), hits);
        Assert.Equal(["label", "button", "list"], hits.Select(h => h.SceneObject!.Name));

        _far.AnchoredPosition = new Vector2(700, 0);
        // The image now spans 650 to 750, so both points lie inside it and nothing but the edge of
        // the screen tells them apart.
        Assert.Equal(("far", null), (Hit(660, 0), Hit(670, 0)));    // the screen's edge lies between these points

        _list.SceneObject.Add<Canvas>().OverrideSorting = true;
        Assert.Null(Hit(0, 0));                                     // it has no ray caster of its own
        _list.SceneObject.Add<CanvasRayCaster>();
        _far.AnchoredPosition = Vector2.Zero;
        Assert.Equal("label", Hit(0, 0));
        // Below the root canvas's order, so the far image, which now lies at the centre too, comes
        // before the whole list.
        _list.Get<Canvas>()!.SortingOrder = -1;
        Assert.Equal("far", Hit(0, 0));
        _far.LocalScale = new Vector3(-1, 1, 1);                    // mirrored
        Assert.Equal("far", Hit(0, 0));
        _far.LocalEuler = new Vector3(0, 180, 0);                   // shows its back
        Assert.Equal("label", Hit(0, 0));
    }

    [Fact]
    public void Padding_groups_masks_and_filters_decide_what_is_hit()
    {
        var button = _button.Get<Image>()!;
        // The button reaches from -50 to 50, so 55 lies beside it on the list. The label ends at
        // 25 and plays no part.
        Assert.Equal("list", Hit(55, 0));
        // The third number belongs to the right edge. A negative padding enlarges the area, here
        // to 60, so that 55 is inside.
        button.RaycastPadding = new Vector4(0, 0, -10, 0);
        Assert.Equal("button", Hit(55, 0));
        button.RaycastTarget = false;
        Assert.Equal("list", Hit(55, 0));
        button.RaycastTarget = true;

        // The group also covers the label below the button; otherwise the label would be hit at
        // 0,0.
        _button.SceneObject.Add<CanvasGroup>().BlocksRaycasts = false;
        Assert.Equal("list", Hit(0, 0));
        _button.Get<CanvasGroup>()!.BlocksRaycasts = true;

        // The first number belongs to the left edge. The list begins at -200, so the mask lets
        // through what lies right of 10: 30 is hit and 5 is not.
        _list.SceneObject.Add<RectMask>().Padding = new Vector4(210, 0, 0, 0);
        Assert.Equal("button", Hit(30, 0));
        Assert.Null(Hit(5, 0));
        // Switched off because the next check needs the point -40, which the mask would cut away.
        _list.Get<RectMask>()!.Enabled = false;

        var sprite = new Engine.Drawing.Texture(2, 1);
        sprite.Pixels[0] = Color.White;                             // the right half stays transparent to clicks
        button.Sprite = new Engine.Drawing.Sprite(sprite);
        button.AlphaHitThreshold = 0.1f;
        // The points -40 and 40 lie in different halves of the sprite and both outside the label.
        Assert.Equal("button", Hit(-40, 0));
        Assert.Equal("list", Hit(40, 0));
    }

    [Fact]
    public void A_trigger_hears_the_kinds_that_are_bound_and_leaves_the_others_to_the_objects_above()
    {
        var cell = Add<Image>("cell", 150, 0, 60, 60, _list).SceneObject.Add<EventTrigger>();
        var target = _far.SceneObject.Add<EventTrigger>();
        var heard = new List<EventTriggerType>();
        // The listener notes the kind it was bound for, so the list shows the order in which the
        // trigger's events fired.
        void Bind(EventTrigger trigger, params EventTriggerType[] types) =>
            Array.ForEach(types, type => trigger.Bind(type).AddListener(_ => heard.Add(type)));
        void Play(string steps) => Array.ForEach(steps.Split(' '), Do);

        Bind(cell, PointerEnter, PointerExit);
        // The cell covers 120 to 180, clear of the button. With enter and exit bound, the scroll
        // and the drag must go past the trigger to the list.
        Play("m150,0 w0,1 d150,0 m500,0 u500,0");
        Assert.Equal([PointerEnter, PointerExit], heard);
        Assert.Superset(new HashSet<string> { "list.scroll 1", "list.begin", "list.end" }, s_log.ToHashSet());

        heard.Clear();
        s_log.Clear();
        Bind(cell, Scroll, InitializePotentialDrag, BeginDrag, Drag, EndDrag, Select, Deselect);
        Bind(target, Drop);
        // Selects the cell by hand, so that the last press of the steps, on empty ground below the
        // list, has something to deselect.
        UIEvents.Select(cell.SceneObject);
        Play("m150,0 w0,1 d150,0 m500,0 u500,0 d0,-300");
        Assert.Equal([Select, PointerEnter, Scroll, InitializePotentialDrag, PointerExit, BeginDrag, Drag, Drop, EndDrag, Deselect], heard);
        // Enter and exit reach the objects above as well, even though the cell takes them. Scroll
        // and drag stop at the cell.
        Assert.Equal(["list.enter", "list.exit"], s_log.FindAll(line => line.StartsWith("list", StringComparison.Ordinal)));
    }

    /// <summary>
    /// Gives the name of the nearest object at this distance from the centre, or null if nothing is
    /// hit.
    /// </summary>
    static string? Hit(float x, float y) => UIRays.Nearest(new Vector2(667 + x, 375 + y)).SceneObject?.Name;

    sealed class Failing : Behaviour, IPointerDownHandler, IPointerUpHandler
    {
        public void OnPointerDown(PointerEvent e) => throw new InvalidOperationException("can't take it");
        public void OnPointerUp(PointerEvent e) => SceneObject.DestroyNow();
    }

    sealed class Stepping : Behaviour
    {
        public int Count;

        protected internal override void Step() => Count++;
    }

    /// <summary>
    /// Takes no drag and no scroll, which is why these pass from the button to the list.
    /// </summary>
    sealed class Pressing : Behaviour, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler,
        IPointerClickHandler
    {
        public void OnPointerEnter(PointerEvent e) => s_log.Add(Name + ".enter");
        public void OnPointerExit(PointerEvent e) => s_log.Add(Name + ".exit");
        public void OnPointerDown(PointerEvent e) => s_log.Add(Name + ".down");
        public void OnPointerUp(PointerEvent e) => s_log.Add(Name + ".up");
        public void OnPointerClick(PointerEvent e) => s_log.Add(Name + ".click");
    }

    sealed class Dragging : Behaviour, IPointerEnterHandler, IPointerExitHandler, IPotentialDragHandler, IBeginDragHandler, IDragHandler,
        IEndDragHandler, IScrollHandler
    {
        public void OnPointerEnter(PointerEvent e) => s_log.Add(Name + ".enter");
        public void OnPointerExit(PointerEvent e) => s_log.Add(Name + ".exit");
        public void OnPotentialDrag(PointerEvent e) => s_log.Add(Name + ".maybe");
        public void OnBeginDrag(PointerEvent e) => s_log.Add(Name + ".begin");
        /// <summary>
        /// The delta is the way since the pointer's last place: after 0,30 a release at 500,0 gives
        /// 500,-30. The invariant culture keeps the text equal on every machine.
        /// </summary>
        public void OnDrag(PointerEvent e) => s_log.Add(FormattableString.Invariant($"{Name}.drag {e.Delta.X},{e.Delta.Y}"));
        public void OnEndDrag(PointerEvent e) => s_log.Add(Name + ".end");
        public void OnScroll(PointerEvent e) => s_log.Add(FormattableString.Invariant($"{Name}.scroll {e.ScrollDelta.Y}"));
    }

    /// <summary>
    /// Has no exit handler, so leaving the far image logs nothing.
    /// </summary>
    sealed class Taking : Behaviour, IPointerEnterHandler, IDropHandler
    {
        public void OnPointerEnter(PointerEvent e) => s_log.Add(Name + ".enter");
        public void OnDrop(PointerEvent e) => s_log.Add(Name + ".drop");
    }
}
