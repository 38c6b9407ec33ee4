namespace ZorvGame;

/// <summary>A dim sheet that takes all pointer hits. Its template does all the work.</summary>
sealed class UIPanelMask : UIBase;
