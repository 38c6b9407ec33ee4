using System.Numerics;

namespace ZorvGame;

/// <summary>An object that is bound to a track of a cutscene.</summary>
struct TLBindData
{
    [Column(8)] public int BindResId;                   // a resource id, or for a monster its monster id
    [Column(9)] public string BindingTrack;
    [Column(10)] public string ParentPath;
    public Vector2 EndPos;                              // on the battle map; the file holds half of it
    [Column(15)] public int CreatAngle;
    [Column(13)] public int FreshMonster;

    [Column(11, Cell.Pair, Name = nameof(EndPos))]
    float[] EndPosCell
    {
        set
        {
            if (value is [var x, var y]) EndPos = new Vector2(x, y) * 2;
            else if (value.Length > 0) TableLog.Error("TimelineMonster  BornPos配置错误");
        }
    }
}
