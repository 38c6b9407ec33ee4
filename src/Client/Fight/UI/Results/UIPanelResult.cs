/*
 * Runs the chest from closed to opened to left. InitData shows it closed, OnClickOpenBox plays the
 * opening and turns on the blur mask and the items, and OnClickMask clears these and goes on to
 * OnClickQuit. That last step ends the fight and closes the widgets.
 */
using Engine;
using Engine.Animating;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>The victory panel: one click opens its chest, and the next one leaves the battle.</summary>
sealed class UIPanelResult : UIBase
{
    const string Box = Dynamic + "BoxRoot";
    const int VictorySound = 400054, OpenSound = 400055;

    Button BtnQuit = null!;
    Animator _animator = null!;
    Image _open = null!;
    SceneObject BlurMask = null!, _shine = null!, _items = null!;

    public override void Init()
    {
        base.Init();
        BtnQuit = Require<Button>(Dynamic + "BtnQuit");
        _animator = Require<Animator>(Box);
        _open = Require<Image>(Box + "/Open");
        BlurMask = Child(Box + "/BlurMask").SceneObject;
        _shine = Child(Box + "/Open/Effect_Shiny").SceneObject;
        _items = Child(Box + "/ItemRoot").SceneObject;
        BtnQuit.Clicked += OnClickQuit;
        Require<Button>(Box + "/UnOpen").Clicked += OnClickOpenBox;
        Child(Box + "/Mask").SceneObject.Add<UIEventListener>().onClick = _ => OnClickMask();
    }

    /// <summary>
    /// Turns on again what OnClickMask turned off, so that a panel used before starts with a closed
    /// chest. The quit button is hidden, which leaves the chest as the way on.
    /// </summary>
    public override void InitData()
    {
        base.InitData();
        _animator.Enabled = true;
        _shine.Active = true;
        _open.Enabled = true;
        BlurMask.Active = false;
        BtnQuit.SceneObject.Active = false;
        if (!ClientInit.isFirstLoading) SoundMgr.Instance.PlaySound(VictorySound, null);
    }

    void OnClickOpenBox()
    {
        _animator.Play("OpenBox");
        BlurMask.Active = true;
        _items.Active = true;
        SoundMgr.Instance.PlaySound(OpenSound, null);
    }

    void OnClickMask()
    {
        BlurMask.Active = false;
        _shine.Active = false;
        _open.Enabled = false;
        _items.Active = false;
        _animator.Enabled = false;
        OnClickQuit();
    }

    /// <summary>
    /// UIPanelResultFail hooks its own button to this method, so it must not depend on the state of
    /// a victory panel. The fight is ended before the widgets are closed.
    /// </summary>
    public static void OnClickQuit()
    {
        LayoutMgr.Instance.OnFightGameEnd();
        LayoutMgr.Instance.CloseAllWidget(LogicModuleIndex.eLM_None);
    }

    public static void DelayDispatchStartGame() => UIPanelMain.StartGame();

    public static void Quit() => Host.Quit();
}
