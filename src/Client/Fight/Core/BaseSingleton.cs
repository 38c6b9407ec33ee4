namespace ZorvGame;

/// <summary>Base of the fight game's managers. Their registry calls these hooks.</summary>
class BaseSingleton
{
    public bool m_autoUpdate;

    /// <summary>Whether it wants the frame and fixed steps. Read once, when a registry takes it.</summary>
    public bool AutoUpdate
    {
        get => m_autoUpdate;
        set => m_autoUpdate = value;
    }

    public virtual void Init() { }

    /// <summary>Both in scaled seconds: the time and what this frame added to it.</summary>
    public virtual void Update(float fTime, float fDTime) { }

    public virtual void LateUpdate(float fTime, float fDTime) { }

    public virtual void FixedUpdate() { }

    public virtual void Destroy() { }
}
