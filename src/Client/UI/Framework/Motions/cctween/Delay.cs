namespace cctween;

/// <summary>Only takes time.</summary>
sealed class Delay(float duration) : Motion(duration);
