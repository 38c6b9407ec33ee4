/*
 * Tests the whole scene and ends the sample with the result. CheckEverything runs the other checks
 * as nested routines: nature models, then exhibits, then the switches once for each device level.
 * Press and Click post mouse events and let frames pass, so a check sees what the ordinary
 * handlers did. Check logs a false claim and sets _hasFailed, which is not cleared again; the run
 * still goes on to Sample.End.
 */
using System.Collections;
using System.Numerics;
using Client.Presentation;
using Client.Presentation.Quality;
using Client.Presentation.Rendering;
using Client.UI.Framework;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Drawing.Skinning;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;

namespace Samples;

// The headless run: it loads every model, plays every clip and presses every button, with real pointer input.
sealed partial class LookShow
{
    const int MostTrianglesAtLow = 30_000, MostTrianglesOfNature = 100;

    static readonly string[] s_bones =
        ["Root", "origin", "chest", "hit", "blood", "m_head", "m_left_hand", "m_right_hand", "r_attack01", "r_attack02", "l_attack01",
            "dantou01", "dantou02"];

    bool _hasFailed;

    IEnumerator CheckEverything()
    {
        foreach (var name in new[] { "oak", "pine", "poplar", "bush", "boulder", "crag", "pebbles" })
        {
            var model = LookStage.Load("ui/model/nature", name, Transform);
            CheckTriangles(model, MostTrianglesOfNature);
            // Gone at once, so these models add nothing to the triangles that are counted later.
            model.SceneObject.DestroyNow();
        }
        foreach (var exhibit in Stage.Figures.Concat(Stage.Buildings)) yield return CheckExhibit(exhibit);
        Console.WriteLine(
            $"{Stage.Figures.Length} figures played {s_clips.Length} clips each, "
                + $"and {Stage.Buildings.Length} buildings showed three levels");
        // Each press goes one level on. The expected order holds when the run starts at level 2:
        // (2 + 1) % 3 gives 0, and the next presses give 1 and 2.
        foreach (var level in Enum.GetValues<DeviceManager.DeviceType>())
        {
            yield return Press(Switches, "Device");
            var isLow = DeviceManager.IsLowLevel();
            // A held level is expected after every press, in place of the loop's own.
            Check(DeviceManager.GetDeviceLevel() == (DeviceManager.HeldLevel ?? level), $"the device level is {level}");
            Check(Graphics.Pipeline.Samples == (isLow ? 1 : 4) && PostProcessingManager.OpenPlannrShadow != isLow,
                "samples and shadows follow the level");
            Check(!isLow || Graphics.Counts.Triangles <= MostTrianglesAtLow,
                $"the view at the low level shows at most {MostTrianglesAtLow} triangles");
            Console.WriteLine($"{DeviceManager.GetDeviceLevel()}: {Graphics.Counts.Triangles} triangles in {Graphics.Counts.Draws} draws");
            yield return CheckSwitches();
        }
        Sample.End(_hasFailed);
    }

    IEnumerator CheckExhibit(Exhibit exhibit)
    {
        foreach (var model in exhibit.Models) CheckTriangles(model, exhibit.MostTriangles);
        // The point must lie inside the stand's collider: 3.5 of a building's height of 5, or 1.6
        // of a figure's 2.1, both times its size. For the chief, of size 2, that is 3.2 of 4.2.
        yield return Click(Stage.Camera, exhibit.Place + Vector3.UnitY * (exhibit.Animator == null ? 3.5f : 1.6f * exhibit.Size));
        Check(ReferenceEquals(Stage.Chosen, exhibit), $"a click chooses {exhibit.Name}");
        // The flag also keeps earlier failures. After the first one of any kind, each exhibit
        // stops here, without its clips or levels and without the return to the overview.
        if (_hasFailed) yield break;
        if (exhibit.Animator is { } animator)
        {
            var parts = new List<Transform>();
            animator.SceneObject.GetAllBelow(parts);
            foreach (var bone in s_bones) Check(parts.Exists(part => part.Name == bone), $"{exhibit.Name} has the bone {bone}");
            Check(exhibit.Renderer.MaterialCount == 1, $"{exhibit.Name} has one material");
            var hand = parts.Find(part => part.Name == "m_right_hand")!;
            foreach (var clip in s_clips)
            {
                yield return Press(Choices, Capital(clip));
                // Measured relative to the animator's own object, so the turning of the turntable
                // doesn't count as movement of the hand.
                var before = animator.Transform.ToLocal(hand.Position);
                animator.Advance(0.2);
                Check(animator.Current().Name == clip && !Maths.Same(before, animator.Transform.ToLocal(hand.Position)),
                    $"{exhibit.Name} moves in the clip {clip}");
            }
        }
        // For a figure the condition is false from the start, and the loop is skipped.
        for (var level = 1; exhibit.Animator == null && level <= 3; level++)
        {
            yield return Press(Choices, $"Level {level}");
            // Renderer searches again at each call and finds the active model, which must be the
            // one at index level - 1.
            Check(exhibit.Renderer.Transform.IsBelow(exhibit.Models[level - 1]) && exhibit.Renderer.WasSeen,
                $"{exhibit.Name} shows level {level}");
        }
        Choose(null);
        // The camera takes 0.7 seconds back to the overview. The next click is aimed through that
        // camera, so it must have come to rest.
        yield return Wait.Seconds(0.75);
    }

    IEnumerator CheckSwitches()
    {
        var camera = Stage.Camera;
        var drawnAt = Vector3.Zero;             // between two pictures, a shaken camera stands at rest
        // Look notes the camera's local position while it is drawn, because only then can a shake
        // be seen. The list below gives for each button whether its effect stays until a second
        // press, and how to tell that it shows.
        Camera.Drawing += Look;
        (string Button, bool Stays, Func<bool> Shows)[] switches =
        [
            ("Night", true, () => Surroundings.FogColor.R < 0.7f),
            ("Bloom", true, () => camera.PostProcessing),
            ("Skill", true, () => GlobalColor.SkillStateDarkColor == GlobalColor.DarkColor),
            ("Overdraw", true, () => camera.Renderer != null),
            ("Radial blur", false, () => PostProcessingManager.OpenRadialGrab),
            ("Fade", false, () => camera.Get<ScreenFadeController>() != null),
            ("Shake", false, () => drawnAt != Vector3.Zero),
        ];
        foreach (var (button, stays, shows) in switches)
        {
            // An effect must show 0.3 seconds after the press. One that stays is pressed off and
            // has 1.1 seconds to go; the others must end by themselves within about 1.4 seconds of
            // their press.
            yield return Press(Switches, button);
            yield return Wait.Seconds(0.3);
            Check(shows(), $"'{button}' has its effect");
            if (stays) yield return Press(Switches, button);
            yield return Wait.Seconds(1.1);
            Check(!shows(), $"the effect of '{button}' ends");
        }
        // The event belongs to the class, so a handler left on it would be called for later
        // drawings too.
        Camera.Drawing -= Look;
        var cache = Require<KawaseMaskCacheManager>();
        // Emptied first, so an entry found below comes from this opening and not from the round at
        // another device level.
        cache.Clear();
        yield return Press(Switches, "Window");
        yield return null;
        Check(Window.SceneObject.Active && cache.m_RTCache.ContainsKey(Window.Name), "the window opens over its own background");
        yield return Press(Window, "card/buttons/Close");
        Check(!Window.SceneObject.Active, "the window closes");

        void Look(Camera drawn)
        {
            if (drawn == camera) drawnAt = camera.Transform.LocalPosition;
        }
    }

    void CheckTriangles(Transform model, int most)
    {
        // Inactive models count as well, since a building shows one level at a time. A model
        // without a skinned renderer gives the mesh of its filter.
        var mesh = model.SceneObject.GetBelow<SkinnedRenderer>(activeOnly: false)?.Mesh
            ?? model.SceneObject.GetBelow<MeshFilter>(activeOnly: false)!.Mesh!;
        // Three indices make a triangle, so 2700 of them are 900 triangles.
        Check(mesh.Triangles.Length / 3 <= most && mesh.Patch.Count > 0, $"{model.Name} has a ground patch, and at most {most} triangles");
    }

    /// <summary>
    /// The button is found by the name that LookButton.Fill gave it, which is also its label. An
    /// unknown name throws.
    /// </summary>
    static IEnumerator Press(Transform parent, string button) => Click(ZVUIManager.uiCamera!, parent.Find(button)!.Position);

    static IEnumerator Click(Camera camera, Vector3 place)
    {
        // Press and release use the same point, worked out once, and fall in separate frames. The
        // two frames after the release give the handlers time before the caller checks.
        var point = camera.WorldToScreen(place);
        Input.Post(InputEvent.Mouse(InputKind.ButtonDown, point.X, point.Y));
        yield return null;
        Input.Post(InputEvent.Mouse(InputKind.ButtonUp, point.X, point.Y));
        yield return null;
        yield return null;
    }

    void Check(bool holds, string claim)
    {
        if (!holds) Log.Error("scene", $"It isn't true that {claim}");
        _hasFailed |= !holds;
    }
}
