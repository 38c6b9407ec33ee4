namespace ZorvGame;

/// A manager that exists once: `class CameraMgr : ServerSingleton<CameraMgr>`.
class ServerSingleton<T> : BaseSingleton where T : ServerSingleton<T>, new()
{
    static T? m_Instance;

    /// Null before CreateInstance. Not marked so: all managers are made before anything asks for one.
    public static T Instance => m_Instance!;

    /// Says whether the manager gets frame and fixed steps; only the first call counts.
    public static T CreateInstance(bool isUpdate) => m_Instance ??= new T { m_autoUpdate = isUpdate };
}
