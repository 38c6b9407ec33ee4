using Engine.Objects;

namespace Client.UI.Widgets.Small;

/// <summary>Paths of sprites that code sets.</summary>
sealed class UISpriteDefine : Behaviour
{
    public static class Simple
    {
        public const string UI_Fill_Orange = "PNG/AA/UI_Fill_Orange", UI_Frame_Transparent = "PNG/AA/UI_Frame_Transparent";
    }
}
