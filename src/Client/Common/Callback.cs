namespace Client.Common;

delegate void Callback<in T, in U>(T first, U second);
