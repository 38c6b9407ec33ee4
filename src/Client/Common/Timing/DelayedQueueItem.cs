namespace Client.Common.Timing;

/// Due at this scaled time, in seconds.
readonly record struct DelayedQueueItem(double time, Action action);
