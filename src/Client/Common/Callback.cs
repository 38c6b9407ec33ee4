namespace Client.Common;

// No variance: a message bus tells listeners apart by their exact types.

delegate void Callback();

delegate void Callback<T>(T first);

delegate void Callback<T, U>(T first, U second);

delegate void Callback<T, U, V>(T first, U second, V third);
