/*
 * Attaches a UIPanelResultFail to the object loaded under eLM_PanelResultFail.
 */
namespace ZorvGame;

sealed class ResultFailModule() : PanelModule<UIPanelResultFail>(LogicModuleIndex.eLM_PanelResultFail);
