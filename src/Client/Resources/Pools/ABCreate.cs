namespace Client.Resources.Pools;

/// <summary>A bundle that waits to be opened.</summary>
record struct ABCreate(string pkg_name, string path);
