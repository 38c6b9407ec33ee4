namespace Client.Common.Timing;

/// <summary>Due at this scaled time, in seconds.</summary>
readonly record struct DelayedQueueItem(double time, Action action);
