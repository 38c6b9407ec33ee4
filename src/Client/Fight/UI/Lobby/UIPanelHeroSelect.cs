/*
 * Builds one icon per showcase row in Init and drives the preview through the shared HeroPhotoMgr.
 * Showing the panel hands that manager this panel's RawImage and selects hero 1; a click on an
 * icon goes through the same OnSelectHero, and hiding the panel resets the manager. The list folds
 * by a change of the scroll view's height, with isUnFold and isPlayFold as its state.
 */
using System.Numerics;
using Client.UI.Widgets.Small;
using Engine;
using Engine.Devices;
using Engine.Inputs;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>The lobby's hero selection: a list of icons that folds, and the chosen hero in the showcase.</summary>
sealed class UIPanelHeroSelect : UIBase
{
    sealed record HeroIconData(int heroId, HeroShowCsvData config, SceneObject iconSelect);

    const string List = Dynamic + "LeftPart/Btn_OpenHeroList";
    const float ListHeight = 600, FoldSeconds = 0.5f, IconGap = 8;

    readonly List<HeroIconData> heroIconList = [];
    Transform ShowHeroIcon = null!;
    RectTransform ScrollView = null!, Content = null!;
    SceneObject HeroIconTemplate = null!;
    RawImage rawImage = null!;
    float ListWidth;
    /// <summary>
    /// isUnFold is the state that the list has or is moving to. isPlayFold is true while the tween
    /// runs.
    /// </summary>
    bool isUnFold = true, isPlayFold;
    /// <summary>
    /// -1 while nothing is selected, so that showing the panel again gets past the same-hero check
    /// in OnSelectHero.
    /// </summary>
    int curSelectId = -1;

    public override void Init()
    {
        base.Init();
        ShowHeroIcon = Child(List + "/Icon");
        HeroIconTemplate = Child(List + "/HeroIcon").SceneObject;
        rawImage = Require<RawImage>(Dynamic + "RawImage");
        ScrollView = Require<RectTransform>(List + "/Scroll View");
        Content = Require<RectTransform>(List + "/Scroll View/Viewport/Content");
        UIDragListener.Get(Child(Dynamic + "LeftPart/DragEvent").SceneObject).OnDragEvent = OnDragEvent;
        Require<Button>(Dynamic + "BtnClose").Clicked += static () => LayoutMgr.Instance.ClosePanel(LogicModuleIndex.eLM_PanelHeroSelect);
        Require<Button>(Dynamic + "RightPart/BG/Btn_Talent").Clicked += HeroPhotoMgr.Instance.ChangePhotoView;
        Require<Button>(List).Clicked += OnClickOpenHeroList;
        // Must be read before the first fold, which writes it back into SizeDelta; a width still
        // at 0 would collapse the list.
        ListWidth = ScrollView.SizeDelta.X;
        OpenHeroList(immediately: true);
        InitLeftHeroList();
    }

    public override void ShowPanel(bool toShow)
    {
        base.ShowPanel(toShow);
        if (toShow)
        {
            HeroPhotoMgr.Instance.rawImage = rawImage;
            OnSelectHero(1);
        }
        else
        {
            curSelectId = -1;
            HeroPhotoMgr.Instance.ResetData();
        }
    }

    public void OnSelectHero(int heroId)
    {
        if (heroId == curSelectId) return;
        curSelectId = heroId;
        Client.Inst()!.SelectCharacterIndex = heroId;
        foreach (var icon in heroIconList) icon.iconSelect.Active = icon.heroId == heroId;
        rawImage.SceneObject.Active = true;
        // An id without an icon still becomes the current selection, with no icon marked; only the
        // photo is skipped.
        if (heroIconList.FindLast(icon => icon.heroId == heroId) is { } chosen) HeroPhotoMgr.Instance.ShowPhoto(chosen.config);
        else Log.Error("fight", "HeroSelect 选中的icon对应的数据没有:" + heroId);
    }

    public void OpenHeroList(bool immediately) => Fold(open: true, immediately);

    public void CloseHeroList(bool immediately) => Fold(open: false, immediately);

    void OnClickOpenHeroList()
    {
        // Clicks during a fold are ignored, so the button can't reverse one halfway.
        if (!isPlayFold) Fold(!isUnFold, immediately: false);
    }

    void Fold(bool open, bool immediately)
    {
        var size = new Vector2(ListWidth, open ? ListHeight : 0);
        // An older tween would go on writing SizeDelta against the new target, even after an
        // immediate fold.
        Tween.KillAllOf(ScrollView);
        isUnFold = open;
        isPlayFold = !immediately;
        // A Y scale of -1 turns the icon upside down while the list is folded.
        ShowHeroIcon.LocalScale = new Vector3(1, open ? 1 : -1, 1);
        if (immediately) ScrollView.SizeDelta = size;
        else
        {
            Tween.Of(ScrollView, static list => list.SizeDelta, static (list, value) => list.SizeDelta = value, size, FoldSeconds)
                .OnComplete(() => isPlayFold = false);
        }
    }

    /// <summary>Stacks the icons from the top, for the heroes from 1 to the first gap in the showcase table.</summary>
    void InitLeftHeroList()
    {
        var height = 0f;
        for (var id = 1; HeroPhotoMgr.GetShowData(id) is { } row; id++)
        {
            var icon = (RectTransform)HeroIconTemplate.Copy(Content).Transform;
            icon.SceneObject.Active = true;
            icon.LocalScale = Vector3.One;
            // With icons 100 high and the gap of 8, the first three sit at 0, -108 and -216, and
            // Content ends up 324 high, the last gap included.
            icon.AnchoredPosition = new Vector2(0, -height);
            height += icon.SizeDelta.Y + IconGap;
            // The handler captures row, which is new on each pass. The loop shares one id, which
            // would stand at the first gap by the time of a click.
            icon.Get<Button>()!.Clicked += () => OnSelectHero(row.Index);
            TextureMgr.Instance.LoadSprite(icon.Get<Image>()!, BattleTables.Hero(row.Index)?.IconRes ?? 0);
            heroIconList.Add(new(row.Index, row, icon.Find("Select")!.SceneObject));
        }
        Content.SizeDelta = Content.SizeDelta with { Y = height };
    }

    static void OnDragEvent(eDragEvent kind, Vector2 offset)
    {
        // The offset becomes a share of the screen's width, so results don't depend on resolution:
        // an X of 192 on a 1920 wide screen passes -0.1.
        if (kind == eDragEvent.Drag) HeroPhotoMgr.Instance.RotatePhoto(-offset.X / Screen.Width);
    }

    /// <summary>Two keys let a developer check that an unused icon is unloaded.</summary>
    protected override void Step()
    {
        if (Input.KeyDown(Key.H))
        {
            Log.RoutineError("fight", "去除引用");
            HeroIconTemplate.Get<Image>()!.Sprite = null;
        }
        if (Input.KeyDown(Key.J))
        {
            Log.RoutineError("fight", "UnloadUnusedAssets");
            Engine.Content.Resources.UnloadUnused();
        }
    }
}
