using System.Numerics;
using Engine.Objects;

namespace ZorvGame;

/// <summary>What an entity is made from. The entity keeps the record, and its setters write their values back into it.</summary>
sealed class EntityBaseInfo
{
    public int m_resID;

    /// <summary>If set, the resource is requested by this name; otherwise the entity fills it in.</summary>
    public string? m_strName;

    public Vector3 m_vPos;

    /// <summary>Euler angles in degrees.</summary>
    public Vector3 m_vRotate;
    public Vector3 m_vScale = Vector3.One;

    /// <summary>With a parent, the entity sits at the parent's origin.</summary>
    public Transform? m_parent;
    public int m_ilayer;

    /// <summary>Added to each renderer's own sorting order.</summary>
    public int m_order;
    public bool m_active = true;

    public float m_soundVolume;
    public int m_soundType;
    public bool m_soundLoop;
}
