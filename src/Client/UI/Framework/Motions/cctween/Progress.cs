namespace cctween;

/// <summary>Reports a value on its way between two others, in every frame.</summary>
sealed class Progress(float duration, float from, float to, Action<float>? onProgress) : Motion(duration)
{
    protected override void Apply(float progress) => onProgress?.Invoke(float.Lerp(from, to, progress));
}
