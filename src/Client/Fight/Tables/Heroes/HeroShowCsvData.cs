/*
 * Carries one row of CsvHeroShowCfg: the model with its placement and its enter and exit timing,
 * then the camera with its far and near poses, and the background resources. It has no logic of
 * its own. The Column numbers tie fields to cells by position, so a column inserted in the table
 * means renumbering the fields after it.
 */
using System.Numerics;

namespace ZorvGame;

/// <summary>The staging of a hero's 3D showcase. Rotations are Euler angles in degrees, and times are in seconds.</summary>
sealed class HeroShowCsvData
{
    [Column(0)] public int Index;
    [Column(1, IsResource = true)] public int ResId;
    [Column(2, Cell.UnderscoreVector)] public Vector3 ResPosition;
    [Column(3, Cell.UnderscoreVector)] public Vector3 ResRotation;
    [Column(4, Cell.UnderscoreVector)] public Vector3 ResScale;
    [Column(5)] public float EnterTime;
    [Column(6)] public string EnterAnimaton = "";
    [Column(7)] public float ExitTime;
    [Column(8, Cell.UnderscoreVector)] public Vector3 CamPos;
    [Column(9, Cell.UnderscoreVector)] public Vector3 CamRotation;
    [Column(10)] public float CamFarPlane;
    [Column(11)] public float CamFOV;
    [Column(12)] public int CamProjection;              // 2 is orthographic
    [Column(13, Cell.UnderscoreVector)] public Vector3 CamFarPos;
    [Column(14, Cell.UnderscoreVector)] public Vector3 CamFarRotation;
    [Column(15, Cell.UnderscoreVector)] public Vector3 CamNearPos;
    [Column(16, Cell.UnderscoreVector)] public Vector3 CamNearRotation;
    [Column(17)] public float CamTurnDuration;
    [Column(18, IsResource = true)] public int BG_ResId;
    [Column(19, IsResource = true)] public int BG_TexResId;
}
