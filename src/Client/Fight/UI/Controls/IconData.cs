using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>One hero's portrait on the control panel, with its bars. It is charging, ready or dead.</summary>
sealed class IconData(Transform root)
{
    const float ReadyScale = 1.2f;

    public readonly Transform trans = root;
    public readonly Image Icon = root.Require<Image>("Icon");
    public readonly Button UseSkillBtn = root.Require<Button>("Icon");
    public readonly Slider HP_Slider = root.Require<Slider>("Slider_Hp"), Skill_Slider = root.Require<Slider>("Slider_Skill");
    public readonly SceneObject EnergyMax = root.Require<Transform>("EnergyMax").SceneObject,
        DeadIcon = root.Require<Transform>("DeadIcon").SceneObject;

    public int index;
    public long playerId;

    /// <summary>The hero's id in the hero table.</summary>
    public int heroType;

    public bool IsReady => HP_Slider.Value > 0 && Skill_Slider.Value >= 1;

    /// <summary>Gives the portrait the look of the state that its bars show.</summary>
    public void Refresh(Material? grey)
    {
        var isDead = HP_Slider.Value <= 0;
        var isReady = IsReady;
        EnergyMax.Active = isReady;
        UseSkillBtn.Interactable = isReady;
        trans.LocalScale = new Vector3(isReady ? ReadyScale : 1);
        if (isDead) Skill_Slider.Value = 0;
        Icon.Material = isDead ? grey : null;
        DeadIcon.Active = isDead;
    }
}
