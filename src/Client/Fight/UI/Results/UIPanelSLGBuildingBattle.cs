/*
 * Draws what SLGBuildingBattleModule passes on from scripts. Init finds the controls of both
 * teams, InitData hides the banners, and InitDynamicText fills in the default texts; the setters
 * then change one team or the whole screen. Health and the black mask are animated, and each new
 * animation first kills the one running on the same control.
 */
using Engine;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Controls;
using Engine.UI.Meshes;
using Engine.UI.Texts;
using static ZorvGame.FGDocmData.CommonLabelText;

namespace ZorvGame;

/// <summary>Two teams with name, portrait and health, and the banners of victory and defeat.</summary>
sealed class UIPanelSLGBuildingBattle : UIBase
{
    /// <param name="hp_deficiency">The bar that trails behind hp, and so shows what has just been lost.</param>
    sealed record TeamInfo(Image head, Slider hp, Slider hp_deficiency, Text name);

    TeamInfo TeamLeft = null!, TeamRight = null!;
    Transform _victory = null!, _defeat = null!;
    Button _exit = null!;
    Image _mask = null!;

    public override void Init()
    {
        base.Init();
        TeamLeft = Find(Dynamic + "bottom_center/team_left/");
        TeamRight = Find(Dynamic + "bottom_center/team_right/");
        _victory = Child(Dynamic + "center/victory_tab_status");
        _defeat = Child(Dynamic + "center/defeat_tab_status");
        _exit = Require<Button>(Dynamic + "btn_exit_game");
        _mask = Require<Image>("panel/bg_mask");

        // The team path must end in a slash, because the control names are appended to it
        // directly. Both teams need the same child names.
        TeamInfo Find(string team) =>
            new(Require<Image>(team + "head"), Require<Slider>(team + "hp_slider"),
                Require<Slider>(team + "hp_slider/hp_deficiency_slider"), Require<Text>(team + "name_text"));
    }

    /// <summary>
    /// Neither outcome may show before ShowBattleResult chooses one.
    /// </summary>
    public override void InitData()
    {
        base.InitData();
        _defeat.SceneObject.Active = false;
        _victory.SceneObject.Active = false;
    }

    public override bool InitDynamicText()
    {
        if (!base.InitDynamicText()) return false;
        // These team names are only defaults, which SetTeamInfo overwrites.
        SetLabel(TeamLeft.name.Transform, SLGBuildingBattleNameLeft);
        SetLabel(TeamRight.name.Transform, SLGBuildingBattleNameRight);
        SetLabel(_victory.Find("Text"), SLGBuildingBattleVictory);
        SetLabel(_defeat.Find("Text"), SLGBuildingBattleDefeated);
        InitDynamicTextFinish = true;
        return true;

        static void SetLabel(Transform? target, FGDocmData.CommonLabelText label) =>
            UIItem.SetText(target, FGDocmData.GetLabelByCfg((int)label) ?? "");
    }

    public void SetBtnExitGameListener(Action? listener)
    {
        // Clearing first keeps a single listener, so setting another one doesn't make a click run
        // both. Passing null leaves the button without one.
        _exit.RemoveAllListeners();
        _exit.Clicked += listener;
    }

    public void SetBtnExitGameVisible(bool visible) => _exit.SceneObject.Active = visible;

    public void SetTeamInfo(string name, int textureId, bool isLeft)
    {
        var team = isLeft ? TeamLeft : TeamRight;
        TextureMgr.Instance.LoadSprite(team.head, textureId);
        team.name.Content = name;
    }

    /// <summary>
    /// The front bar jumps to hp while the trailing bar slides there from where it stands. If
    /// health falls from 1 to 0.6, and then to 0.3 while the trail is at 0.8, the trail goes on
    /// from 0.8 to 0.3.
    /// </summary>
    public void SetHP(float hp, float deficiencyDuration, bool isLeft)
    {
        var team = isLeft ? TeamLeft : TeamRight;
        team.hp.Value = hp;
        Tween.KillAllOf(team.hp_deficiency);
        Tween.Of(team.hp_deficiency, static bar => bar.Value, static (bar, value) => bar.Value = value, hp, deficiencyDuration);
    }

    public void ShowBattleResult(bool isWin)
    {
        _victory.SceneObject.Active = isWin;
        _defeat.SceneObject.Active = !isWin;
    }

    /// <summary>
    /// The mask's object is switched off only once it is fully transparent. After BGMaskFadeIn it
    /// stays on and black.
    /// </summary>
    public void BGMaskFadeOut(float duration) => FadeMask(1, 0, duration).OnComplete(() => _mask.SceneObject.Active = false);

    public void BGMaskFadeIn(float duration) => FadeMask(0, 1, duration);

    Tween FadeMask(float from, float to, float duration)
    {
        // A fade-out that is still running would switch the mask off on completion, even in the
        // middle of a later fade-in, so it is killed before the object is turned on.
        Tween.KillAllOf(_mask);
        _mask.SceneObject.Active = true;
        _mask.Color = Color.Black.WithAlpha(from);
        return _mask.TweenAlpha(to, duration);
    }
}
