namespace Client.Common;

/// <summary>Callback delegates that return a result.</summary>
delegate K Callback2<K>();

delegate K Callback2<K, T>(T first);
