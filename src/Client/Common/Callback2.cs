namespace Client.Common;

/// With a result.
delegate K Callback2<K>();

delegate K Callback2<K, T>(T first);
