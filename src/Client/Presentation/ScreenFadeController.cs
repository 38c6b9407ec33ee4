using System.Collections;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Pipeline;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;

namespace Client.Presentation;

/// <summary>Fades its camera's picture from or to black, and then removes itself. Set duration and fade_in right after adding it.</summary>
sealed class ScreenFadeController : Behaviour, IImageEffect
{
    /// <summary>In scaled seconds. Below 0 there is no fade.</summary>
    [Setting] public float duration = -1;

    /// <summary>True goes from black to the picture.</summary>
    [Setting] public bool fade_in = true;

    Material? mMaterial;

    public void OnRenderImage(CameraPicture picture)
    {
        if (mMaterial == null) return;
        var copy = picture.RentCopy();
        picture.Blit(copy, mMaterial);
        copy.Return();
    }

    protected override void FirstStep()
    {
        if (duration >= 0 && Shader.Find("ScreenDarken") is { } shader)
        {
            mMaterial = new Material(shader);
            mMaterial.Values.SetFloat("_Duration", duration);
            mMaterial.Values.SetFloat("_StartTime", (float)(Clock.Time - Clock.SceneStart));
            mMaterial.Values.SetFloat("_FadeIn", fade_in ? 1 : 0);
            StartRoutine(EndLater());
            return;
        }
        if (duration >= 0) Log.Error("drawing", "Play screen fade error: can't find shader!");
        Destroy();
    }

    IEnumerator EndLater()
    {
        yield return Wait.Seconds(duration + 0.1);
        Destroy();
    }

    protected override void OnDisable() => Destroy();

    protected override void OnDestroy() => mMaterial?.DestroyNow();
}
