namespace ZorvGame;

/// <summary>Base of the fight game's managers. SingletonManager calls these hooks.</summary>
class BaseSingleton
{
    public bool m_autoUpdate;

    /// <summary>Whether the manager gets the Update, LateUpdate and FixedUpdate calls. Read once, at registration.</summary>
    public bool AutoUpdate
    {
        get => m_autoUpdate;
        set => m_autoUpdate = value;
    }

    public virtual void Init() { }

    /// <summary>Called each frame with the current time and the frame's delta time, both in scaled seconds.</summary>
    public virtual void Update(float fTime, float fDTime) { }

    public virtual void LateUpdate(float fTime, float fDTime) { }

    public virtual void FixedUpdate() { }

    public virtual void Destroy() { }
}
