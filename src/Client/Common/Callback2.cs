namespace Client.Common;

/// <summary>With a result.</summary>
delegate K Callback2<K>();

delegate K Callback2<K, T>(T first);
