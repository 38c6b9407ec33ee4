/*
 * Receives one scene row. Most cells go straight into fields, while the size and fog cells pass
 * through private properties, because each of them fills two fields. Code that uses the scene
 * reads the fields and not these properties.
 */
using System.Numerics;
using Engine;

namespace ZorvGame;

/// <summary>The 3D scene behind a battle map.</summary>
sealed class CsvSceneInfo
{
    [Column(0)] public uint m_SceneID;
    [Column(1, IsResource = true)] public uint m_ResID;
    public string m_Size = "";
    public Vector3 m_vSize;
    [Column(3, IsResource = true)] public int m_LightMap;
    [Column(4)] public Color m_FogColor;
    public float m_fogDistanceStart;
    public float m_fogDistanceEnd;
    [Column(6, Names = eAllCSV.eAC_CsvSoundCfg)] public int m_bgm;
    [Column(7)] public int m_ViewType;                  // for the battle camera
    [Column(8, IsResource = true)] public int m_staticData;     // the walk-block grid
    [Column(9, IsResource = true)] public int m_heightData;

    // What is loaded together with the scene.
    [Column(11, Cell.Semicolons)] public List<int> m_reLoadMonsterId = [];
    [Column(12, Cell.Semicolons, IsResource = true)] public List<int> m_ReLoadTimeLineResId = [];
    [Column(13, Cell.Semicolons, IsResource = true)] public List<int> m_ReLoadEffectResId = [];
    [Column(14, Cell.Semicolons, IsResource = true)] public List<int> m_ReLoadSoundResId = [];

    /// <summary>
    /// The size cell is kept both as its text in m_Size and as a parsed vector in m_vSize, so code
    /// that changes one must change the other.
    /// </summary>
    [Column(2, Cell.UnderscoreVector, Name = nameof(m_Size))]
    string SizeCell
    {
        set
        {
            m_vSize = CustomMath.GetVector3(value);
            m_Size = value;
        }
    }

    [Column(5, Cell.Pair)]
    float[] FogDistance
    {
        // An array of 10 and 50 sets start 10 and end 50. An array of another length sets both to
        // 0, so no distance from an earlier value remains.
        set => (m_fogDistanceStart, m_fogDistanceEnd) = value is [var start, var end] ? (start, end) : (0, 0);
    }
}
