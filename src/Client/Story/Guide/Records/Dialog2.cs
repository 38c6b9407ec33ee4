using System.Numerics;

namespace BTGuide.Plot;

/// <summary>The dialog of a plot, with its speaker.</summary>
sealed class Dialog2 : DialogBase
{
    /// <summary>A value of DialogCharacterStyle.</summary>
    public int RoleStyle;
    public string RoleId = "";

    /// <summary>Values of ModelShowRhythm and ModelHideRhythm.</summary>
    public int RoleShowRhythm = 2, RoleHideRhythm = 2;
    public Vector3 RoleRotation;
    public bool ShowMirror;

    public bool EnableRoleId => RoleStyle != 0;
    public bool EnableRoleShowRhythm => HasRole;
    public bool EnableRoleHideRhythm => HasRole;
    public bool EnableRoleRotation => HasRole;
    public bool EnableShowMirror => HasRole;

    bool HasRole => EnableRoleId && !string.IsNullOrEmpty(RoleId);
}
