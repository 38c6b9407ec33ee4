/*
 * Joins the stage, the effects and the rows of buttons into one scene. Play waits for the update,
 * builds the stage, fills the switches and sets the first device level; only then does IsReady let
 * clicks through. Step turns a click into a choice, and Choose moves the camera and fills Choices
 * to suit the exhibit. The buttons keep no state: each asks the stage, the effects or the camera
 * whether it is on.
 */
using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;
using Client.Presentation;
using Client.Presentation.Quality;
using Client.Presentation.Rendering;
using Client.UI.Framework;
using Engine.Devices;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace Samples;

/// <summary>The game's look: the cast and the buildings on a river bank, with a button for each clip, level and effect.</summary>
sealed partial class LookShow : GameShow
{
    /// <summary>
    /// The names go to the animator as they stand and are compared with its current clip. Only the
    /// labels are capitalised.
    /// </summary>
    static readonly string[] s_clips = ["stand", "walk", "run", "attack", "cast", "hit", "die", "cheer", "work"];

    [Setting] public LookStage Stage { get; set; } = null!;
    [Setting] public LookEffects Effects { get; set; } = null!;
    [Setting] public RectTransform Backdrop { get; set; } = null!;
    [Setting] public Text Title { get; set; } = null!;

    /// <summary>The row with the chosen exhibit's clips or levels.</summary>
    [Setting] public RectTransform Choices { get; set; } = null!;

    [Setting] public RectTransform Switches { get; set; } = null!;
    [Setting] public RectTransform Window { get; set; } = null!;

    public bool IsReady { get; private set; }

    public void Choose(Exhibit? exhibit)
    {
        Stage.Choose(exhibit);
        Title.Content = exhibit?.Title ?? "Quillarbet";
        // Filling with no entries empties the row. A figure gets a button for each clip, a
        // building one for each of its three levels.
        if (exhibit == null) LookButton.Fill(Choices);
        else if (exhibit.Animator is { } animator)
            LookButton.Fill(Choices,
                [.. s_clips.Select(clip => Entry(Capital(clip), () => animator.Play(clip), () => animator.Current().Name == clip))]);
        else LookButton.Fill(Choices,
            [.. Enumerable.Range(1, 3).Select(level =>
                Entry($"Level {level}", () => exhibit.ShowLevel(level), () => exhibit.Models[level - 1].SceneObject.Active))]);
    }

    protected override IEnumerator Play()
    {
        // Build loads from the bundles, so the update must have ended.
        yield return AssetUpdate.Run();
        Stage.Build();
        ZVUIManager.AddChild(Backdrop, null);
        Backdrop.SceneObject.Active = true;
        var camera = Stage.Camera;
        // "Device" must stay the first entry, because SetLevel writes to the label of child 0.
        // "Skill" takes the chosen figure; with a building or nothing chosen, it takes Figures[3],
        // the firework maker.
        LookButton.Fill(Switches,
            Entry("Device", () => SetLevel(((int)DeviceManager.GetDeviceLevel() + 1) % 3)),
            Entry("Night", Effects.ToggleNight, () => Effects.IsNight),
            Entry("Bloom", () => camera.PostProcessing = !camera.PostProcessing, () => camera.PostProcessing),
            Entry("Skill", () => Effects.ToggleSkill(Stage.Chosen is { Animator: not null } chosen ? chosen : Stage.Figures[3]),
                () => Effects.IsCasting),
            Entry("Radial blur", Effects.Rush, () => PostProcessingManager.OpenRadialGrab),
            Entry("Fade", Effects.Fade, () => camera.Get<ScreenFadeController>() != null),
            Entry("Shake", LookEffects.Shake),
            Entry("Overdraw", LookEffects.ToggleOverdraw, () => camera.Renderer != null),
            Entry("Window", Effects.OpenWindow));
        LookButton.Fill((RectTransform)Window.Find("card/buttons")!, Entry("Close", () => Window.SceneObject.Active = false));
        // This must follow the filling of the switches, whose first label it sets. A GPU name that
        // matches the pattern starts at level 0, any other at 2.
        SetLevel(SoftwareRenderer().IsMatch(DeviceManager.GetGPU()) ? 0 : 2);
        Choose(null);
        IsReady = true;
        // The checks click on exhibits, and Step ignores clicks until IsReady is set.
        if (Engine.Host.Window is NoWindow) yield return CheckEverything();
    }

    protected override void Step()
    {
        var isOverUI = ZVUIManager.IsOverUI();          // it must be asked in every frame
        // A click on empty ground or on the exhibit already chosen gives null, which leads back to
        // the overview.
        if (IsReady && Input.ButtonDown(0) && !isOverUI)
            Choose(Stage.ExhibitAt(Input.Pointer) is { } hit && !ReferenceEquals(hit, Stage.Chosen) ? hit : null);
    }

    public void SetLevel(int level)
    {
        LookEffects.SetLevel(level);
        // Shows the level that the device reports, which can differ from the one asked for.
        Switches.Child(0).Get<LookButton>()!.Label.Content = DeviceManager.GetDeviceLevel().ToString();
    }

    /// <summary>
    /// Lets the test be left out, which a plain tuple would not allow.
    /// </summary>
    static (string, Action, Func<bool>?) Entry(string name, Action press, Func<bool>? isOn = null) => (name, press, isOn);

    static string Capital(string word) => CultureInfo.InvariantCulture.TextInfo.ToTitleCase(word);

    [GeneratedRegex("llvmpipe|softpipe|swiftshader|basicrender|software", RegexOptions.IgnoreCase)]
    private static partial Regex SoftwareRenderer();
}
