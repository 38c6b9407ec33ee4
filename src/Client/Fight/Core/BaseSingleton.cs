namespace ZorvGame;

/// Base of the fight game's managers. Their registry calls these hooks.
class BaseSingleton
{
    public bool m_autoUpdate;

    /// Whether it wants the frame and fixed steps. Read once, when a registry takes it.
    public bool AutoUpdate
    {
        get => m_autoUpdate;
        set => m_autoUpdate = value;
    }

    public virtual void Init() { }

    /// Both in scaled seconds: the time and what this frame added to it.
    public virtual void Update(float fTime, float fDTime) { }

    public virtual void LateUpdate(float fTime, float fDTime) { }

    public virtual void FixedUpdate() { }

    public virtual void Destroy() { }
}
