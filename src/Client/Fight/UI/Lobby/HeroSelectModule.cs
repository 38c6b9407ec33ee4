/*
 * Binds UIPanelHeroSelect to its index; the panel itself holds the behaviour.
 */
namespace ZorvGame;

sealed class HeroSelectModule() : PanelModule<UIPanelHeroSelect>(LogicModuleIndex.eLM_PanelHeroSelect);
