using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;

namespace Client.Presentation;

/// <summary>Publishes the time t to all shaders as "_RealTime": (t / 20, t, 2t, 3t). ResMgr disables it on low-level devices.</summary>
sealed class ShaderSetGlobalVector : Behaviour
{
    /// <summary>When false, t is the scaled time.</summary>
    [Setting] public bool use_real_time = true;

    protected override void Step() =>
        Globals.Values.SetVector("_RealTime", new Vector4(1 / 20f, 1, 2, 3) * (float)(use_real_time ? Clock.RealTime : Clock.Time));
}
