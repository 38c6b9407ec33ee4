/*
 * Attaches a UIPanelGetReward to the object loaded under eLM_PanelGetReward.
 */
namespace ZorvGame;

sealed class GetRewardModule() : PanelModule<UIPanelGetReward>(LogicModuleIndex.eLM_PanelGetReward);
