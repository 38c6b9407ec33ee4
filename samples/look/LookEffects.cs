/*
 * Applies the scene's switches to the camera, the light and the global colours. The buttons call
 * the toggles and one-shot effects, and these keep what they need to undo or restart: the figure
 * that casts, and the running tweens. The overdraw view has no flag of its own; a renderer on the
 * camera means that it is on. LateStep derives the background from whatever the others have set.
 */
using System.Collections;
using Client.Presentation;
using Client.Presentation.Quality;
using Client.Presentation.Rendering;
using Client.Presentation.Rendering.Checking;
using Client.Script;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Objects;
using Engine.Particles;
using Engine.Routines;
using Engine.Tweens;
using FGame;

namespace Samples;

/// <summary>Switches the device level, the light and the screen effects, as scripts would.</summary>
sealed class LookEffects : Behaviour
{
    const float Afternoon = 0.7f;

    Tween _dusk, _rush;
    /// <summary>
    /// The figure for which the skill was begun; null while there is none.
    /// </summary>
    Exhibit? _caster;
    int _grabs;

    [Setting] public DayNightController Cycle { get; set; } = null!;
    [Setting] public SceneObject Window { get; set; } = null!;
    [Setting] public ParticleEmitter Sparks { get; set; } = null!;

    public bool IsNight { get; private set; }
    public bool IsCasting => _caster != null;

    static Camera Camera => URPBaseCamera.GetInstance()!.GetCamera();

    /// <summary>A level from the command line stays, whatever is asked for.</summary>
    public static void SetLevel(int level)
    {
        // This comes first: the two calls below read the level that the device really took, which
        // may not be the one asked for.
        DeviceManager.ResetDeviceLevel(level);
        ZVUtil.SetPlannerShadow(!DeviceManager.IsLowLevel());
        PostProcessingManager.SetMainLightMode(DeviceManager.IsLowLevel() ? 2 : 1);
    }

    public void ToggleNight()
    {
        IsNight = !IsNight;
        // The new tween starts at the current time of day, so a press halfway, say at 0.35, turns
        // back from there without a jump. Without the kill, two tweens would write the time.
        _dusk.Kill();
        _dusk = Tween.Feed(Cycle.currentTimeOfDay, IsNight ? 0 : Afternoon, 0.8f, time =>
        {
            Cycle.currentTimeOfDay = time;
            Cycle.UpdateCycle();
        });
    }

    /// <summary>Dims all but one figure, or ends that.</summary>
    public void ToggleSkill(Exhibit figure)
    {
        // The second call ends the skill for the figure that began it, and ignores its argument.
        if (_caster is { } caster)
        {
            GlobalColor.TweenGlobalColorDefault();
            GlobalColor.TweenSingleDefault(caster.Renderer);
            GlobalColor.TweenSingleCampDefault(caster.Renderer, (int)GlobalColor.HeroType.Water);
            Sparks.Stop();
            _caster = null;
            return;
        }
        _caster = figure;
        GlobalColor.TweenGlobalColorDark();
        GlobalColor.TweenSingleLight(figure.Renderer);
        GlobalColor.TweenSingleCampLight(figure.Renderer, (int)GlobalColor.HeroType.Water);
        // This needs an exhibit with an animator, so callers must not pass a building.
        figure.Animator!.Play("cast");
        Sparks.Transform.Position = figure.Place;
        Sparks.Play();
    }

    public void Rush()
    {
        var blur = Require<RadialBlurControl>();
        // Otherwise two tweens would write the radius, and the first to end would switch the blur
        // off under the other.
        _rush.Kill();
        blur.radialBlurEffectOn = true;
        _rush = Tween.Feed(0, 0.25f, 0.6f, radius => blur.radialBlurRadius = radius)
            .SetLoops(2, thereAndBack: true)
            .OnComplete(() => blur.radialBlurEffectOn = false);
    }

    public void Fade() => StartRoutine(FadeOutAndIn());

    public static void Shake() => Camera.SceneObject.GetOrAdd<CameraShake>().Shake(0.3f, 0.25f, 0.2f, 0, 25);

    public static void ToggleOverdraw()
    {
        if (Camera.Renderer != null)
        {
            Camera.Renderer = null;
            return;
        }
        var solid = BuiltIn.Load<Material>("materials/overdraw")!;
        var transparent = BuiltIn.Load<Material>("materials/overdraw_transparent")!;
        Camera.Renderer = new OverDrawRendererData(solid, transparent).Create();
    }

    /// <summary>The window opens when its background has been grabbed.</summary>
    public void OpenWindow()
    {
        Camera.Renderer = null;             // the overdraw view runs no features
        PostProcessingManager.StartGrabKawasePic([Camera], ++_grabs, (_, isDone) => Window.Active = isDone);
        // The window's name is the key under which its background is looked up in the cache.
        PostProcessingManager.StartCacheKawasePic(Window.Name);
    }

    /// <summary>
    /// Set anew each time, so the sky keeps up with the fog while the day cycle or a skill changes
    /// the colours.
    /// </summary>
    protected override void LateStep() =>
        Camera.Background = Camera.Renderer != null ? Color.Black : Surroundings.FogColor * GlobalColor.SkillStateDarkColor;

    static IEnumerator FadeOutAndIn()
    {
        // Two controllers follow each other, the first with fade_in false. The wait reads the
        // controller's own duration, so the second starts when the first has had its time.
        foreach (var isIn in new[] { false, true })
        {
            var fade = Camera.SceneObject.Add<ScreenFadeController>();
            fade.duration = 0.5f;
            fade.fade_in = isIn;
            yield return Wait.Seconds(fade.duration);
        }
    }
}
