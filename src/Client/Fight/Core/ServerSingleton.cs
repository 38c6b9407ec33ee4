namespace ZorvGame;

/// <summary>Base of a manager that exists once. T is the derived class itself.</summary>
class ServerSingleton<T> : BaseSingleton where T : ServerSingleton<T>, new()
{
    static T? m_Instance;

    /// <summary>
    /// The instance. It is null before CreateInstance, but not declared nullable because all managers are created before use.
    /// </summary>
    public static T Instance => m_Instance!;

    /// <summary>Creates the instance if there is none. isUpdate sets AutoUpdate, and is ignored on later calls.</summary>
    public static T CreateInstance(bool isUpdate) => m_Instance ??= new T { m_autoUpdate = isUpdate };
}
