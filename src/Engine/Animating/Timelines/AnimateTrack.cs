/*
 * Poses the target from the last clip that has started. Creating the output binds each clip once;
 * the player then passes its time to Pose, and Release ends the animator's rest.
 */
using Engine.Objects;

namespace Engine.Animating.Timelines;

/// <summary>Animates its target and the descendants. An animator on the target rests meanwhile, and starts anew afterwards.</summary>
public sealed class AnimateTrack : TimelineTrack<AnimateClip>
{
    internal override TrackOutput CreateOutput(SceneObject target) => new Output(Clips, target);

    sealed class Output : TrackOutput
    {
        readonly AnimateClip[] _clips;
        readonly ClipBinding[] _bindings;
        readonly Animator? _animator;
        int _shown = -1;

        public Output(AnimateClip[] clips, SceneObject target) : base(target)
        {
            _clips = clips;
            _bindings = Array.ConvertAll(clips,
                clip => clip.Clip is null ? ClipBinding.None : new ClipBinding(clip.Clip, target.Transform));
            _animator = target.Get<Animator>();
            _animator?.Rest();
        }

        public override void Pose(double time)
        {
            if (_clips.Length == 0) return;
            // The walk stops at the first clip that lies ahead, so it relies on clips ordered by
            // Start.
            var index = 0;
            while (index + 1 < _clips.Length && _clips[index + 1].Start <= time) index++;
            if (index != _shown)
            {
                // Clips may animate different settings. Those that lie ahead show their first pose, and those behind their last.
                for (var i = _clips.Length - 1; i > index; i--) Show(i, time, 1);
                // Ascending order lets the latest of the past clips win where they share a
                // setting.
                for (var i = 0; i < index; i++) Show(i, time, 1);
                _shown = index;
            }
            var clip = _clips[index];
            // With Start 2 and Fade 0.5, time 2.1 gives a weight of 0.2.
            var weight = index > 0 && time < clip.Start + clip.Fade ? (float)(time - clip.Start) / clip.Fade : 1;
            // Show blends from the target's current values, so the previous clip is posed in full
            // first; otherwise each frame would blend from the last frame's mixture.
            if (weight < 1) Show(index - 1, time, 1);
            Show(index, time, weight);
        }

        void Show(int index, double time, float weight) => _bindings[index].Show(_clips[index].LocalTime(time), weight);

        public override void Release()
        {
            if (_animator != null) _animator.EndRest();
        }
    }
}
