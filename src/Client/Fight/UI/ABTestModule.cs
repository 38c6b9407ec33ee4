/*
 * Ties UIPanelABTest to its module index and roots it at GUIMgr's UI root.
 */
using Engine.Objects;

namespace ZorvGame;

sealed class ABTestModule() : PanelModule<UIPanelABTest>(LogicModuleIndex.eLM_PanelABTest)
{
    protected override Transform? GetRoot() => GUIMgr.ms_UIRoot;
}
