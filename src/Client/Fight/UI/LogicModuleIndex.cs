namespace ZorvGame;

/// <summary>The battle's panels. A panel's resource id is 100 more.</summary>
enum LogicModuleIndex { eLM_None = 0, eLM_PanelMain = 1, eLM_PanelJoyStick = 3, eLM_PanelABTest = 12, eLM_PanelMask = 17 }
