using System.Numerics;
using Client.Fight.UI.Numbers;
using Engine;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>
/// One boss's bar: icon, name and level, his health with a strip that trails behind it, a cast bar, and a mark before his ultimate.
/// </summary>
sealed class BossItem
{
    const float SlideSeconds = 0.6f, DefeatedAlpha = 0.6f;

    /// <summary>The anchored positions of a hidden and of a shown bar.</summary>
    static readonly Vector2 HPTopPosition = new(0, 50), HPBottomPosition = new(0, -122);

    readonly RectTransform Root;
    readonly Slider HPSlider, CastSlider;
    readonly Image Icon, Fill_HP2_Image;
    readonly Text Name, Level, HPText, BossWarningText;
    readonly SceneObject BossSkillRoot;

    /// <summary>It is one of two bars, and stays on the screen when its boss has fallen.</summary>
    readonly bool IsDouble;

    Tween HPMoveTweener, CastTweener;
    int MaxHP, _shownHP;
    bool isShowBossHP;

    /// <summary>The health of the last rendered frames, as a ring. The trailing strip shows the oldest.</summary>
    float[]? circleRoot;
    int _oldest;

    public BossItem(Transform root, bool isDouble)
    {
        Root = root.Require<RectTransform>();
        HPSlider = root.Require<Slider>();
        CastSlider = root.Require<Slider>("CastSlider");
        IsDouble = isDouble;
        Icon = root.Require<Image>("Icon");
        Name = root.Require<Text>("Icon/TextName");
        Level = root.Require<Text>("Icon/TextLevel");
        HPText = root.Require<Text>("Fill HP1/HPText");
        Fill_HP2_Image = root.Require<Image>("Fill_HP2/Fill");
        BossSkillRoot = root.Require<Transform>("boss_skill_root").SceneObject;
        BossWarningText = root.Require<Text>("boss_skill_root/root/icon_lb");
        Fill_HP2_Image.Transform.Parent!.SceneObject.Active = true;
    }

    /// <summary>Null while the bar has no boss.</summary>
    public int? ID { get; private set; }

    /// <summary>
    /// The boss's health, from 0 to 1. The next step shows it. The logic may report a change before it has limited the value.
    /// </summary>
    public float HPPercent { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>Fills the bar. False for a monster without a row in the boss table.</summary>
    public bool OnBossCreate(MonsterCSV boss, int id, float healthFactor)
    {
        if (BattleTables.Boss(boss.ID) is not { } row) return false;
        ID = id;
        HPPercent = 1;
        _shownHP = -1;

        // The product is a float, since in doubles 0.9f of 1000 would be 899. Without a factor, a large maximum stays exact.
        MaxHP = healthFactor == 1 ? boss.lMaxHp : (int)MathF.Floor(healthFactor * boss.lMaxHp);
        TextureMgr.Instance.LoadSprite(Icon, row.IconId);
        Level.Content = row.Level;
        Name.Content = FGDocmData.GetLabelByCfg(row.NameIndex) is { Length: > 0 } name ? name : row.Name;
        if (FGDocmData.GetLabel("doc_fightgame", "content", (int)FGDocmData.CommonLabelText.BossSkillComing) is { Length: > 0 } warning)
            BossWarningText.Content = warning;
        circleRoot ??= new float[Math.Max(FightGameConfig.Current.HPDelayFrame, 1)];
        Array.Fill(circleRoot, 1);
        Fill_HP2_Image.FillAmount = 1;
        ShowHealth();
        return true;
    }

    public void Step()
    {
        if (!isShowBossHP) return;
        Fill_HP2_Image.FillAmount = circleRoot![_oldest];
        circleRoot[_oldest] = HPPercent;
        _oldest = (_oldest + 1) % circleRoot.Length;
        ShowHealth();
        if (HPPercent <= 0) HideBossHP(force: false);
    }

    void ShowHealth()
    {
        var health = (int)(MaxHP * HPPercent);
        if (HPSlider.Value != HPPercent) HPSlider.Value = HPPercent;
        if (health != _shownHP) HPText.Content = $"{health}/{MaxHP}";
        _shownHP = health;
    }

    public void ShowWarning(bool show) => BossSkillRoot.Active = show;

    // ---- sliding

    /// <summary>Does nothing for a bar that shows already, or has no living boss.</summary>
    public void ShowBossHP()
    {
        if (isShowBossHP || ID == null || HPPercent <= 0) return;
        Root.SceneObject.Active = true;
        isShowBossHP = true;
        if (IsDouble) SetAlpha(1);
        Slide(HPTopPosition, HPBottomPosition, Ease.OutSine);
    }

    /// <summary>Without force, one of two bars only turns pale.</summary>
    public void HideBossHP(bool force)
    {
        ShowWarning(false);
        HideCast();
        if (!isShowBossHP) return;
        isShowBossHP = false;
        if (IsDouble && !force)
        {
            Fill_HP2_Image.FillAmount = 0;
            SetAlpha(DefeatedAlpha);
        }
        else Slide(HPBottomPosition, HPTopPosition, Ease.InSine).OnComplete(() => Root.SceneObject.Active = false);
    }

    /// <summary>Removes the bar at once. It keeps its boss, because a cutscene may close the panel and show the bar again.</summary>
    public void TakeOffScreen()
    {
        HPMoveTweener.Kill();
        Root.SceneObject.Active = false;
        Root.AnchoredPosition = HPTopPosition;
        isShowBossHP = false;
    }

    public void ForgetBoss() => ID = null;

    public void ReleaseIcon() => TextureMgr.Instance.UnloadSprite(Icon);

    Tween Slide(Vector2 from, Vector2 to, Ease ease)
    {
        HPMoveTweener.Kill();
        Root.AnchoredPosition = from;
        HPMoveTweener = Root.TweenAnchoredPosition(to, SlideSeconds).SetEase(ease);
        return HPMoveTweener;
    }

    void SetAlpha(float alpha)
    {
        var color = Color.White.WithAlpha(alpha);
        HPText.Color = color;
        Name.Color = color;
        Level.Color = color;
        Icon.Color = color;
    }

    // ---- the cast bar

    public void ShowCast(float seconds)
    {
        CastTweener.Kill();
        CastSlider.SceneObject.Active = true;
        CastSlider.Value = 1;
        CastTweener = Tween.Of(CastSlider, static bar => bar.Value, static (bar, value) => bar.Value = value, 0, seconds)
            .SetEase(Ease.Linear)
            .OnComplete(HideCast);
    }

    public void HideCast()
    {
        CastTweener.Kill();
        CastSlider.SceneObject.Active = false;
    }

    public void PauseCast(bool isPaused) => CastTweener.SetPaused(isPaused);
}
