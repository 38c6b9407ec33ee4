namespace Client.Common;

// Callback delegates. They have no variance, because the message bus tells listeners apart by exact type.

delegate void Callback();

delegate void Callback<T>(T first);

delegate void Callback<T, U>(T first, U second);

delegate void Callback<T, U, V>(T first, U second, V third);
delegate void Callback<T, U, V, W>(T first, U second, V third, W fourth);
