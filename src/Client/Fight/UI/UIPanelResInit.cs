using Client.Diagnostics.Statistics;
using Client.Presentation.Sounds;
using Client.UI.Framework;
using Engine.Sounds;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>
/// The loading screen of a battle, on the object "panel_init": up to two pictures from the map's row, a bar and a text. The pictures have a
/// file of their own.
/// </summary>
sealed partial class UIPanelResInit : UIBase
{
    Text m_text = null!;
    Slider m_slider = null!;
    int curMapId;
    bool enableBGM;

    public override void Init()
    {
        base.Init();
        Child("panel").SceneObject.Active = true;
        m_text = Child(Dynamic + "bottom/text_pct").Get<Text>()!;
        m_slider = Child(Dynamic + "bottom/slider").Get<Slider>()!;
        allBGImages = [Child("panel/static/BG1").Get<Image>()!, Child("panel/static/BG2").Get<Image>()!];
        Listen(FG_GameEvent.ExitFightGame, OnExitFightGame);
    }

    public override void ShowPanel(bool toShow)
    {
        base.ShowPanel(toShow);
        ProfileMgr.GetInstance().isPause = toShow;
    }

    public override void OnReload()
    {
        base.OnReload();
        OnExitFightGame(null);          // a reload leaves the battle without that event
    }

    public override void InitData()
    {
        Get<Canvas>()?.Camera = ZVUIManager.uiCamera;          // at each showing, because a reload may replace the camera
        CoverScreen();
        HidePictures();
        SetBG(curMapId);
        SetBGMEnable(enableBGM);
    }

    public override void UnInitData() => HidePictures();

    public void SetMapId(int mapId) => curMapId = mapId;

    public void SetBGMEnable(bool enable)
    {
        enableBGM = enable;
        m_panel?.Get<SoundSource>()?.Enabled = enable && SoundManager.s_music_switch;
    }

    /// <summary>Does nothing: MaskMgr has the black mask.</summary>
    public void SetBlackMaskActive(bool active) { }

    public void SetText(string text) => m_text.Content = text;

    /// <summary>From 0 to 1.</summary>
    public void SetProgress(float value)
    {
        m_slider.SceneObject.Active = true;
        m_slider.Value = value;
    }

    void OnExitFightGame(object? _)
    {
        foreach (var image in allBGImages) TextureMgr.Instance?.UnloadSprite(image);
    }
}
