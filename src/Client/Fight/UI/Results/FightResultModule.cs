namespace ZorvGame;

/// <summary>Has the index and the panel of ResultModule, so the creation table can hold only one of the two.</summary>
sealed class FightResultModule() : PanelModule<UIPanelResult>(LogicModuleIndex.eLM_PanelResult);
