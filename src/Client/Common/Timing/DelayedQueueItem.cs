namespace Client.Common.Timing;

/// <summary>An action that is due at the given scaled time, in seconds.</summary>
readonly record struct DelayedQueueItem(double time, Action action);
