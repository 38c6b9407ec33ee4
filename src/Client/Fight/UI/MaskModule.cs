using Engine.Objects;

namespace ZorvGame;

/// <summary>Blocks the battle's panels while the scripts ask whether the player wants to leave.</summary>
sealed class MaskModule() : PanelModule<UIPanelMask>(LogicModuleIndex.eLM_PanelMask)
{
    protected override Transform? GetRoot() => GUIMgr.ms_UIRoot;
}
