/*
 * Attaches a UIPanelGetHero to the object loaded under eLM_PanelGetHero.
 */
namespace ZorvGame;

sealed class GetHeroModule() : PanelModule<UIPanelGetHero>(LogicModuleIndex.eLM_PanelGetHero);
