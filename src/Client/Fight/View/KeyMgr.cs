namespace ZorvGame;

/// <summary>The battle's keyboard. It reads no keys yet.</summary>
sealed class KeyMgr : ServerSingleton<KeyMgr>
{
    /// <summary>A callback for each frame, which scripts set.</summary>
    public Action<float, float>? Updatefunc { get; set; }
}
