namespace ZorvGame;

/// <summary>A manager that exists once: `class CameraMgr : ServerSingleton&lt;CameraMgr>`.</summary>
class ServerSingleton<T> : BaseSingleton where T : ServerSingleton<T>, new()
{
    static T? m_Instance;

    /// <summary>Null before CreateInstance. Not marked so: all managers are made before anything asks for one.</summary>
    public static T Instance => m_Instance!;

    /// <summary>Says whether the manager gets frame and fixed steps; only the first call counts.</summary>
    public static T CreateInstance(bool isUpdate) => m_Instance ??= new T { m_autoUpdate = isUpdate };
}
