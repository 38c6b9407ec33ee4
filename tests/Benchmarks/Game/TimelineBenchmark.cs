/*
 * Compares the cost of animating figures through one timeline with that of their own animators.
 * Run builds a stage of figures whose bones all turn by one shared clip, and gives the stage a
 * player with a track for each figure. Both sides of the comparison run the same method, Play, so
 * only the player's state, which Switch toggles, decides what is measured.
 */
using System.Numerics;
using Benchmarks.Measuring;
using Engine;
using Engine.Animating;
using Engine.Animating.Timelines;
using Engine.Objects;

namespace Benchmarks.Game;

/// <summary>Frames in which a timeline drives 20 figures, against frames in which their own animators play the same clip.</summary>
static class TimelineBenchmark
{
    const int Figures = 20, Bones = 20, Frames = 100;

    public static void Run()
    {
        Host.Start(new HostOptions());
        // The last key equals the first, so the looping clip has no jump at its end.
        Vector4[] turns = [Quaternion.Identity.AsVector4(), Maths.FromEuler(new Vector3(40, 0, 0)).AsVector4(),
            Quaternion.Identity.AsVector4()];
        var clip = new AnimationClip
        {
            Loops = true,
            Tracks = [.. Enumerable.Range(0, Bones)
                .Select(bone => new AnimationTrack($"{bone}", "Transform.LocalRotation", KeyShape.Linear, [0, 0.5f, 1], turns))],
        };
        var controller = new AnimatorController
        {
            Layers = [new AnimatorLayer { States = [new AnimatorState { Name = "run", Clip = clip }] }]
        };
        var stage = new SceneObject("stage");
        // The names are the links: a figure's number is its timeline track's target, and a bone's
        // number is its track name in the clip.
        for (var i = 0; i < Figures; i++)
        {
            var figure = new SceneObject($"{i}", stage.Transform);
            for (var bone = 0; bone < Bones; bone++) _ = new SceneObject($"{bone}", figure.Transform);
            figure.Add<Animator>().Controller = controller;
        }
        var player = stage.Add<TimelinePlayer>();
        player.Timeline = new Timeline
        {
            Tracks = [.. Enumerable.Range(0, Figures)
                .Select(i => new AnimateTrack { Target = $"{i}", Clips = [new AnimateClip { Clip = clip, Length = 1000 }] })],
        };
        // Starts the player, so that the first measured side runs under the timeline.
        Switch();
        Ratio.Print($"{Frames} frames of {Figures} figures under a timeline, against their animators", Play, Play, tidy: Switch);
        Host.Stop();

        void Play()
        {
            for (var i = 0; i < Frames; i++) Frame();
        }

        void Switch()
        {
            if (player.IsPlaying) player.Stop();
            else player.Play();
            Frame();
        }
    }

    static void Frame()
    {
        Engine.Frames.Clock.Advance(1.0 / 60);
        Host.RunFrame();
    }
}
