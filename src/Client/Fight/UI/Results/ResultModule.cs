/*
 * Attaches a UIPanelResult to the object loaded under eLM_PanelResult.
 */
namespace ZorvGame;

sealed class ResultModule() : PanelModule<UIPanelResult>(LogicModuleIndex.eLM_PanelResult);
