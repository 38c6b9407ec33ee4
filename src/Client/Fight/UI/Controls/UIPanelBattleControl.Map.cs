using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace ZorvGame;

// The mini-map. Its picture scrolls under a mask, so that the controlled hero's marker stays in the middle. Both
// have their pivots at the lower left.
sealed partial class UIPanelBattleControl
{
    /// <summary>The markers' templates, by monster type.</summary>
    readonly Dictionary<int, SceneObject> MapIconDic = [];

    /// <summary>The markers, by uid.</summary>
    readonly Dictionary<long, Transform> instantMapIconDic = [];

    RectTransform MapImage = null!;
    Image MiniMapImage = null!;
    Transform mainPlayerIcon = null!;
    Transform? Level;
    Vector2 MaskSize, MapImageSize;

    // The corner and the extent of what the picture shows, in world units.
    Vector2 MiniMapOriginalPoint, MiniMapWorldSize = Vector2.One;

    void MapInit()
    {
        const string picture = Dynamic + "Map/Mask/MapImage";
        MaskSize = Require<RectTransform>(Dynamic + "Map/Mask").SizeDelta;
        MapImage = Require<RectTransform>(picture);
        MiniMapImage = Require<Image>(picture);
        mainPlayerIcon = Child(picture + "/PlayerIcon");
        MapImageSize = MapImage.SizeDelta;
        Level = m_root.Find(Dynamic + "Map/Level");
        var templates = Child(picture + "/IconTemplateRoot");
        for (var i = 0; i < templates.ChildCount; i++)
        {
            if (int.TryParse(templates.Child(i).Name, out var type)) MapIconDic.TryAdd(type, templates.Child(i).SceneObject);
            else Log.Error("fight", "IconTemplateRoot下的节点名不为整数: " + templates.Child(i).Name);
        }
        Listen(FG_GameEvent.MiniMapInfo, OnMiniMapInfo);
        Listen(FG_GameEvent.ExitFightGame, OnExitFightGame);
        SetRectRransformFit(Child(Dynamic + "Map"), isLeft: true);
    }

    public void MapInitData()
    {
        if (CMapMgr.Get() is not { } map || BattleTables.Map(map.m_sceneId) is not { } row) return;
        MiniMapOriginalPoint = new Vector2(row.Mini_MinPosX, row.Mini_MinPosY);
        MiniMapWorldSize = row is { Mini_SizeX: not 0, Mini_SizeY: not 0 } ? new Vector2(row.Mini_SizeX, row.Mini_SizeY) : Vector2.One;
        MapImageSize = new Vector2(row.m_MapWidth, row.m_MapHight);
        MapImage.SizeDelta = MapImageSize;
        TextureMgr.Instance.LoadSprite(MiniMapImage, row.Mini_ResId);
    }

    /// <summary>From logic units to a place on the picture.</summary>
    public Vector3 GetMapLocalPos(Vector2 position) =>
        new((position / CMap.UnitsPerWorldUnit - MiniMapOriginalPoint) / MiniMapWorldSize * MapImageSize, 0);

    public void OnMiniMapInfo(object? payload)
    {
        if (payload is MiniMapObjectInfo news) OnMiniMapInfoNew(news.eventType, news.ObjectType, news.uid, news.curPos);
    }

    public void OnMiniMapInfoNew(MiniMapEvent change, int objectType, long uid, Vector2 position)
    {
        if (instantMapIconDic.TryGetValue(uid, out var marker))
        {
            if (change == MiniMapEvent.Move) marker.LocalPosition = GetMapLocalPos(position);
            else if (change == MiniMapEvent.Disppear && instantMapIconDic.Remove(uid)) marker.SceneObject.Destroy();
        }
        else if (change == MiniMapEvent.Appear && MapIconDic.TryGetValue(objectType, out var template))
        {
            // Monsters that stand on the map from the start appear before the panel is first shown.
            if (instantMapIconDic.Count == 0 && !IsShow()) MapInitData();
            marker = template.Copy(MapImage).Transform;
            instantMapIconDic[uid] = marker;
            marker.SceneObject.SetActiveNew(true);
            marker.LocalPosition = GetMapLocalPos(position);
            marker.SiblingIndex = mainPlayerIcon.SiblingIndex;
        }
    }

    void ClearMarkers()
    {
        foreach (var marker in instantMapIconDic.Values) marker.SceneObject.DestroyNow();
        instantMapIconDic.Clear();
    }

    protected override void LateStep() => RefreshMapNew();

    public void RefreshMapNew()
    {
        if (Module == null) return;
        Module.GetMasterInfo(out var position, out var facing);
        if (position == Vector2.Zero || facing == Vector2.Zero) return;
        var place = GetMapLocalPos(position);
        mainPlayerIcon.LocalPosition = place;
        mainPlayerIcon.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(facing.Y, facing.X));
        MapImage.LocalPosition = new Vector3(MaskSize / 2, 0) - place;
    }

    /// <summary>Only the first text is shown.</summary>
    public void SetCurMapLevelText(string[] texts) => Level?.Find("Text")?.Get<Text>()?.Content = texts.FirstOrDefault() ?? "";

    public void SetCurMapLevelTextActive(bool active) => Level?.SceneObject.Active = active;

    void OnExitFightGame(object? _)
    {
        TextureMgr.Instance.UnloadSprite(MiniMapImage);
        foreach (var icon in m_IconList) TextureMgr.Instance.UnloadSprite(icon.Icon);
    }
}
