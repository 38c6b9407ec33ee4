/*
 * Ties UIPanelMain to its index and adds nothing to PanelModule.
 */
namespace ZorvGame;

sealed class MainModule() : PanelModule<UIPanelMain>(LogicModuleIndex.eLM_PanelMain);
