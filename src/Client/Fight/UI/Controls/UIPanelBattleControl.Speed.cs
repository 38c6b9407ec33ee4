using Client.Common;
using Engine;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Meshes;

namespace ZorvGame;

// The buttons for automatic play and for the speed. They only report clicks; the scripts decide what follows, and set their looks.
sealed partial class UIPanelBattleControl
{
    const int Speeds = 3;

    static readonly Color s_lockedColor = new(0.7f, 0.7f, 0.7f);

    SceneObject AutoFightBtn = null!, ManualBtn = null!, AccelerateBtn = null!, AccelerateBtnGroup = null!;
    Image AccelerateImg = null!;
    Action<int>? AccelerateAction;
    Action? clickAutoFightAction;

    void InitAutoAndSpeed()
    {
        AutoFightBtn = Part("AutoFightBtn");
        ManualBtn = Part("ManualBtn");
        AccelerateBtn = Part("AccelerateBtn");
        AccelerateBtnGroup = Part("AccelerateBtnGroup");
        AccelerateImg = Require<Image>(Dynamic + "AccelerateBtn/ImgSpeed");
        foreach (var name in (string[])["AutoFightBtn", "ManualBtn"])
            Require<Button>(Dynamic + name).Clicked += () => clickAutoFightAction.CallAll();
        Require<Button>(Dynamic + "AccelerateBtn").Clicked += () => ShowSpeedChoices(true);
        foreach (var speed in Enumerable.Range(1, Speeds)) SpeedPart<Button>(speed, "").Clicked += () => OnclickAccerate(speed);
        AccelerateBtnGroup.Active = false;
    }

    T SpeedPart<T>(int speed, string path) where T : class => Require<T>($"{Dynamic}AccelerateBtnGroup/AccelerateBtn{speed}{path}");

    /// <summary>
    /// Decides whether ready ultimates are cast by themselves. ShowOperationUI decides whether the player or the AI steers the hero.
    /// </summary>
    public void SwitchAutoUseSkill(AutoFightEnum status)
    {
        CGlobalCommonMgr.AutoFightStatus = status;
        AutoFightBtn.Active = status == AutoFightEnum.Open;
        ManualBtn.Active = status != AutoFightEnum.Open;
        ManualBtn.Get<Image>()?.Color = status == AutoFightEnum.Disabled ? s_lockedColor : Color.White;
        ManualBtn.Transform.Find("imgLock")?.SceneObject.Active = status == AutoFightEnum.Disabled;
    }

    public void SetClickAutoFightEvent(Action? action) => clickAutoFightAction = action;

    public void ShowAccelerateBtn(bool show) => AccelerateBtn.Active = show;

    public void SetClickAccelerateEvent(Action<int>? action) => AccelerateAction = action;

    public void OnclickAccerate(int speed)
    {
        AccelerateBtnGroup.Active = false;
        AccelerateBtn.Active = true;
        AccelerateAction?.Invoke(speed);
    }

    void ShowSpeedChoices(bool show)
    {
        if (AccelerateBtnGroup.Active != show)
        {
            AccelerateBtnGroup.Active = show;
            AccelerateBtn.Active = !show;
        }
    }

    /// <summary>Puts a lock on the choices above this speed. They still report their clicks.</summary>
    public void SetAccerateUnlockedSpeed(int unlocked)
    {
        for (var speed = 1; speed <= Speeds; speed++) SpeedPart<Transform>(speed, "/ImgLock").SceneObject.Active = unlocked < speed;
    }

    /// <summary>Shows a row of the texture table as the current speed. The value is ignored.</summary>
    public void SetAccelerateValue(float value, int textureId) => TextureMgr.Instance.LoadSprite(AccelerateImg, textureId);

    /// <summary>The rows of the texture table for the three choices.</summary>
    public void InitAccelerateValue(int[] textureIds)
    {
        for (var i = 0; i < Math.Min(Speeds, textureIds.Length); i++)
            TextureMgr.Instance.LoadSprite(SpeedPart<Image>(i + 1, "/ImgSpeed"), textureIds[i]);
    }
}
